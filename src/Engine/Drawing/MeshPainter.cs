using System.Numerics;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// Draws meshes by the fastest road open to each: as kept pixels once it rests, as upright pictures where it is made
/// of them, and triangle by triangle otherwise.
/// </summary>
internal sealed class MeshPainter : IDisposable
{
    private const int MostPixels = 4096 * 1024, BakesPerFrame = 40, FramesKept = 600, LargePixels = 300 * 300;
    private static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear), smoothAndSmall = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly SKPaint paint = new();
    private readonly Dictionary<Color32, SKColorFilter> filters = [];
    private readonly List<BakedMesh> baked = [];
    private readonly PicturePages pages = new();
    private int frame, bakesLeft;

    public void BeginFrame()
    {
        frame++;
        bakesLeft = BakesPerFrame;
        if (frame % FramesKept == 0) DropUnused();
    }

    public void Draw(SKCanvas canvas, Mesh mesh, Texture texture, Material material, Color tint, in Matrix3x2 matrix)
    {
        if (material is { Shader: MaterialShader.Shine } && TryDrawShining(canvas, mesh, texture, material, tint, matrix)) return;
        bool isUpright = matrix.M12 == 0 && matrix.M21 == 0;
        if (texture is not null && isUpright && !mesh.IsExact && TryDrawBaked(canvas, mesh, texture, tint, matrix)) return;
        DrawDirectly(canvas, mesh, texture, tint, matrix, isUpright);
    }

    public void Dispose()
    {
        paint.Dispose();
        foreach (SKColorFilter filter in filters.Values) filter.Dispose();
        foreach (BakedMesh one in baked) one.Dispose();
        pages.Dispose();
    }

    private bool TryDrawBaked(SKCanvas canvas, Mesh mesh, Texture texture, Color tint, in Matrix3x2 matrix)
    {
        BakedMesh kept = mesh.Baked ??= new();
        bool isAtRest = kept.IsAtRest(mesh, texture, tint with { A = 1 }, matrix, frame);
        if (!isAtRest && !kept.HasPixels) return false;

        Rectangle bounds = mesh.Bounds;
        Vector2 first = Vector2.Transform(bounds.Min, matrix), second = Vector2.Transform(bounds.Max, matrix);
        Vector2 min = Vector2.Min(first, second), max = Vector2.Max(first, second);
        if (isAtRest)
        {
            min = new(MathF.Round(min.X), MathF.Round(min.Y));
            max = new(MathF.Round(max.X), MathF.Round(max.Y));
            Vector2 size = max - min;
            if (!kept.HasPixels || kept.Size != new SKSizeI((int)size.X, (int)size.Y))
            {
                if (bakesLeft == 0 || size.X < 1 || size.Y < 1 || size.X * size.Y > MostPixels) return false;
                bakesLeft--;
                if (!baked.Contains(kept)) baked.Add(kept);
                kept.Keep(Bake(mesh, texture, tint with { A = 1 }, bounds, matrix, size), canvas.Context == null ? null : pages);
            }
        }
        canvas.ResetMatrix();
        paint.IsAntialias = false;
        paint.Color = SKColors.White.WithAlpha(((Color32)tint).A);
        kept.Draw(canvas, min, smooth, paint);
        return true;
    }

    private bool TryDrawShining(SKCanvas canvas, Mesh mesh, Texture texture, Material material, Color tint, in Matrix3x2 matrix)
    {
        (Vector2 from, Vector2 to) = mesh.SecondSpan;
        if (!ShineShader.IsVisible(material, from, to)) return false;
        Rectangle bounds = mesh.Bounds;
        Vector2 scale = new(new Vector2(matrix.M11, matrix.M12).Length(), new Vector2(matrix.M21, matrix.M22).Length());
        Vector2 size = new(MathF.Round(bounds.Width * scale.X), MathF.Round(bounds.Height * scale.Y));
        if (size.X < 1 || size.Y < 1 || size.X * size.Y > MostPixels) return false;

        using SKImage picture = Bake(mesh, texture, tint with { A = 1 }, bounds, Matrix3x2.CreateScale(1, -1), size);
        using SKShader shader = ShineShader.Create(material, picture, new(from.X, to.Y), new(to.X, from.Y));
        Matrix3x2 fromPixels = new(bounds.Width / size.X, 0, 0, -bounds.Height / size.Y, bounds.Left, bounds.Top);
        canvas.SetMatrix(Painter.ToNative(fromPixels * matrix));
        paint.Color = SKColors.White.WithAlpha(((Color32)tint).A);
        paint.Shader = shader;
        canvas.DrawRect(0, 0, size.X, size.Y, paint);
        paint.Shader = null;
        return true;
    }

    private SKImage Bake(Mesh mesh, Texture texture, Color tint, Rectangle bounds, in Matrix3x2 matrix, Vector2 size)
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        Vector2 scale = size / bounds.Size;
        float left = matrix.M11 > 0 ? -bounds.Left : bounds.Right, top = matrix.M22 > 0 ? -bounds.Bottom : bounds.Top;
        Matrix3x2 fit = new(scale.X * MathF.Sign(matrix.M11), 0, 0, scale.Y * MathF.Sign(matrix.M22), left * scale.X, top * scale.Y);
        DrawDirectly(surface.Canvas, mesh, texture, tint, fit, true);
        return surface.Snapshot();
    }

    private void DrawDirectly(SKCanvas canvas, Mesh mesh, Texture texture, Color tint, in Matrix3x2 matrix, bool isUpright)
    {
        ReadOnlySpan<Mesh.Quad> quads = mesh.Quads;
        if (quads.Length == 1 && texture is not null && TryDrawLarge(canvas, quads[0], texture, tint, matrix)) return;
        Raster raster = null;
        if (texture is not null)
        {
            Vector2 span = mesh.TextureSpan;
            float across = span.X * new Vector2(matrix.M11, matrix.M12).Length() / texture.Width;
            float along = span.Y * new Vector2(matrix.M21, matrix.M22).Length() / texture.Height;
            raster = texture.RasterFor(MathF.Max(across, along));
        }
        paint.IsAntialias = quads.Length == 1;
        if (quads.Length == 0 || quads.Length > 1 && (!isUpright || !mesh.HasOneTint)) DrawTriangles(canvas, mesh, raster, tint, matrix);
        else if (raster == null) DrawRectangles(canvas, quads, tint, matrix);
        else DrawPictures(canvas, quads, raster, tint, matrix);
    }

    /// <summary>Draws a whole large drawing as it is: pixels for it alone would take more time and much memory.</summary>
    private static bool TryDrawLarge(SKCanvas canvas, Mesh.Quad quad, Texture texture, Color tint, in Matrix3x2 matrix)
    {
        Rectangle place = quad.Place;
        if (place.Width * place.Height * MathF.Abs(matrix.GetDeterminant()) < LargePixels || quad.Uv != new SKRect(0, 0, 1, 1)) return false;
        if (tint != Color.White || quad.Color != SKColors.White || texture.Drawing is not { } drawing) return false;
        Matrix3x2 fit = new(place.Width / texture.Width, 0, 0, -place.Height / texture.Height, place.Left, place.Top);
        canvas.Save();
        canvas.SetMatrix(Painter.ToNative(fit * matrix));
        canvas.ClipRect(new(0, 0, texture.Width, texture.Height), SKClipOperation.Intersect, true);
        canvas.DrawPicture(drawing);
        canvas.Restore();
        return true;
    }

    private void DrawTriangles(SKCanvas canvas, Mesh mesh, Raster raster, Color tint, in Matrix3x2 matrix)
    {
        canvas.SetMatrix(Painter.ToNative(matrix));
        paint.Shader = raster?.Shader;
        SetTint(mesh.OnlyColor is { } color ? color * tint : tint);
        canvas.DrawVertices(mesh.Vertices, SKBlendMode.Modulate, paint);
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

    private void DrawPictures(SKCanvas canvas, ReadOnlySpan<Mesh.Quad> quads, Raster raster, Color tint, in Matrix3x2 matrix)
    {
        canvas.SetMatrix(Painter.ToNative(Painter.Flipped(matrix)));
        float width = raster.Image.Width, height = raster.Image.Height;
        foreach (Mesh.Quad quad in quads)
        {
            SetTint(ToColor(quad.Color) * tint);
            SKRect source = new(quad.Uv.Left * width, quad.Uv.Top * height, quad.Uv.Right * width, quad.Uv.Bottom * height);
            SKRect target = new(quad.Place.Left, -quad.Place.Top, quad.Place.Right, -quad.Place.Bottom);
            canvas.DrawImage(raster.Image, source, target, raster.IsSharpAtAnySize ? smooth : smoothAndSmall, paint);
        }
        paint.ColorFilter = null;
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
        if (filters.Count > 500)
        {
            foreach (SKColorFilter old in filters.Values) old.Dispose();
            filters.Clear();
        }
        return filters[color] = SKColorFilter.CreateBlendMode(Painter.ToNative(color), SKBlendMode.Modulate);
    }

    private void DropUnused()
    {
        for (int i = baked.Count - 1; i >= 0; i--)
        {
            if (frame - baked[i].LastFrame < FramesKept) continue;
            baked[i].Dispose();
            baked.RemoveAt(i);
        }
    }
}
