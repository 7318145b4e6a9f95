namespace Game.Core;

public static class DeviceInfo
{
    public const string Platform = "Android";

    /// <summary>The player's language and region, such as "en-US".</summary>
    public static string GetSystemLanguage() => Application.Locale.Replace('_', '-');
}

public static class AppInfo
{
    /// <summary>The fingerprint of the certificate the program is signed with; empty where programs are not signed.</summary>
    public static string GetFingerprint() => "";
}
