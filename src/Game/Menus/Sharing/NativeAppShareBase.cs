using Game.Core;

namespace Game.Menus.Sharing;

/// <summary>Another app on the device that the game can hand a text to.</summary>
public abstract class NativeAppShareBase : DataAsset
{
    [Field] private string guid = "";
    [Field] private string infoPListQueryScheme = "";
    [Field] private string displayName = "";
    [Field] private string appTrackingID = "";
    [Field] private AppIDToPlatform[] appIDs = [];

    public string GUID => guid;
    /// <summary>The kind of address by which some platforms ask whether it is installed.</summary>
    public string InfoPListQueryScheme => infoPListQueryScheme;
    /// <summary>Its name in the analytics of a share.</summary>
    public string DisplayName => displayName;
    /// <summary>Its name among the installed apps.</summary>
    public string AppTrackingId => appTrackingID;
    public string AppID => PerPlatform.Find(appIDs)?.AppID ?? "";
    /// <summary>The app's form of a message, with "{0}" for the text.</summary>
    public string MessageScheme => PerPlatform.Find(appIDs)?.MessageScheme ?? "";

    public bool IsAppInstalled() => NativeAppShareService.IsAppInstalled(this);
    public bool CanShare() => IsAppInstalled();

    /// <summary>Whether the app is installed. If not, that is an error in the log.</summary>
    protected bool MayShare()
    {
        if (CanShare()) return true;
        Log.Error($"Not allowed to share on current NativeAPP {Name}");
        return false;
    }
}

/// <summary>What holds on one platform only.</summary>
[Fields]
public abstract class PerPlatform
{
    [Field] private string platform = "";

    /// <summary>The first entry for the running platform, or nothing.</summary>
    public static T Find<T>(T[] entries) where T : PerPlatform => Array.Find(entries, static entry => entry.platform == DeviceInfo.Platform);
}

[Fields]
public sealed class AppIDToPlatform : PerPlatform
{
    [Field] private string appID = "";
    [Field] private string messageScheme = "";

    public string AppID => appID;
    public string MessageScheme => messageScheme;
}
