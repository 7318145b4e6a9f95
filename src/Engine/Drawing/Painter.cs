using System.Numerics;
using Engine.Text;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// Draws onto a surface, in a window or in memory. Everything is given in local units with y up;
/// <see cref="Matrix"/> says where they lie on the surface.
/// </summary>
public sealed class Painter : IDisposable
{
    private static readonly SKRect everywhere = new(0, 0, short.MaxValue, short.MaxValue);

    private readonly SKPaint maskPaint = new() { BlendMode = SKBlendMode.DstIn }, holePaint = new() { BlendMode = SKBlendMode.DstOut };
    private readonly Stack<Mask> masks = new();
    private readonly Mesh scratch = new();
    private readonly MeshPainter meshes = new();
    private readonly SKPaint paint = new() { IsAntialias = true };
    private readonly SKPaint linePaint = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeJoin = SKStrokeJoin.Round };
    private readonly SKNoDrawCanvas nowhere = new(1, 1);
    private SKCanvas surface;

    private readonly record struct Mask(Sprite Sprite, Rectangle Place, Matrix3x2 Matrix, bool IsHole);

    /// <summary>The surface being drawn on.</summary>
    public SKCanvas Canvas { get; private set; }

    /// <summary>Whether what is drawn stays unseen for now. It only gets ready: texts are laid out, and pictures drawn on other threads.</summary>
    public bool IsHidden
    {
        get => meshes.IsHidden;
        set
        {
            meshes.IsHidden = value;
            Canvas = value ? nowhere : surface;
        }
    }

    /// <summary>Whether other threads are still drawing what is hidden.</summary>
    internal bool IsDrawingAhead => meshes.IsDrawingAhead;

    /// <summary>From the units of a world or canvas to surface pixels.</summary>
    public Matrix3x2 View { get; set; }

    /// <summary>From the units in which things are drawn now to surface pixels.</summary>
    public Matrix3x2 Matrix { get; set; }

    /// <summary>Multiplies the alpha of all that is drawn.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Surface pixels that one unit covers now.</summary>
    public float Scale => MathF.Sqrt(MathF.Abs(Matrix.GetDeterminant()));

    /// <summary>Begins drawing on a surface whose bottom left is the origin, with so many pixels to a unit.</summary>
    /// <param name="damage">Takes note of all that is drawn, and may put the drawing off until <see cref="Repair"/>.</param>
    public void Begin(SKCanvas canvas, float pixelHeight, float pixelsPerUnit = 1, Damage damage = null)
    {
        surface = damage is { IsWidespread: false } ? nowhere : canvas;
        meshes.Damage = damage;
        IsHidden = false;
        View = Matrix = new Matrix3x2(pixelsPerUnit, 0, 0, -pixelsPerUnit, 0, pixelHeight);
        Alpha = 1;
        masks.Clear();
        meshes.BeginFrame(canvas);
    }

    /// <summary>Draws from now on in the local units of something that stands in the world.</summary>
    public void Place(in Matrix4x4 localToWorld) =>
        Matrix = new Matrix3x2(localToWorld.M11, localToWorld.M12, localToWorld.M21, localToWorld.M22, localToWorld.M41, localToWorld.M42) * View;

    /// <summary>Fills the whole surface, or what the clip leaves of it.</summary>
    public void Clear(Color color)
    {
        if (meshes.Shows(everywhere, color.GetHashCode())) Canvas.DrawColor(ToNative(color), SKBlendMode.Src);
    }

    /// <summary>Until the matching <see cref="PopClip"/>, only what lies inside the rectangle is drawn.</summary>
    public void PushClip(Rectangle rectangle)
    {
        masks.Push(default);
        Shows(ToNative(rectangle), Matrix, rectangle.GetHashCode(), Color.White);
        Canvas.Save();
        Canvas.SetMatrix(ToNative(Matrix));
        Canvas.ClipRect(ToNative(rectangle), SKClipOperation.Intersect, true);
    }

    /// <summary>Until the matching <see cref="PopClip"/>, drawing is as opaque as the sprite is in that place.</summary>
    public void PushMask(Sprite sprite, Rectangle place)
    {
        masks.Push(new(sprite, place, Matrix, false));
        Canvas.SetMatrix(ToNative(Matrix));
        Canvas.SaveLayer(ToNative(place), null);
    }

    /// <summary>Until the matching <see cref="PopClip"/>, only what lies in the place is drawn, with a hole in the shape of the sprite.</summary>
    public void PushHole(Sprite sprite, Rectangle place)
    {
        masks.Push(new(sprite, place, Matrix, true));
        Canvas.ResetMatrix();
        Canvas.SaveLayer(PixelsAround(place), null);
    }

    /// <summary>Until the matching <see cref="PopClip"/>, only what <see cref="PushHole"/> leaves out is drawn.</summary>
    public void PushAroundHole(Rectangle place)
    {
        masks.Push(default);
        Canvas.Save();
        Canvas.ResetMatrix();
        Canvas.ClipRect(PixelsAround(place), SKClipOperation.Difference);
    }

    public void PopClip()
    {
        Mask mask = masks.Pop();
        if (mask.Sprite is not null && !IsHidden) ApplyMask(mask);
        Canvas.Restore();
    }

    /// <summary>Draws a mesh. Without a texture only its vertex colours show.</summary>
    public void DrawMesh(Mesh mesh, Texture texture, Material material, Color tint)
    {
        if (mesh.TriangleCount == 0) return;
        if (material != null) tint *= material.Tint;
        // A destroyed texture has no pixels any more.
        if (texture == null) texture = material != null ? material.MainTexture : null;
        meshes.Draw(Canvas, mesh, texture, material, tint with { A = tint.A * Alpha }, Matrix);
    }

    /// <summary>Draws the whole sprite, stretched to the rectangle.</summary>
    public void DrawSprite(Sprite sprite, Rectangle place, Color color)
    {
        if (!Shows(ToNative(place), Matrix, HashCode.Combine(sprite, place), color)) return;
        scratch.Clear();
        scratch.AddQuad(place, color, sprite.OuterUV);
        DrawScratch(sprite.Texture);
    }

    /// <summary>Draws the sprite with its border kept and only its middle stretched.</summary>
    /// <param name="unitsPerPixel">Size of a sprite pixel in local units.</param>
    public void DrawSliced(Sprite sprite, Rectangle place, Color color, float unitsPerPixel = 1)
    {
        if (!Shows(ToNative(place), Matrix, HashCode.Combine(sprite, place, unitsPerPixel), color)) return;
        scratch.Clear();
        NineSlice.Fill(scratch, sprite, place, color, unitsPerPixel);
        DrawScratch(sprite.Texture);
    }

    public void DrawRectangle(Rectangle rectangle, Color color)
    {
        if (!Shows(ToNative(rectangle), Matrix, rectangle.GetHashCode(), color)) return;
        Canvas.SetMatrix(ToNative(Matrix));
        paint.Color = ToNative(color with { A = color.A * Alpha });
        Canvas.DrawRect(ToNative(rectangle), paint);
    }

    /// <summary>Draws a line. Keep it between frames if its points seldom change.</summary>
    public void DrawPolyline(Polyline line, float width, Color color, bool hasRoundEnds = true)
    {
        if (line.Points.Count < 2) return;
        if (!Shows(SKRect.Inflate(line.Path.Bounds, width, width), Matrix, HashCode.Combine(line.Path, line.Gradient, width, hasRoundEnds), color)) return;
        Canvas.SetMatrix(ToNative(Matrix));
        linePaint.StrokeWidth = width;
        linePaint.StrokeCap = hasRoundEnds ? SKStrokeCap.Round : SKStrokeCap.Butt;
        linePaint.Shader = line.Shader;
        linePaint.Color = ToNative(color with { A = color.A * Alpha });
        Canvas.DrawPath(line.Path, linePaint);
        linePaint.Shader = null;
    }

    /// <summary>Draws a text where its own <see cref="TextBlock.Box"/> says.</summary>
    public void DrawText(TextBlock text, Color tint) => text.Draw(this, tint);

    public void Dispose()
    {
        paint.Dispose();
        linePaint.Dispose();
        maskPaint.Dispose();
        holePaint.Dispose();
        scratch.Dispose();
        nowhere.Dispose();
        meshes.Dispose();
    }

    /// <summary>Begins the frame once more, to draw the part of it that has changed.</summary>
    internal void Repair(SKCanvas canvas, SKRegion changed)
    {
        surface = canvas;
        canvas.ClipRegion(changed);
        Alpha = 1;
    }

    /// <summary>Copies a part of an image to whole pixels of the surface.</summary>
    internal void DrawPixels(SKImage image, SKRect part, Vector2 corner, Color tint)
    {
        if (!Shows(SKRect.Create(part.Size), Matrix3x2.CreateTranslation(corner), HashCode.Combine(image, part), tint)) return;
        Canvas.ResetMatrix();
        paint.Color = SKColors.White.WithAlpha(((Color32)(tint with { A = tint.A * Alpha })).A);
        Canvas.DrawImage(image, part, SKRect.Create(corner.X, corner.Y, part.Width, part.Height), SKSamplingOptions.Default, paint);
    }

    /// <summary>Fills a shape.</summary>
    internal void DrawShape(SKPath shape, Color color)
    {
        if (!Shows(shape.Bounds, Matrix, shape.GetHashCode(), color)) return;
        Canvas.SetMatrix(ToNative(Matrix));
        paint.Color = ToNative(color with { A = color.A * Alpha });
        Canvas.DrawPath(shape, paint);
    }

    /// <summary>Draws glyphs whose places are given from the origin to the right and down.</summary>
    internal void DrawGlyphs(SKTextBlob glyphs, Color color)
    {
        if (!Shows(glyphs.Bounds, Flipped(Matrix), glyphs.GetHashCode(), color)) return;
        Canvas.SetMatrix(ToNative(Flipped(Matrix)));
        paint.Color = ToNative(color with { A = color.A * Alpha });
        Canvas.DrawText(glyphs, 0, 0, paint);
    }

    internal static Matrix3x2 Flipped(in Matrix3x2 matrix) => new(matrix.M11, matrix.M12, -matrix.M21, -matrix.M22, matrix.M31, matrix.M32);
    internal static SKMatrix ToNative(in Matrix3x2 matrix) => new(matrix.M11, matrix.M21, matrix.M31, matrix.M12, matrix.M22, matrix.M32, 0, 0, 1);
    internal static SKRect ToNative(Rectangle rectangle) => new(rectangle.Left, rectangle.Bottom, rectangle.Right, rectangle.Top);
    internal static SKColor ToNative(Color32 color) => new(color.R, color.G, color.B, color.A);

    /// <summary>Whether something has to be drawn now.</summary>
    /// <param name="shape">A hash of what it is, apart from its place and colour.</param>
    private bool Shows(SKRect bounds, in Matrix3x2 matrix, int shape, Color color) =>
        meshes.Shows(ToNative(matrix).MapRect(bounds), HashCode.Combine(shape, matrix, color, Alpha));

    private SKRect PixelsAround(Rectangle place) => SKRectI.Ceiling(ToNative(Matrix).MapRect(ToNative(place)), true);

    private void DrawScratch(Texture texture)
    {
        // A destroyed texture has no pixels any more.
        meshes.DrawAnew(Canvas, scratch, texture == null ? null : texture, Color.White with { A = Alpha }, Matrix);
    }

    private void ApplyMask(Mask mask)
    {
        (Matrix3x2 matrix, float alpha) = (Matrix, Alpha);
        (Matrix, Alpha) = (mask.Matrix, 1);
        Canvas.SaveLayer(mask.IsHole ? holePaint : maskPaint);
        DrawSliced(mask.Sprite, mask.Place, Color.White);
        Canvas.Restore();
        (Matrix, Alpha) = (matrix, alpha);
    }
}
