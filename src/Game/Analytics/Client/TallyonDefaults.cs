using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Drawing;
using Game.Core;

namespace Game.Analytics.Client;

/// <summary>What analytics tell about the device and the program, read at the moment of asking.</summary>
public static class TallyonDefaults
{
    private const string ModuleVersion = "1.0.0.0-engine";
    private const float SmallestTabletInches = 7;
    private const string NoAdvertisingId = "Requesting the advertising identifier is not supported on this platform";
    private const string KnownLanguages =
        "af ar eu be bg ca zh cs da nl en et fo fi fr de el he hu is id it ja ko lv lt no pl pt ro ru sr sk sl es sv th tr uk vi";

    public static string ClientGameVersion() => Application.Version;
    public static string ClientModuleVersion() => ModuleVersion;
    /// <summary>A desktop can't judge whether an installation is genuine.</summary>
    public static bool DeviceCompromised() => false;
    public static double DeviceDisplayHeight() => Screen.PixelSize.Y;
    public static double DeviceDisplayWidth() => Screen.PixelSize.X;
    public static string DeviceLanguage() => LanguageCode(DeviceInfo.GetSystemLanguage());
    /// <summary>The kind of machine, never the name that its owner gave it.</summary>
    public static string DeviceName() => $"Desktop {RuntimeInformation.OSArchitecture}";
    public static int DeviceNrCores() => Environment.ProcessorCount;
    /// <summary>In megabytes.</summary>
    public static long DeviceRam() => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20;
    public static string DeviceType() => DeviceType(Platform(), DeviceName(), Screen.Size, Screen.Dpi);
    public static string OsVersion() => RuntimeInformation.OSDescription;
    public static string Timezone() => Timezone(TimeZoneInfo.Local.GetUtcOffset(Clock.UtcNow));
    public static string VendorId() => "com.corvane.oneoldcue";

    public static string Platform() =>
        OperatingSystem.IsAndroid() ? "android"
        : OperatingSystem.IsIOS() ? "ios"
        : OperatingSystem.IsMacOS() ? "osx"
        : OperatingSystem.IsWindows() ? "windows"
        : OperatingSystem.IsLinux() ? "linux"
        : "?";

    /// <summary>Calls back with the advertising identifier, maybe later and on any thread. Where there is none, a warning takes its place.</summary>
    public static void DeviceId(Action<string> callback)
    {
        if (AdvertisingIdentifier.Implementation.Request((id, _, _) => callback(id))) return;
        TallyonLogger.Instance.Warning(NoAdvertisingId);
        callback(NoAdvertisingId);
    }

    /// <param name="locale">Such as "pt-BR".</param>
    internal static string LanguageCode(string locale) => locale.Split('-')[0].ToLowerInvariant() switch
    {
        "nb" or "nn" => "no",
        "hr" or "bs" or "sh" => "sr",
        string code when KnownLanguages.Split(' ').Contains(code) => code,
        _ => "--",
    };

    internal static string DeviceType(string platform, string model, Vector2 size, float dpi) => platform switch
    {
        "ios" when model.Contains("iPhone") || model.Contains("iPod") => "Phone",
        "ios" when model.Contains("iPad") => "Tablet",
        "ios" => $"Unknown (model=\"{model}\")",
        "android" => (size / dpi).Length() < SmallestTabletInches ? "Phone" : "Tablet",
        _ => $"Unknown (platform=\"{platform}\")",
    };

    internal static string Timezone(TimeSpan offset) => $"GMT{(offset < TimeSpan.Zero ? '-' : '+')}{offset:hh\\:mm}";
}
