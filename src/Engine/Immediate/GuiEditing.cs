/*
 * Holds the working text and caret of the field being edited. Gui passes typing events to Type,
 * draws WithCaret, and returns Changed to its caller in the pass that ends the editing.
 */
using Engine.Drawing;
using Engine.Hosting;

namespace Engine.Immediate;

/// <summary>The text of the field that has the keyboard.</summary>
internal sealed class GuiEditing(Rectangle place, string original)
{
    private int caret = original.Length;

    public Rectangle Place => place;
    /// <summary>Nothing until the text is changed.</summary>
    public string Changed { get; private set; }
    public string WithCaret => Text.Insert(caret, "|");

    private string Text => Changed ?? original;

    public void Type(GuiEvent typing)
    {
        // Both right-hand values are computed before either is assigned, so they use the old
        // caret: "ab" with caret 1 and "x" typed gives "axb" and caret 2.
        if (typing.Text != null) (Changed, caret) = (Text.Insert(caret, typing.Text), caret + typing.Text.Length);
        else if (typing.Key == Key.Backspace && caret > 0) Changed = Text.Remove(--caret, 1);
        else if (typing.Key == Key.Delete && caret < Text.Length) Changed = Text.Remove(caret, 1);
        else MoveCaret(typing.Key switch { Key.Left => caret - 1, Key.Right => caret + 1, Key.Home => 0, Key.End => Text.Length, _ => caret });
    }

    private void MoveCaret(int index) => caret = Math.Clamp(index, 0, Text.Length);
}
