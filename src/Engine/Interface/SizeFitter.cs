/*
 * Lets a rectangle's size follow from its content or from a fixed proportion. A fitter enters
 * itself in its UIRect when connected and marks the layout dirty; Fit then sets the size, one axis
 * per call.
 */
using System.Numerics;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>Gives its own rectangle a size.</summary>
public abstract class SizeFitter : LayoutBehaviour
{
    internal abstract void Fit(Axis axis);

    internal override void Connect()
    {
        UIRect.SizeFitter = this;
        Layout.MarkDirty(UIRect);
    }

    internal override void Disconnect()
    {
        // Another fitter may have taken the place since, and its entry must stay.
        if (UIRect.SizeFitter == this) UIRect.SizeFitter = null;
    }
}

public enum ContentFit { None, Least, Preferred }

/// <summary>Makes a rectangle as large as its text, picture or layout group asks for.</summary>
public sealed class ContentSizeFitter : SizeFitter
{
    [Field] private ContentFit horizontal;
    [Field] private ContentFit vertical;

    public ContentFit Horizontal { get => horizontal; set => Change(ref horizontal, value); }
    public ContentFit Vertical { get => vertical; set => Change(ref vertical, value); }

    internal override void Fit(Axis axis)
    {
        ContentFit fit = axis == Axis.X ? horizontal : vertical;
        if (fit == ContentFit.None) return;
        Extent extent = Layout.Measure(UIRect, axis);
        Vector2 size = UIRect.Size;
        // A preferred size below the least one is raised to it, and the other axis keeps its
        // length.
        size[(int)axis] = fit == ContentFit.Least ? extent.Least : Math.Max(extent.Least, extent.Preferred);
        UIRect.Size = size;
    }
}

public enum AspectMode { WidthGivesHeight, HeightGivesWidth, FitInParent, CoverParent }

/// <summary>Keeps a rectangle's width in proportion to its height.</summary>
public sealed class AspectRatioFitter : SizeFitter
{
    [Field] private AspectMode mode;
    [Field] private float ratio = 1;

    public AspectMode Mode { get => mode; set => Change(ref mode, value); }
    /// <summary>Width divided by height.</summary>
    public float Ratio { get => ratio; set => Change(ref ratio, value); }

    internal override void Fit(Axis axis)
    {
        // Both sides are set together in the call for the Y axis, when the width has had its turn.
        // The negated test also turns away a ratio that is not a number, besides zero and negative
        // ones.
        if (axis == Axis.X || !(ratio > 0)) return;
        Vector2 size = UIRect.Size;
        if (mode is AspectMode.FitInParent or AspectMode.CoverParent)
        {
            Vector2 room = UIRect.Above is { } above ? above.Size : size;
            // In a parent of 400 by 200 with a ratio of 1 the room is wider, so fitting takes the
            // height and gives 200 by 200, while covering takes the width and gives 400 by 400.
            bool isRoomWider = room.X > room.Y * ratio;
            UIRect.Size = isRoomWider == (mode == AspectMode.FitInParent) ? new(room.Y * ratio, room.Y) : new(room.X, room.X / ratio);
        }
        else UIRect.Size = mode == AspectMode.WidthGivesHeight ? new(size.X, size.X / ratio) : new(size.Y * ratio, size.Y);
    }
}
