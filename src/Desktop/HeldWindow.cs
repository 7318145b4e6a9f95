using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Desktop;

/// <summary>
/// While the player holds a window by its title bar or border, Windows and macOS do not return from its events. All they do is
/// ask for pictures.
/// </summary>
internal static unsafe class HeldWindow
{
    private static Action draw;
    private static bool mayDraw;
    private static ExceptionDispatchInfo fault;

    /// <summary>Calls <paramref name="draw"/> whenever <see cref="Poll"/> is held up and a picture is wanted.</summary>
    public static void Follow(Action draw)
    {
        HeldWindow.draw = draw;
        SDL_AddEventWatch(&Watch, 0);
    }

    /// <summary>Takes the next event. False if there is none.</summary>
    public static bool Poll(out SDL_Event happened)
    {
        mayDraw = true;
        bool isTaken;
        fixed (SDL_Event* taken = &happened) isTaken = SDL_PollEvent(taken);
        mayDraw = false;
        fault?.Throw();
        return isTaken;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint data, SDL_Event* happened)
    {
        const int whileHeld = 1;
        if (!mayDraw || happened->Type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || happened->window.data1 != whileHeld) return true;
        mayDraw = false; // a frame may do what makes the system ask again
        try
        {
            draw();
            mayDraw = true;
        }
        catch (Exception thrown)
        {
            fault = ExceptionDispatchInfo.Capture(thrown); // it must not pass through the system's own code
        }
        return true;
    }
}
