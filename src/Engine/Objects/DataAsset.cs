using Engine.Running;

namespace Engine.Objects;

/// <summary>A named piece of authored data that lives for the whole run. Its name is its identity.</summary>
public abstract class DataAsset : EngineObject
{
    /// <summary>Called once the fields of all assets are filled, or when code created this one.</summary>
    protected virtual void OnAssetEnabled() { }
    protected virtual void OnAssetDisabled() { }
    protected virtual void OnAssetDestroyed() { }

    /// <summary>Makes an asset at run time, on any thread.</summary>
    public static T Create<T>(string name = "") where T : DataAsset, new() => (T)Create(typeof(T), name);

    public static DataAsset Create(Type type, string name = "")
    {
        DataAsset asset = CreateSilently(type, name);
        asset.Enable();
        return asset;
    }

    /// <summary>Copies an asset with its fields.</summary>
    public static T Copy<T>(T original) where T : DataAsset
    {
        T copy = (T)CreateSilently(original.GetType(), original.Name);
        Copier.CopyFields(original, copy, null);
        copy.Enable();
        return copy;
    }

    internal static DataAsset CreateSilently(Type type, string name)
    {
        DataAsset asset = (DataAsset)Activator.CreateInstance(type, true);
        asset.Name = name;
        Loaded.Add(asset);
        return asset;
    }

    internal void Enable() => Guard.Call(OnAssetEnabled);

    internal override void TearDown()
    {
        Guard.Call(OnAssetDisabled);
        Guard.Call(OnAssetDestroyed);
        MarkDestroyed();
    }
}
