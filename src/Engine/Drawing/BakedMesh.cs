using System.Numerics;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// How a mesh was last drawn and, once it has come to rest, its pixels: copying them is many times faster than
/// drawing the mesh anew. They serve as long as it only moves or fades.
/// </summary>
internal sealed class BakedMesh : IDisposable
{
    private const int FramesToRest = 2;
    /// <summary>In pixels: what arithmetic may add to a move by whole pixels.</summary>
    private const float Rounding = 0.004f;

    private int version;
    private Texture texture;
    private Color32 tint;
    private Matrix3x2 matrix;
    private int frames, framesAlike;

    private Lazy<SKImage> image;
    private PicturePage page;
    private int edition;
    private SKRectI part;
    private Vector2 corner;
    private bool isWhole;

    /// <summary>Whether it has just appeared or was drawn a few times in the same place.</summary>
    public bool IsAtRest => frames >= FramesToRest;
    /// <summary>Whether it has looked the same for a few frames, be it on the move.</summary>
    public bool IsSteady => framesAlike >= FramesToRest;

    /// <summary>Whether there are pixels that show the mesh as it is now.</summary>
    public bool HasPixels => image != null || page != null && page.Edition == edition;
    public int PixelCount => HasPixels ? part.Width * part.Height : 0;
    /// <summary>How many pictures were kept so far.</summary>
    public int Pictures { get; private set; }
    public int LastFrame { get; private set; } = -1;

    /// <summary>Takes note of a drawing. Pixels that cannot show it are let go.</summary>
    public void Follow(Mesh mesh, Texture texture, Color32 tint, in Matrix3x2 matrix, int frame)
    {
        Vector2 way = matrix.Translation - this.matrix.Translation;
        bool looksSame = version == mesh.Version && ReferenceEquals(this.texture, texture) && this.tint == tint
            && matrix == this.matrix with { M31 = matrix.M31, M32 = matrix.M32 };
        if (LastFrame < frame - 1) frames = FramesToRest; // what appears is taken to rest until it moves
        else if (!looksSame || way != Vector2.Zero) frames = 0;
        else if (LastFrame != frame) frames++;
        framesAlike = looksSame ? framesAlike + 1 : 0;
        corner += way;
        if (Vector2.Distance(corner, Vector2.Round(corner)) < Rounding) corner = Vector2.Round(corner);
        // Between two pixels it would stay a little blurred.
        bool isSharp = corner == Vector2.Round(corner);
        if (!looksSame || way != Vector2.Zero && !isWhole || IsAtRest && !isSharp) Dispose();
        (version, this.texture, this.tint, this.matrix, LastFrame) = (mesh.Version, texture, tint, matrix, frame);
    }

    /// <summary>Keeps a picture of the mesh.</summary>
    /// <param name="place">Where the picture lies on the surface.</param>
    /// <param name="isWhole">Whether all of the mesh is on it, so that it serves in other places too.</param>
    public void Keep(Lazy<SKImage> picture, SKRectI place, bool isWhole)
    {
        Dispose();
        Pictures++;
        image = picture;
        part = SKRectI.Create(place.Size);
        corner = new(place.Left, place.Top);
        this.isWhole = isWhole;
    }

    /// <summary>Waits until the picture is drawn: till then the mesh must not change.</summary>
    public void Finish()
    {
        if (image is { IsValueCreated: false }) _ = image.Value;
    }

    /// <summary>Moves the picture to a page, if there is room.</summary>
    public void MoveTo(PicturePages pages)
    {
        if (image == null || !pages.TryAdd(image.Value, out PicturePage found, out SKRectI place)) return;
        image.Value.Dispose();
        (image, page, part, edition) = (null, found, place, found.Edition);
    }

    public void Draw(SKCanvas canvas, SKSamplingOptions sampling, SKPaint paint)
    {
        if (image != null) canvas.DrawImage(image.Value, corner.X, corner.Y, sampling, paint);
        else canvas.DrawImage(page.Image, part, SKRect.Create(corner.X, corner.Y, part.Width, part.Height), sampling, paint);
    }

    public void Dispose()
    {
        image?.Value.Dispose();
        page?.Release(part, edition);
        (image, page) = (null, null);
    }
}
