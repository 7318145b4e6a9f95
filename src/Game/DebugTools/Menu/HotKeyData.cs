using Engine.Hosting;
using Engine.Input;

namespace Game.DebugTools.Menu;

/// <summary>A key, and the modifiers that have to be held with it. Others may be held as well.</summary>
public readonly record struct HotKeyData(Key KeyCode, bool Alt, bool Shift, bool Ctrl)
{
    public bool IsValidShortcut => KeyCode != Key.None;

    public bool IsTriggered => IsValidShortcut && Input.WentDown(KeyCode)
        && (!Alt || IsHeld(Key.LeftAlt, Key.RightAlt))
        && (!Shift || IsHeld(Key.LeftShift, Key.RightShift))
        && (!Ctrl || IsHeld(Key.LeftControl, Key.RightControl) || IsHeld(Key.LeftCommand, Key.RightCommand));

    /// <param name="text">A letter, a function key or a key's number, with any of "%" (Ctrl), "#" (Shift) and "&amp;" (Alt).</param>
    public static HotKeyData Parse(string text)
    {
        string name = string.Concat(text.Where(static sign => sign is not ('%' or '#' or '&'))).ToUpperInvariant();
        return new(Enum.TryParse(name, out Key key) && Enum.IsDefined(key) ? key : Key.None, text.Contains('&'), text.Contains('#'), text.Contains('%'));
    }

    /// <summary>A quick chord may be over within one frame.</summary>
    private static bool IsHeld(Key left, Key right) => Input.IsHeld(left) || Input.IsHeld(right) || Input.WentDown(left) || Input.WentDown(right);
}
