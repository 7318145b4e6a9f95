using Engine.Objects;

namespace Engine.Drawing;

/// <summary>
/// Shows a picture wrapped around a ball. The picture is what one half shows from straight above; the other half shows
/// it again. Turning the object turns the ball, also out of the plane.
/// </summary>
public sealed class SphereRenderer : WorldRenderer
{
    [Field] private Sprite picture;
    [Field] private float radius = 1;

    internal Texture Picture => picture.Texture;
    internal float Radius => radius;

    /// <summary>How it was last drawn onto the page that all spheres share.</summary>
    internal SpherePage.Cell Cell { get; set; }

    protected override Rectangle LocalBounds => new(-radius, -radius, 2 * radius, 2 * radius);

    protected internal override void Draw(Painter painter) => SpherePage.Current.Draw(this, painter);

    internal override void Connect()
    {
        base.Connect();
        Cell = default;
        SpherePage.Current.Add(this);
    }

    internal override void Disconnect()
    {
        base.Disconnect();
        SpherePage.Current.Remove(this);
    }
}
