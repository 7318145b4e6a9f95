using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>Cuts off what lies below its object and outside its shape.</summary>
public abstract class ClipMask : InterfaceBehaviour
{
    internal abstract void Push(Painter painter);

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

/// <summary>Shows its children only where the image beside it is opaque.</summary>
public sealed class Mask : ClipMask
{
    [Field] private bool showGraphic = true;

    /// <summary>Whether the image itself is drawn too.</summary>
    public bool ShowGraphic
    {
        get => showGraphic;
        set => showGraphic = value;
    }

    internal override void Push(Painter painter)
    {
        if (UIRect.Graphic is Image image && image.Sprite != null) painter.PushMask(image.Sprite, UIRect.Rect);
        else painter.PushClip(UIRect.Rect);
    }
}
