namespace Game.Variables;

/// <summary>An asset with a lasting key for its data in the cloud save.</summary>
public interface ISerializableAsset
{
    string SerializationKey { get; }
}

public static class AssetExtensions
{
    public static bool TryGetSerializationKey(this DataAsset asset, out string key)
    {
        key = (asset as ISerializableAsset)?.SerializationKey ?? "";
        return key != "";
    }

    /// <summary>The asset's own key, or the prefix followed by its name.</summary>
    public static string GetSerializationKey(this DataAsset asset, string fallbackPrefix) =>
        asset.TryGetSerializationKey(out string key) ? key : fallbackPrefix + asset.Name;
}
