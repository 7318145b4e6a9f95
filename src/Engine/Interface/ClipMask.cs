using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>Cuts off what lies below its object and outside its shape.</summary>
public abstract class ClipMask : InterfaceBehaviour
{
    /// <summary>In how many parts the children are drawn.</summary>
    internal virtual int Parts => 1;

    internal abstract void Push(Painter painter, int part);

    /// <summary>Whether children can be pressed at a point inside, or outside, the mask's shape.</summary>
    internal virtual bool LetsThrough(bool isInside) => isInside;

    internal override void Connect() => UIRect.Mask = this;

    internal override void Disconnect()
    {
        if (UIRect.Mask == this) UIRect.Mask = null;
    }
}

/// <summary>Cuts its children off at its rectangle.</summary>
public sealed class RectMask : ClipMask
{
    internal override void Push(Painter painter, int part) => painter.PushClip(UIRect.Rect);
}

/// <summary>Shows its children only where the image beside it is opaque or, as a hole, only where it is not.</summary>
public sealed class Mask : ClipMask
{
    [Field] private bool showGraphic = true;
    [Field] private bool isHole;

    /// <summary>Whether the image itself is drawn too.</summary>
    public bool ShowGraphic { get => showGraphic; set => showGraphic = value; }
    /// <summary>Whether the image is cut out of the children. Presses go through the hole too.</summary>
    public bool IsHole { get => isHole; set => isHole = value; }

    /// <summary>Cutting a hole is slow, so what lies around it is drawn apart.</summary>
    internal override int Parts => isHole && Shape != null ? 2 : 1;

    private Sprite Shape => UIRect.Graphic is Image image ? image.Sprite : null;

    internal override void Push(Painter painter, int part)
    {
        if (Shape == null) painter.PushClip(UIRect.Rect);
        else if (!isHole) painter.PushMask(Shape, UIRect.Rect);
        else if (part == 0) painter.PushHole(Shape, UIRect.Rect);
        else painter.PushAroundHole(UIRect.Rect);
    }

    internal override bool LetsThrough(bool isInside) => isInside != isHole;
}
