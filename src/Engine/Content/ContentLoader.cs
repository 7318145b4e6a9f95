using Engine.Drawing;
using Engine.Objects;
using Engine.Routines;
using Engine.Running;

namespace Engine.Content;

/// <summary>Loads content by key while the game runs. No load ends in the frame that asks for it.</summary>
public static class ContentLoader
{
    private static readonly PerRun<List<(int Frame, Action Finish)>> waiting = new(static () => []);

    /// <summary>Loads a template, an asset, a picture or a file's text or bytes, by the type asked for.</summary>
    public static ContentLoad<T> Load<T>(string key) where T : class
    {
        ContentLoad<T> load = new(key);
        Task<byte[]> file = typeof(T) == typeof(string) || typeof(T) == typeof(byte[]) ? Task.Run(() => ContentFiles.ReadBytes(key)) : null;
        waiting.Value.Add((Time.Frame, Finish));
        return load;

        void Finish()
        {
            try
            {
                load.Finish(file == null ? Find<T>(key) : Convert<T>(file.GetAwaiter().GetResult()));
            }
            catch (Exception fault)
            {
                load.Fail(fault);
            }
        }
    }

    /// <summary>
    /// Loads all that content/labels.json lists under a label, in that order, and hands over each as it comes. What is
    /// missing is told in the log and left out.
    /// </summary>
    public static ContentLoad<IReadOnlyList<T>> LoadAll<T>(string label, Action<T> onEach = null) where T : class
    {
        ContentLoad<IReadOnlyList<T>> all = new(label);
        ContentLoad<T>[] loads = [.. ContentLabels.Find(label).Select(static key => Load<T>(key))];
        waiting.Value.Add((Time.Frame, Finish));
        return all;

        void Finish()
        {
            T[] found = [.. loads.Where(static load => load.Succeeded).Select(static load => load.Result)];
            if (onEach != null)
                foreach (T item in found) Guard.CallEach(onEach, item);
            all.Finish(found);
        }
    }

    /// <summary>The keys of what can be loaded now by a key or under a label, as <see cref="Load"/> takes them.</summary>
    /// <param name="type">What it is to be loaded as; nothing for all there is.</param>
    public static IReadOnlyList<string> FindKeys(string key, Type type = null) =>
        [.. ContentLabels.Find(key).Prepend(key).Distinct().Where(found => CanLoad(found, type))];

    /// <summary>Lets go of a template or picture. What still uses it keeps it; the next load brings it anew.</summary>
    public static void Release(string key)
    {
        Templates.Release(key);
        Pictures.Release(key);
    }

    internal static void Finish()
    {
        List<(int Frame, Action Finish)> loads = waiting.Value;
        for (int i = 0; i < loads.Count; i++)
        {
            if (loads[i].Frame >= Time.Frame) continue;
            Action finish = loads[i].Finish;
            loads.RemoveAt(i--);
            Guard.Call(finish);
        }
    }

    private static bool CanLoad(string key, Type type)
    {
        if (type == typeof(string) || type == typeof(byte[])) return ContentFiles.Exists(key);
        if (type == typeof(Sprite) && Pictures.Exists(key)) return true;
        if (type != null) return Library.Find(key, type) != null;
        return Library.Find(key, typeof(DataAsset)) != null || Templates.Names.Contains(key) || Pictures.Exists(key) || ContentFiles.Exists(key);
    }

    private static T Find<T>(string key) where T : class
    {
        if (typeof(T) == typeof(Sprite) && Pictures.Exists(key)) return Pictures.Get(key) as T;
        return Library.Find(key, typeof(T)) as T ?? throw new FileNotFoundException(Library.Explain(key, typeof(T)), key);
    }

    private static T Convert<T>(byte[] bytes) where T : class =>
        typeof(T) == typeof(byte[]) ? (T)(object)bytes : (T)(object)System.Text.Encoding.UTF8.GetString(bytes);
}

/// <summary>Something on its way from the content folder. A routine can wait for it, other code can await its task.</summary>
public sealed class ContentLoad<T> : IWait where T : class
{
    private readonly TaskCompletionSource<T> source = new(TaskCreationOptions.RunContinuationsAsynchronously);

    internal ContentLoad(string key) => Key = key;

    public string Key { get; }
    public bool IsDone => source.Task.IsCompleted;
    public bool Succeeded => source.Task.IsCompletedSuccessfully;
    /// <summary>What was loaded; empty before the end and after a failure.</summary>
    public T Result => Succeeded ? source.Task.Result : null;
    public Task<T> Task => source.Task;

    internal void Finish(T result) => source.TrySetResult(result);

    internal void Fail(Exception fault)
    {
        Log.Error($"\"{Key}\" could not be loaded. {fault.Message}");
        source.TrySetException(fault);
        _ = source.Task.Exception;
    }
}
