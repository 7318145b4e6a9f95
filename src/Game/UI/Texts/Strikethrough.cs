using System.Collections;
using System.Numerics;
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Texts;

/// <summary>Lays the line it stands on across a text, from one character to another. Its pivot is its bottom left corner.</summary>
public sealed class Strikethrough : InterfaceBehaviour
{
    [Field(Optional = true)] private Graphic startGraphic;
    [Field(Optional = true)] private Graphic endGraphic;
    [Field] private Vector3 startOffset;
    [Field] private Vector3 endOffset;
    /// <summary>Whether the line is as high as the way from start to end, as a slanted picture needs it.</summary>
    [Field] private bool overrideY = true;
    [Field] private float lineHeight = 14;
    /// <summary>How many characters stay free before the line, and after it.</summary>
    [Field] private int startCharacterOffset;
    [Field] private int endCharacterOffset;

    /// <summary>To be called when the text has changed.</summary>
    public void Refresh()
    {
        if (startGraphic == null || endGraphic == null) return;
        Vector3 start = GetBottomLeft() + startOffset, way = GetTopRight() + endOffset - start, scale = UIRect.LossyScale;
        float rise = overrideY ? 0 : (way.Y - lineHeight * scale.Y) / 2;
        UIRect.Position = start + new Vector3(0, rise, 0);
        UIRect.SizeDelta = new(way.X / scale.X, overrideY ? way.Y / scale.Y : lineHeight);
    }

    protected override void Begin() => StartRoutine(RefreshNextFrame());

    private IEnumerator RefreshNextFrame()
    {
        yield return null;
        Refresh();
    }

    private Vector3 GetBottomLeft()
    {
        Rectangle box = startGraphic is Label { CharacterCount: > 0 } label
            ? label.CharacterBox(Math.Clamp(startCharacterOffset, 0, label.CharacterCount - 1))
            : startGraphic.UIRect.Rect;
        return startGraphic.Transform.TransformPoint(new(box.Min, 0));
    }

    private Vector3 GetTopRight()
    {
        Rectangle box = endGraphic is Label { CharacterCount: > 0 } label
            ? label.CharacterBox(Math.Clamp(label.CharacterCount - 1 - endCharacterOffset, 0, label.CharacterCount - 1))
            : endGraphic.UIRect.Rect;
        return endGraphic.Transform.TransformPoint(new(box.Max, 0));
    }
}
