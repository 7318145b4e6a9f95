using System.Numerics;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// How a mesh was last drawn and, once it has come to rest, its pixels: copying them is many times faster than
/// drawing the mesh anew.
/// </summary>
internal sealed class BakedMesh : IDisposable
{
    private int version;
    private Texture texture;
    private Color32 tint;
    private Matrix3x2 matrix;

    private SKImage image;
    private PicturePage page;
    private int edition;
    private SKRectI place;

    /// <summary>Whether there are pixels that show the mesh as it is, wherever it may have moved.</summary>
    public bool HasPixels => image != null || page != null && page.Edition == edition;
    public SKSizeI Size => place.Size;
    public int LastFrame { get; private set; }

    /// <summary>Takes note of a drawing and says whether it is the same, and in the same place, as the one before.</summary>
    public bool IsAtRest(Mesh mesh, Texture texture, Color32 tint, in Matrix3x2 matrix, int frame)
    {
        bool looksSame = version == mesh.Version && ReferenceEquals(this.texture, texture) && this.tint == tint
            && this.matrix.M11 == matrix.M11 && this.matrix.M22 == matrix.M22;
        bool isAtRest = looksSame && this.matrix.Translation == matrix.Translation && LastFrame != frame;
        if (!looksSame) Dispose();
        (version, this.texture, this.tint, this.matrix, LastFrame) = (mesh.Version, texture, tint, matrix, frame);
        return isAtRest;
    }

    /// <summary>Keeps a picture of the mesh, on a page if one is offered.</summary>
    public void Keep(SKImage picture, PicturePages pages)
    {
        Dispose();
        if (pages != null && pages.TryAdd(picture, out page, out place))
        {
            edition = page.Edition;
            picture.Dispose();
            return;
        }
        page = null;
        image = picture;
        place = SKRectI.Create(picture.Width, picture.Height);
    }

    public void Draw(SKCanvas canvas, Vector2 at, SKSamplingOptions sampling, SKPaint paint)
    {
        if (image != null) canvas.DrawImage(image, at.X, at.Y, sampling, paint);
        else canvas.DrawImage(page.Image, place, SKRect.Create(at.X, at.Y, place.Width, place.Height), sampling, paint);
    }

    public void Dispose()
    {
        image?.Dispose();
        page?.Release(place, edition);
        (image, page) = (null, null);
    }
}
