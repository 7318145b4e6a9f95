using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>The pixels of a picture that is wrapped around spheres.</summary>
internal sealed class SpherePicture
{
    // At its very rim the picture fades into nothing.
    private const float Reach = 0.97f;
    // Below this radius four places are looked up for each pixel, so that small figures stay legible.
    private const float FineRadius = 40;

    private readonly uint[] texels;
    private readonly int size;
    private readonly float madeFor;

    public SpherePicture(Texture texture, float radius)
    {
        madeFor = radius;
        SKImage image = texture.RasterFor(Math.Clamp(8 * radius, 64, 1024) / texture.Width).Image;
        size = Math.Min(image.Width, image.Height);
        texels = new uint[size * size];
        SKImageInfo form = new(size, size, SKColorType.Bgra8888, SKAlphaType.Premul);
        GCHandle pinned = GCHandle.Alloc(texels, GCHandleType.Pinned);
        image.ReadPixels(form, pinned.AddrOfPinnedObject(), size * 4, 0, 0);
        pinned.Free();
    }

    /// <summary>Whether there are enough pixels, and not far too many, for spheres of this radius.</summary>
    public bool Fits(float radius) => radius > madeFor * 0.6f && radius < madeFor * 1.6f;

    /// <summary>Draws the near half of a sphere into a square of a page.</summary>
    public void Wrap(Span<uint> page, int stride, int side, in SpherePage.Cell cell)
    {
        // Where the directions of the screen lie on the picture.
        Quaternion back = Quaternion.Inverse(cell.Turn);
        Vector3 across = Vector3.Transform(Vector3.UnitX, back), up = Vector3.Transform(Vector3.UnitY, back), near = Vector3.Transform(Vector3.UnitZ, back);
        float radius = cell.Radius, step = 1 / radius;
        bool isFine = radius < FineRadius;
        for (int row = 0; row < side; row++)
        {
            float y = (cell.Center.Y - row - 0.5f) * step;
            Span<uint> line = page.Slice(row * stride, side);
            for (int column = 0; column < side; column++)
            {
                float x = (column + 0.5f - cell.Center.X) * step;
                float distance = MathF.Sqrt(x * x + y * y), coverage = (1 - distance) * radius + 0.5f;
                if (coverage <= 0)
                {
                    line[column] = 0;
                    continue;
                }
                uint color;
                if (isFine)
                {
                    float quarter = step / 4;
                    color = Average(
                        Find(x - quarter, y - quarter, across, up, near), Find(x + quarter, y - quarter, across, up, near),
                        Find(x - quarter, y + quarter, across, up, near), Find(x + quarter, y + quarter, across, up, near));
                }
                else color = Find(x, y, across, up, near);
                line[column] = coverage >= 1 ? color : Fade(color, (uint)(coverage * 256));
            }
        }
    }

    private uint Find(float x, float y, in Vector3 across, in Vector3 up, in Vector3 near)
    {
        float square = x * x + y * y, depth = 0;
        if (square < 1) depth = MathF.Sqrt(1 - square);
        else
        {
            float shrink = 1 / MathF.Sqrt(square);
            (x, y) = (x * shrink, y * shrink);
        }
        float pictureX = across.X * x + up.X * y + near.X * depth, pictureY = across.Y * x + up.Y * y + near.Y * depth;
        if (across.Z * x + up.Z * y + near.Z * depth < 0) pictureX = -pictureX;
        float half = size * 0.5f;
        int column = (int)(half + pictureX * half * Reach), row = (int)(half - pictureY * half * Reach);
        return texels[row * size + column];
    }

    private static uint Average(uint a, uint b, uint c, uint d)
    {
        const uint odd = 0x00FF00FF;
        uint low = (a & odd) + (b & odd) + (c & odd) + (d & odd), high = (a >> 8 & odd) + (b >> 8 & odd) + (c >> 8 & odd) + (d >> 8 & odd);
        return low >> 2 & odd | (high >> 2 & odd) << 8;
    }

    /// <param name="share">From 0 to 256.</param>
    private static uint Fade(uint color, uint share)
    {
        const uint odd = 0x00FF00FF;
        return (color & odd) * share >> 8 & odd | ((color >> 8 & odd) * share >> 8 & odd) << 8;
    }
}
