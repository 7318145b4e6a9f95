namespace Game.Menus.Sharing;

/// <summary>The device's part of sharing. It is called on the main thread.</summary>
public interface INativeAppShareUtils
{
    bool IsAppInstalled(string appId);
    void ShareMessage(string appId, string text);
}

/// <summary>Hands texts to other apps.</summary>
public static class NativeAppShareService
{
    private static readonly PerRun<INativeAppShareUtils> implementation = new();

    /// <summary>Without one, no app is installed.</summary>
    public static INativeAppShareUtils Implementation { get => implementation.Value; set => implementation.Value = value; }

    public static bool IsAppInstalled(NativeAppShareBase target) => Implementation?.IsAppInstalled(target.AppID) ?? false;

    public static void ShareMessage(NativeAppShareBase target, string message)
    {
        string formatted = string.Format(target.MessageScheme, message);
        Log.Info($"Share Links :: message {message}");
        Log.Info($"Share Links :: formatted message {formatted}");
        Implementation?.ShareMessage(target.AppID, formatted);
    }
}
