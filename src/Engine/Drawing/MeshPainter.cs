using System.Numerics;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// Draws meshes by the fastest road open to each: as kept pixels once it has rested, as upright pictures where it is made
/// of them, and triangle by triangle otherwise.
/// </summary>
internal sealed class MeshPainter : IDisposable
{
    /// <summary>How many times the surface the kept pixels may cover.</summary>
    private const int MostKept = 8;
    private const int FramesKept = 600, LargePixels = 300 * 300;
    private static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear), smoothAndSmall = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly SKPaint paint = new();
    private readonly Dictionary<Color32, SKColorFilter> filters = [];
    private readonly List<BakedMesh> baked = [];
    private readonly PicturePages pages = new();
    private SKRect surface;
    private int frame;

    public void BeginFrame(SKCanvas canvas)
    {
        surface = canvas.DeviceClipBounds;
        frame++;
        if (frame % FramesKept == 0) DropUnused(FramesKept);
    }

    public void Draw(SKCanvas canvas, Mesh mesh, Texture texture, Material material, Color tint, in Matrix3x2 matrix)
    {
        SKRect place = Painter.ToNative(matrix).MapRect(Painter.ToNative(mesh.Bounds));
        if (!place.IntersectsWith(surface)) return;
        if (material is { Shader: MaterialShader.Shine } && TryDrawShining(canvas, mesh, texture, material, tint, matrix)) return;
        bool isPlain = texture is null && mesh.Quads.Length > 0;
        if (isPlain || !TryCopy(canvas, mesh, texture, tint, matrix, place)) DrawDirectly(canvas, mesh, texture, tint, matrix);
    }

    public void Dispose()
    {
        paint.Dispose();
        foreach (SKColorFilter filter in filters.Values) filter.Dispose();
        foreach (BakedMesh one in baked) one.Dispose();
        pages.Dispose();
    }

    private bool TryCopy(SKCanvas canvas, Mesh mesh, Texture texture, Color tint, in Matrix3x2 matrix, SKRect place)
    {
        Color solid = tint with { A = 1 };
        BakedMesh kept = mesh.Baked ??= new();
        kept.Follow(mesh, texture, solid, matrix, frame);
        if (!kept.HasPixels)
        {
            if (!kept.IsAtRest) return false;
            // Of what is larger than the surface only the visible part is kept.
            bool isWhole = place.Width * place.Height <= surface.Width * surface.Height;
            if (!isWhole) place.Intersect(surface);
            SKRectI part = SKRectI.Ceiling(place, true);
            // A clear edge lets it glide smoothly from one pixel to the next.
            part.Inflate(1, 1);
            if (!HasRoomFor(part.Width * part.Height)) return false;
            if (!baked.Contains(kept)) baked.Add(kept);
            kept.Keep(Render(mesh, texture, solid, matrix, part), part.Location, isWhole, canvas.Context == null ? null : pages);
        }
        canvas.ResetMatrix();
        paint.IsAntialias = false;
        paint.Color = SKColors.White.WithAlpha(((Color32)tint).A);
        kept.Draw(canvas, smooth, paint);
        return true;
    }

    private bool TryDrawShining(SKCanvas canvas, Mesh mesh, Texture texture, Material material, Color tint, in Matrix3x2 matrix)
    {
        (Vector2 from, Vector2 to) = mesh.SecondSpan;
        if (!ShineShader.IsVisible(material, from, to)) return false;
        Rectangle bounds = mesh.Bounds;
        Vector2 scale = new(new Vector2(matrix.M11, matrix.M12).Length(), new Vector2(matrix.M21, matrix.M22).Length());
        SKSizeI size = new((int)MathF.Round(bounds.Width * scale.X), (int)MathF.Round(bounds.Height * scale.Y));
        if (size.Width < 1 || size.Height < 1 || size.Width * size.Height > surface.Width * surface.Height) return false;

        Matrix3x2 fromPixels = new(bounds.Width / size.Width, 0, 0, -bounds.Height / size.Height, bounds.Left, bounds.Top);
        Matrix3x2.Invert(fromPixels, out Matrix3x2 toPixels);
        using SKImage picture = Render(mesh, texture, tint with { A = 1 }, toPixels, SKRectI.Create(size));
        using SKShader shader = ShineShader.Create(material, picture, new(from.X, to.Y), new(to.X, from.Y));
        canvas.SetMatrix(Painter.ToNative(fromPixels * matrix));
        paint.Color = SKColors.White.WithAlpha(((Color32)tint).A);
        paint.Shader = shader;
        canvas.DrawRect(0, 0, size.Width, size.Height, paint);
        paint.Shader = null;
        return true;
    }

    /// <summary>Draws what would lie in a place on the surface.</summary>
    private SKImage Render(Mesh mesh, Texture texture, Color tint, in Matrix3x2 matrix, SKRectI place)
    {
        using SKSurface picture = SKSurface.Create(new SKImageInfo(place.Width, place.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        DrawDirectly(picture.Canvas, mesh, texture, tint, matrix * Matrix3x2.CreateTranslation(-place.Left, -place.Top));
        return picture.Snapshot();
    }

    private void DrawDirectly(SKCanvas canvas, Mesh mesh, Texture texture, Color tint, in Matrix3x2 matrix)
    {
        bool isUpright = matrix.M12 == 0 && matrix.M21 == 0;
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

    /// <summary>Whether so many pixels may be kept. If need be, what is no longer shown makes room for them.</summary>
    private bool HasRoomFor(int pixels)
    {
        float most = MostKept * surface.Width * surface.Height - pixels;
        if (CountKept() > most) DropUnused(2);
        return CountKept() <= most;
    }

    private int CountKept()
    {
        int pixels = 0;
        foreach (BakedMesh one in baked) pixels += one.PixelCount;
        return pixels;
    }

    private void DropUnused(int frames)
    {
        for (int i = baked.Count - 1; i >= 0; i--)
        {
            if (frame - baked[i].LastFrame < frames) continue;
            baked[i].Dispose();
            baked.RemoveAt(i);
        }
    }
}
