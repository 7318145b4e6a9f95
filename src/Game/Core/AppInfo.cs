namespace Game.Core;

public static class AppInfo
{
    /// <summary>The fingerprint of the certificate the program is signed with; empty where programs are not signed.</summary>
    public static string GetFingerprint() => "";
}
