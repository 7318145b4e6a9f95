using System.Numerics;

namespace Engine.Hosting;

public enum InputKind { PointerDown, PointerMove, PointerUp, Scroll, KeyDown, KeyUp, Text }

/// <summary>One thing the player did. Positions are device pixels from the top left; a turn of the wheel away from the player scrolls by +1 in y.</summary>
public readonly record struct InputEvent(
    InputKind Kind, int Pointer = 0, Vector2 Position = default, PointerButton Button = PointerButton.Primary,
    Key Key = Key.None, string Text = null, Vector2 Scroll = default);

public enum PointerButton { Primary, Secondary, Middle }

public enum Key
{
    None, Escape, Enter, Tab, Space, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt, LeftCommand, RightCommand,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Alpha0, Alpha1, Alpha2, Alpha3, Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Minus, Equals, Comma, Period, Slash, Backquote,
}
