using Engine.Content;

namespace Game.Core;

/// <summary>An asset found by the name of its type, for settings that must be there before any scene. Main thread only.</summary>
public abstract class ResourceAssetSingleton<T> : DataAsset where T : ResourceAssetSingleton<T>
{
    private static readonly PerRun<T> instance = new();

    /// <summary>The asset named after its type, else the first of the type, else nothing.</summary>
    public static T Instance
    {
        get
        {
            if (instance.Value == null) instance.Value = Find();
            return instance.Value;
        }
    }

    private static T Find()
    {
        T found = Library.Get<T>(typeof(T).Name);
        if (found == null) found = Loaded.First<T>();
        if (found is IResourceAssetSingletonLoaded listener) listener.OnLoaded();
        return found;
    }
}

/// <summary>Told when a <see cref="ResourceAssetSingleton{T}"/> is first used.</summary>
public interface IResourceAssetSingletonLoaded
{
    void OnLoaded();
}
