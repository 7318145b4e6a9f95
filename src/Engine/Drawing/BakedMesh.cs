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

    /// <summary>The pixels, as long as nothing but the mesh's place has changed.</summary>
    public SKImage Image { get; private set; }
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

    public void Keep(SKImage image)
    {
        Dispose();
        Image = image;
    }

    public void Dispose()
    {
        Image?.Dispose();
        Image = null;
    }
}
