/*
 * Translates SDL's key codes, which follow the keyboard layout and not the position of a key, into
 * the game's own Key values. It is one lookup without state: ranges for letters, digits and
 * function keys, single cases for the rest.
 */
using Engine.Hosting;
using SDL;
using static SDL.SDL_Keycode;

namespace Desktop;

/// <summary>Names the keys of the player's keyboard layout as the game does.</summary>
internal static class Keys
{
    /// <summary>
    /// Within a range, the distance from its first code is added to the first Key: SDLK_C - SDLK_A
    /// is 2, which gives Key.A + 2. So Key must number its letters, digits and function keys
    /// without gaps, in this order. A code that is not listed gives Key.None.
    /// </summary>
    public static Key Find(SDL_Keycode code) => code switch
    {
        >= SDLK_A and <= SDLK_Z => Key.A + (int)(code - SDLK_A),
        >= SDLK_0 and <= SDLK_9 => Key.Alpha0 + (int)(code - SDLK_0),
        >= SDLK_F1 and <= SDLK_F12 => Key.F1 + (int)(code - SDLK_F1),
        SDLK_ESCAPE or SDLK_AC_BACK => Key.Escape,
        SDLK_RETURN or SDLK_KP_ENTER => Key.Enter,
        SDLK_TAB => Key.Tab,
        SDLK_SPACE => Key.Space,
        SDLK_BACKSPACE => Key.Backspace,
        SDLK_DELETE => Key.Delete,
        SDLK_LEFT => Key.Left,
        SDLK_RIGHT => Key.Right,
        SDLK_UP => Key.Up,
        SDLK_DOWN => Key.Down,
        SDLK_HOME => Key.Home,
        SDLK_END => Key.End,
        SDLK_PAGEUP => Key.PageUp,
        SDLK_PAGEDOWN => Key.PageDown,
        SDLK_LSHIFT => Key.LeftShift,
        SDLK_RSHIFT => Key.RightShift,
        SDLK_LCTRL => Key.LeftControl,
        SDLK_RCTRL => Key.RightControl,
        SDLK_LALT => Key.LeftAlt,
        SDLK_RALT or SDLK_MODE => Key.RightAlt,
        SDLK_LGUI => Key.LeftCommand,
        SDLK_RGUI => Key.RightCommand,
        SDLK_MINUS => Key.Minus,
        SDLK_EQUALS => Key.Equals,
        SDLK_COMMA => Key.Comma,
        SDLK_PERIOD => Key.Period,
        SDLK_SLASH => Key.Slash,
        SDLK_GRAVE => Key.Backquote,
        _ => Key.None,
    };
}
