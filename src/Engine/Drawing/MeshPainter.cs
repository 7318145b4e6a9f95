using System.Numerics;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// Draws meshes. The pixels of those that keep their size and turn are kept and copied.
/// </summary>
internal sealed class MeshPainter : IDisposable
{
    /// <summary>How many times the surface the kept pixels may cover.</summary>
    private const int MostKept = 8;
    private const int FramesKept = 600;
    /// <summary>While new pictures keep coming, as on a map that is dragged, the pages are left alone.</summary>
    private const int FramesBeforePaging = 20;
    private static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    private readonly SKPaint paint = new();
    private readonly MeshBrush brush = new();
    private readonly List<BakedMesh> baked = [], fresh = [];
    private readonly PicturePages pages = new();
    private SKRect surface;
    private int frame, lastFresh, drawnAhead;

    /// <summary>Whether meshes are not to be seen yet. Then they are drawn on other threads, to be there at once later.</summary>
    public bool IsHidden { get; set; }

    /// <summary>What takes note of the frame, or null where everything is drawn in every frame.</summary>
    public Damage Damage { get; set; }

    /// <summary>Whether other threads are still drawing.</summary>
    public bool IsDrawingAhead => Volatile.Read(ref drawnAhead) > 0;

    public void BeginFrame(SKCanvas canvas)
    {
        surface = canvas.DeviceClipBounds;
        frame++;
        if (canvas.Context == null) fresh.Clear();
        else if (fresh.Count > 0 && frame - lastFresh >= FramesBeforePaging) FillPages();
        if (frame % FramesKept == 0) DropUnused(FramesKept);
    }

    public void Draw(SKCanvas canvas, Mesh mesh, Texture texture, Material material, Color tint, in Matrix3x2 matrix)
    {
        SKRect place = Painter.ToNative(matrix).MapRect(Painter.ToNative(mesh.Bounds));
        if (!place.IntersectsWith(surface)) return;
        if (!IsHidden && material is { Shader: MaterialShader.Shine } && TryDrawShining(canvas, mesh, texture, material, tint, matrix, place)) return;
        bool isPlain = texture is null && mesh.Quads.Length > 0;
        // A picture of something thin that lies aslant, such as a cue, would be nearly all empty.
        bool isSliver = mesh.Quads.Length == 1 && MeshBrush.PixelsOf(mesh, matrix) * 4 < place.Width * place.Height;
        bool isKept = !isPlain && !isSliver && TryKeep(mesh, texture, tint, matrix, place);
        if (!Shows(place, HashCode.Combine(mesh, mesh.Version, texture, tint, matrix, isKept ? mesh.Baked.Pictures : 0))) return;
        if (isKept) Copy(canvas, mesh.Baked, tint);
        else brush.Draw(canvas, mesh, texture, tint, matrix);
    }

    /// <inheritdoc cref="Damage.Note"/>
    public bool Shows(SKRect place, int look) => !IsHidden && (Damage == null || Damage.Note(place, look));

    /// <summary>Draws a mesh without keeping its pixels.</summary>
    public void DrawAnew(SKCanvas canvas, Mesh mesh, Texture texture, Color tint, in Matrix3x2 matrix)
    {
        if (!IsHidden) brush.Draw(canvas, mesh, texture, tint, matrix);
    }

    public void Dispose()
    {
        paint.Dispose();
        brush.Dispose();
        foreach (BakedMesh one in baked) one.Dispose();
        pages.Dispose();
    }

    /// <summary>Moves pictures to pages, all at once: every change of a page sends it to the graphics card anew.</summary>
    private void FillPages()
    {
        if (IsDrawingAhead) return;
        foreach (BakedMesh one in fresh) one.MoveTo(pages);
        fresh.Clear();
    }

    private bool TryKeep(Mesh mesh, Texture texture, Color tint, in Matrix3x2 matrix, SKRect place)
    {
        Color solid = tint with { A = 1 };
        BakedMesh kept = mesh.Baked ??= new();
        kept.Follow(mesh, texture, solid, matrix, frame);
        if (!kept.HasPixels)
        {
            // Of what is larger than the surface only the visible part is kept, which is of no use once it moves.
            bool isWhole = place.Width * place.Height <= surface.Width * surface.Height;
            if (!kept.IsAtRest && !(isWhole && kept.IsSteady)) return false;
            if (!isWhole) place.Intersect(surface);
            SKRectI part = SKRectI.Ceiling(place, true);
            // A clear edge lets it glide smoothly from one pixel to the next.
            part.Inflate(1, 1);
            if (!HasRoomFor(part.Width * part.Height)) return false;
            if (!baked.Contains(kept)) baked.Add(kept);
            kept.Keep(Prepare(mesh, texture, solid, matrix, part), part, isWhole);
            if (!fresh.Contains(kept)) fresh.Add(kept);
            lastFresh = frame;
        }
        return true;
    }

    private void Copy(SKCanvas canvas, BakedMesh kept, Color tint)
    {
        canvas.ResetMatrix();
        paint.IsAntialias = false;
        paint.Color = SKColors.White.WithAlpha(((Color32)tint).A);
        kept.Draw(canvas, smooth, paint);
    }

    /// <summary>A picture that is drawn when it is first needed or, while all is hidden, at once on another thread.</summary>
    private Lazy<SKImage> Prepare(Mesh mesh, Texture texture, Color tint, Matrix3x2 matrix, SKRectI place)
    {
        Lazy<SKImage> picture = new(() => MeshBrush.Render(mesh, texture, tint, matrix, place));
        if (!IsHidden) return picture;
        Interlocked.Increment(ref drawnAhead);
        Task.Run(() =>
        {
            try
            {
                _ = picture.Value;
            }
            finally
            {
                Interlocked.Decrement(ref drawnAhead);
            }
        });
        return picture;
    }

    private bool TryDrawShining(SKCanvas canvas, Mesh mesh, Texture texture, Material material, Color tint, in Matrix3x2 matrix, SKRect place)
    {
        (Vector2 from, Vector2 to) = mesh.SecondSpan;
        if (!ShineShader.IsVisible(material, from, to)) return false;
        Rectangle bounds = mesh.Bounds;
        Vector2 scale = new(new Vector2(matrix.M11, matrix.M12).Length(), new Vector2(matrix.M21, matrix.M22).Length());
        SKSizeI size = new((int)MathF.Round(bounds.Width * scale.X), (int)MathF.Round(bounds.Height * scale.Y));
        if (size.Width < 1 || size.Height < 1 || size.Width * size.Height > surface.Width * surface.Height) return false;
        if (!Shows(place, frame)) return true;

        Matrix3x2 fromPixels = new(bounds.Width / size.Width, 0, 0, -bounds.Height / size.Height, bounds.Left, bounds.Top);
        Matrix3x2.Invert(fromPixels, out Matrix3x2 toPixels);
        using SKImage picture = MeshBrush.Render(mesh, texture, tint with { A = 1 }, toPixels, SKRectI.Create(size));
        using SKShader shader = ShineShader.Create(material, picture, new(from.X, to.Y), new(to.X, from.Y));
        canvas.SetMatrix(Painter.ToNative(fromPixels * matrix));
        paint.Color = SKColors.White.WithAlpha(((Color32)tint).A);
        paint.Shader = shader;
        canvas.DrawRect(0, 0, size.Width, size.Height, paint);
        paint.Shader = null;
        return true;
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
