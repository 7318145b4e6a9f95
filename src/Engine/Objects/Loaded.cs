/*
 * Keeps one list per exact runtime type, each sorted by InstanceId, which grows with age. Add and
 * Remove keep that order, and All gathers the lists whose type fits the request. They lock the
 * dictionary itself, since assets can be created on any thread.
 */
using Engine.Running;

namespace Engine.Objects;

/// <summary>Every loaded asset, scene object and component, active or not. Templates do not count.</summary>
public static class Loaded
{
    private static readonly PerRun<Dictionary<Type, List<EngineObject>>> byType = new(static () => []);

    /// <summary>All loaded objects of a class or interface, oldest first.</summary>
    public static IReadOnlyList<T> All<T>() where T : class
    {
        List<EngineObject> found = [];
        Dictionary<Type, List<EngineObject>> objects = byType.Value;
        lock (objects)
        {
            int kinds = 0;
            foreach ((Type type, List<EngineObject> ofType) in objects)
            {
                if (ofType.Count == 0 || !typeof(T).IsAssignableFrom(type)) continue;
                found.AddRange(ofType);
                kinds++;
            }
            // A single list is in order already; only a mix of several needs sorting.
            if (kinds > 1) found.Sort(static (a, b) => a.InstanceId.CompareTo(b.InstanceId));
        }
        // The result is a fresh array, so callers can walk it while objects come and go.
        T[] result = new T[found.Count];
        for (int i = 0; i < result.Length; i++) result[i] = found[i] as T;
        return result;
    }

    /// <summary>The oldest loaded object of a type, or null.</summary>
    public static T First<T>() where T : class
    {
        IReadOnlyList<T> all = All<T>();
        return all.Count > 0 ? all[0] : null;
    }

    internal static void Add(EngineObject loaded)
    {
        Dictionary<Type, List<EngineObject>> objects = byType.Value;
        lock (objects)
        {
            if (!objects.TryGetValue(loaded.GetType(), out List<EngineObject> ofType)) objects[loaded.GetType()] = ofType = [];
            // The id is drawn before the object gets here, so threads can arrive out of turn. With
            // 5 and 9 listed, 7 steps back from place 2 to 1.
            int place = ofType.Count;
            while (place > 0 && ofType[place - 1].InstanceId > loaded.InstanceId) place--;
            ofType.Insert(place, loaded);
        }
    }

    internal static void Remove(EngineObject gone)
    {
        Dictionary<Type, List<EngineObject>> objects = byType.Value;
        lock (objects)
        {
            if (!objects.TryGetValue(gone.GetType(), out List<EngineObject> ofType)) return;
            // Relies on the order that Add keeps. An object never listed, such as a template,
            // gives a negative place and is passed over.
            int place = ofType.BinarySearch(gone, ById.Order);
            if (place >= 0) ofType.RemoveAt(place);
        }
    }

    private sealed class ById : IComparer<EngineObject>
    {
        public static readonly ById Order = new();
        public int Compare(EngineObject a, EngineObject b) => a.InstanceId.CompareTo(b.InstanceId);
    }
}
