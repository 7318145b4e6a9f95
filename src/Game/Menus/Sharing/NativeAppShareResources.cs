using Game.Core;

namespace Game.Menus.Sharing;

/// <summary>All apps that the game can share with.</summary>
public sealed class NativeAppShareResources : ResourceAssetSingleton<NativeAppShareResources>
{
    [Field] private NativeAppShareBase[] providers = [];

    public IReadOnlyList<NativeAppShareBase> Providers => providers;

    /// <summary>Whether any app has this id. The first that has is handed out, if it is of the kind asked for.</summary>
    public bool TryGetNativeAppByGUID<T>(string guid, out T app) where T : NativeAppShareBase
    {
        NativeAppShareBase found = Array.Find(providers, provider => provider.GUID == guid);
        app = found as T;
        return found != null;
    }
}

/// <summary>The two apps that the share popup offers.</summary>
public static class NativeAppProviders
{
    public static DirectLinkShare FacebookMessenger => Find<DirectLinkShare>("ec5012ba1b0e24b509970593867ebe54");
    public static MessageShare WhatsApp => Find<MessageShare>("41ea9c09c57a94f3e81c91ade9a79e01");

    private static T Find<T>(string guid) where T : NativeAppShareBase => NativeAppShareResources.Instance.TryGetNativeAppByGUID(guid, out T app) ? app : null;
}
