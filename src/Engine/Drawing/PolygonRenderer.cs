using System.Numerics;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>Fills the shape between its corners with one colour. For large plain areas this is the fastest way.</summary>
public sealed class PolygonRenderer : WorldRenderer
{
    [Field] private Vector2[] corners = [];

    private SKPath shape;
    private Rectangle bounds;

    protected override Rectangle LocalBounds => bounds;

    protected internal override void Draw(Painter painter) => painter.DrawShape(shape, Material != null ? Color * Material.Tint : Color);

    protected override void Initialize()
    {
        using SKPathBuilder builder = new();
        builder.AddPoly([.. corners.Select(static corner => new SKPoint(corner.X, corner.Y))], true);
        shape = builder.Detach();
        SKRect around = shape.Bounds;
        bounds = new(around.Left, around.Top, around.Width, around.Height);
    }

    protected override void Teardown() => shape.Dispose();
}
