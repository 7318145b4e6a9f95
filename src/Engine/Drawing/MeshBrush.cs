/*
 * Paints a mesh onto a canvas, or through Render into an image of its own. Draw picks the way: a
 * path for an untextured mesh of a single colour, rectangles or stretched pictures for quads, and
 * vertices for the rest. Pictures come from the texture's drawing or from a raster chosen by its
 * size on the surface. All of these share one paint, so a method that sets a shader or colour
 * filter clears it again before it returns. Render makes a new brush for each call, which keeps
 * that paint from being shared between threads.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>Draws meshes anew: as pictures or rectangles where they are made of them, and triangle by triangle otherwise.</summary>
internal sealed class MeshBrush : IDisposable
{
    /// <summary>
    /// In surface pixels. Without a graphics context, only a mesh covering less than this is
    /// stretched from a raster, and then only if it is upright or tinted.
    /// </summary>
    private const int SmallPicture = 200 * 200;
    /// <summary>In pixels. Where two parts meet in the very middle of a pixel, each could round its edge away from the other.</summary>
    private const float OffTheMiddle = 0.003f;

    private static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear), smoothAndSmall = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly SKPaint paint = new();
    /// <summary>
    /// Keys have full alpha, because SetTint puts the alpha into the paint instead. So fading a
    /// colour needs no new filter.
    /// </summary>
    private readonly Dictionary<Color32, SKColorFilter> filters = [];

    public void Draw(SKCanvas canvas, Mesh mesh, Texture texture, Color tint, in Matrix3x2 matrix)
    {
        // Smoothed edges of neighbouring quads would each be partly clear and let a seam show, so
        // only a lone quad gets them.
        paint.IsAntialias = mesh.Quads.Length == 1;
        if (!IsMadeOfRectangles(mesh, matrix))
        {
            if (texture is null && mesh.OnlyColor is { } color) DrawShape(canvas, mesh.Shape, color * tint, matrix);
            else DrawTriangles(canvas, mesh, texture, tint, matrix);
        }
        else if (texture is null) DrawRectangles(canvas, mesh.Quads, tint, matrix);
        else
        {
            Color color = mesh.Hue * tint;
            // A null raster leaves the choice to DrawPictures, which takes the texture's drawing
            // if there is one and otherwise fetches a raster after all.
            DrawPictures(canvas, mesh, texture, IsQuickToStretch(canvas, mesh, color, matrix) ? RasterFor(mesh, texture, matrix) : null, color, matrix);
        }
    }

    /// <summary>Draws what would lie in a place on the surface. Works on any thread, as long as the mesh does not change.</summary>
    public static SKImage Render(Mesh mesh, Texture texture, Color tint, in Matrix3x2 matrix, SKRectI place)
    {
        using MeshBrush brush = new();
        if (texture is null) return brush.RenderPicture(mesh, null, tint, matrix, place);
        // A destroyed texture equals null without being a null reference. It becomes a real null
        // here, under the lock, because the tests further on use "is null".
        lock (texture.Use) return brush.RenderPicture(mesh, texture == null ? null : texture, tint, matrix, place);
    }

    /// <summary>How many pixels the mesh's bounds cover, however it is turned.</summary>
    public static float PixelsOf(Mesh mesh, in Matrix3x2 matrix) => mesh.Bounds.Width * mesh.Bounds.Height * MathF.Abs(matrix.GetDeterminant());

    private SKImage RenderPicture(Mesh mesh, Texture texture, Color tint, in Matrix3x2 matrix, SKRectI place)
    {
        using SKSurface picture = SKSurface.Create(new SKImageInfo(place.Width, place.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        // The shift comes after the matrix and so counts in pixels: with place.Left at 30, what
        // would lie at x 35 on the surface lands at 5 in the picture.
        Matrix3x2 toPicture = matrix * Matrix3x2.CreateTranslation(-place.Left, -place.Top);
        if (texture is null || !IsMadeOfRectangles(mesh, matrix)) Draw(picture.Canvas, mesh, texture, tint, toPicture);
        else
        {
            paint.IsAntialias = mesh.Quads.Length == 1;
            // White keeps colour filters out of the drawing. The tint is multiplied into the
            // finished pixels instead, which has to happen before the snapshot; each quad's alpha
            // is already applied here.
            DrawPictures(picture.Canvas, mesh, texture, null, Color.White, toPicture);
            using SKPixmap pixels = picture.PeekPixels();
            PixelTint.Multiply(pixels.GetPixelSpan<byte>(), mesh.Hue * tint);
        }
        return picture.Snapshot();
    }

    public void Dispose()
    {
        paint.Dispose();
        foreach (SKColorFilter filter in filters.Values) filter.Dispose();
    }

    /// <summary>
    /// A lone quad counts at any angle. Several must share one tint and stand upright; even a
    /// quarter turn fails, as it makes M12 and M21 non-zero. Without quads the answer is false.
    /// </summary>
    private static bool IsMadeOfRectangles(Mesh mesh, in Matrix3x2 matrix) =>
        mesh.Quads.Length == 1 || mesh.Quads.Length > 1 && mesh.HasOneTint && matrix.M12 == 0 && matrix.M21 == 0;

    private void DrawShape(SKCanvas canvas, SKPath shape, Color color, in Matrix3x2 matrix)
    {
        canvas.SetMatrix(Painter.ToNative(matrix));
        // Draw has switched this off unless the mesh has exactly one quad.
        paint.IsAntialias = true;
        paint.Color = Painter.ToNative(color);
        canvas.DrawPath(shape, paint);
    }

    private void DrawTriangles(SKCanvas canvas, Mesh mesh, Texture texture, Color tint, in Matrix3x2 matrix)
    {
        canvas.SetMatrix(Painter.ToNative(matrix));
        paint.Shader = texture is null ? null : RasterFor(mesh, texture, matrix).Shader;
        SetTint(mesh.OnlyColor is { } color ? color * tint : tint);
        canvas.DrawVertices(mesh.Vertices, SKBlendMode.Modulate, paint);
        // Left in place, the shader would also fill the next rectangle or path drawn with this
        // paint.
        paint.Shader = null;
        paint.ColorFilter = null;
    }

    private void DrawRectangles(SKCanvas canvas, ReadOnlySpan<Mesh.Quad> quads, Color tint, in Matrix3x2 matrix)
    {
        canvas.SetMatrix(Painter.ToNative(matrix));
        foreach (Mesh.Quad quad in quads)
        {
            paint.Color = Painter.ToNative(ToColor(quad.Color) * tint);
            canvas.DrawRect(Painter.ToNative(quad.Place), paint);
        }
    }

    /// <summary>
    /// Pixels are quick to stretch and to turn for a graphics card. A processor mostly fills the shapes of a drawing faster,
    /// unless it has to tint them: that costs the whole upright rectangle around them.
    /// </summary>
    private static bool IsQuickToStretch(SKCanvas canvas, Mesh mesh, Color tint, in Matrix3x2 matrix) =>
        canvas.Context != null || PixelsOf(mesh, matrix) < SmallPicture && (matrix.M12 == 0 && matrix.M21 == 0 || tint != Color.White);

    /// <param name="raster">The pixels to stretch, or null to draw the shapes in the texture's drawing, if it has one.</param>
    /// <param name="color">Takes the place of the mesh's <see cref="Mesh.Hue"/>.</param>
    private void DrawPictures(SKCanvas canvas, Mesh mesh, Texture texture, Raster raster, Color color, Matrix3x2 matrix)
    {
        // The matrix is a copy, so the caller's stays as it is. An edge at 10.5 moves to 10.503,
        // for both quads that share it.
        if (mesh.Quads.Length > 1) matrix.Translation += new Vector2(OffTheMiddle);
        SKPicture drawing = raster == null ? texture.Drawing : null;
        if (drawing == null) raster ??= RasterFor(mesh, texture, matrix);
        // Uv runs from 0 to 1, so it is scaled by the size of whichever source is used: 0.5
        // becomes 128 in a raster 256 wide.
        SKRect whole = raster == null ? new(0, 0, texture.Width, texture.Height) : new(0, 0, raster.Image.Width, raster.Image.Height);
        foreach (Mesh.Quad quad in mesh.Quads)
        {
            // Only the alpha is taken from the quad: 0.5 with a quad alpha of 51 gives 0.1.
            SetTint(color with { A = color.A * quad.Color.Alpha / 255f });
            SKRect part = new(quad.Uv.Left * whole.Width, quad.Uv.Top * whole.Height, quad.Uv.Right * whole.Width, quad.Uv.Bottom * whole.Height);
            if (drawing != null) DrawPart(canvas, drawing, part, part == whole, quad.Place, matrix);
            else
            {
                // Images run downwards and units upwards. The flipped matrix and the negated edges
                // cancel out, so a quad from 1 up to 5 becomes a target from -5 to -1, with the
                // image upright.
                canvas.SetMatrix(Painter.ToNative(Painter.Flipped(matrix)));
                SKRect target = new(quad.Place.Left, -quad.Place.Top, quad.Place.Right, -quad.Place.Bottom);
                canvas.DrawImage(raster.Image, part, target, raster.IsSharpAtAnySize ? smooth : smoothAndSmall, paint);
            }
        }
        paint.ColorFilter = null;
    }

    private void DrawPart(SKCanvas canvas, SKPicture drawing, SKRect part, bool isWhole, Rectangle place, in Matrix3x2 matrix)
    {
        Vector2 scale = new(place.Width / part.Width, -place.Height / part.Height);
        // Maps the part's top left to the place's. With place.Top 3, part.Top 50 and a scale of
        // -0.02 the offset is 4, so 50 lands at 3 and 150 at 1.
        Matrix3x2 fit = new(scale.X, 0, 0, scale.Y, place.Left - part.Left * scale.X, place.Top - part.Top * scale.Y);
        canvas.Save();
        canvas.SetMatrix(Painter.ToNative(fit * matrix));
        if (!isWhole) canvas.ClipRect(part);
        // Passing a paint makes Skia draw the picture through a layer, which is only needed for a
        // tint or transparency.
        bool isPlain = paint.ColorFilter == null && paint.Color.Alpha == 255;
        canvas.DrawPicture(drawing, isPlain ? null : paint);
        canvas.Restore();
    }

    private static Raster RasterFor(Mesh mesh, Texture texture, in Matrix3x2 matrix)
    {
        Vector2 span = mesh.TextureSpan;
        float across = span.X * new Vector2(matrix.M11, matrix.M12).Length() / texture.Width;
        float along = span.Y * new Vector2(matrix.M21, matrix.M22).Length() / texture.Height;
        // Surface pixels per texture pixel: a span of 2 at 100 pixels a unit over 400 texture
        // pixels gives 0.5. The larger direction decides, so that neither gets too few pixels.
        return texture.RasterFor(MathF.Max(across, along));
    }

    private static Color ToColor(SKColor color) => new Color32(color.Red, color.Green, color.Blue, color.Alpha);

    private void SetTint(Color tint)
    {
        Color32 bytes = tint;
        paint.Color = SKColors.White.WithAlpha(bytes.A);
        paint.ColorFilter = bytes with { A = 255 } == Color32.White ? null : FilterFor(bytes with { A = 255 });
    }

    private SKColorFilter FilterFor(Color32 color)
    {
        if (filters.TryGetValue(color, out SKColorFilter filter)) return filter;
        // The 501st filter is still added; the next new colour after it empties the whole store
        // first.
        if (filters.Count > 500)
        {
            foreach (SKColorFilter old in filters.Values) old.Dispose();
            filters.Clear();
        }
        return filters[color] = SKColorFilter.CreateBlendMode(Painter.ToNative(color), SKBlendMode.Modulate);
    }
}
