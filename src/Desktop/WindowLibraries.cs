using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>What a window needs of a Linux system. A desktop has it all; a small system may not.</summary>
internal static class WindowLibraries
{
    private static readonly (string File, string Package)[] x11 = [("libX11.so.6", "libx11-6"), ("libXext.so.6", "libxext6")];
    private static readonly (string File, string Package)[] wayland =
    [
        ("libwayland-client.so.0", "libwayland-client0"), ("libwayland-cursor.so.0", "libwayland-cursor0"), ("libwayland-egl.so.1", "libwayland-egl1"),
        ("libxkbcommon.so.0", "libxkbcommon0"), ("libEGL.so.1", "libegl1"), ("libGL.so.1", "libgl1"),
    ];

    /// <summary>Tells the player what to install before a window can open. Null if nothing is missing.</summary>
    public static string Missing()
    {
        (string File, string Package)[] needed = HasDisplay("WAYLAND_DISPLAY") ? wayland : HasDisplay("DISPLAY") ? x11 : [];
        (string File, string Package)[] missing = [.. needed.Where(static library => !NativeLibrary.TryLoad(library.File, out _))];
        return missing.Length == 0 ? null : $"""
            The game cannot open its window, because this system lacks {string.Join(", ", missing.Select(static library => library.File))}.
            On Debian and Ubuntu this installs what is missing: sudo apt install {string.Join(' ', missing.Select(static library => library.Package))}
            """;
    }

    private static bool HasDisplay(string variable) => OperatingSystem.IsLinux() && !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(variable));
}
