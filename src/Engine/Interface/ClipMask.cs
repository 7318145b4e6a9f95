using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>Cuts off what lies below its object and outside its shape.</summary>
public abstract class ClipMask : InterfaceBehaviour
{
    internal abstract void Push(Painter painter);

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
    internal override void Push(Painter painter) => painter.PushClip(UIRect.Rect);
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

    internal override void Push(Painter painter)
    {
        Sprite shape = UIRect.Graphic is Image image ? image.Sprite : null;
        if (shape == null) painter.PushClip(UIRect.Rect);
        else if (isHole) painter.PushHole(shape, UIRect.Rect);
        else painter.PushMask(shape, UIRect.Rect);
    }

    internal override bool LetsThrough(bool isInside) => isInside != isHole;
}
