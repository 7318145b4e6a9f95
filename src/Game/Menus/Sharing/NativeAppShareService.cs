using Game.Core;

namespace Game.Menus.Sharing;

/// <summary>Hands texts to other apps, through the device's plug-in. Without it no app is installed.</summary>
public static class NativeAppShareService
{
    public const string PluginClass = "com.corvane.NativeAppShareUtils";

    public static bool IsAppInstalled(NativeAppShareBase target) => Plugins.Find(PluginClass)?.Call("isAppInstalled", target.AppID) is true;

    public static void ShareMessage(NativeAppShareBase target, string message)
    {
        string formatted = string.Format(target.MessageScheme, message);
        Log.Info($"Share Links :: message {message}");
        Log.Info($"Share Links :: formatted message {formatted}");
        Plugins.Find(PluginClass)?.Call("ShareMessage", target.AppID, formatted);
    }
}
