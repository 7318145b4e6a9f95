using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Desktop;

/// <summary>
/// Whoever logs out of a desktop on X11 may lose the display before the game has ended. By itself the library that speaks to
/// the display would then end the program at once, and with it the last progress.
/// </summary>
internal static unsafe partial class DisplayLoss
{
    private static Action onLost;

    /// <summary>Calls <paramref name="close"/> when the window's display is lost.</summary>
    public static void Follow(SDL_Window* window, Action close)
    {
        nint display = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        if (display == 0) return;
        onLost = close;
        try
        {
            SetExitHandler(display, &Lose, 0);
            SetErrorHandler(&GoOn);
        }
        catch (EntryPointNotFoundException)
        {
            // An older library always ends the program.
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Lose(nint display, nint data) => onLost();

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int GoOn(nint display) => 0;

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorExitHandler")]
    private static partial void SetExitHandler(nint display, delegate* unmanaged[Cdecl]<nint, nint, void> handler, nint data);
}
