using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>Says on Windows what other systems say in the terminal: a program with a window has no console there.</summary>
internal static partial class Dialog
{
    public static void Show(string message)
    {
        if (OperatingSystem.IsWindows()) ShowMessage(0, message, "One Old Cue", 0);
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowMessage(nint owner, string message, string title, uint kind);
}
