using System.Numerics;

namespace Engine.Drawing;

/// <summary>Cuts a sprite into nine parts, so that its corners keep their shape at any size.</summary>
public static class NineSlice
{
    /// <summary>Adds the nine parts to a mesh.</summary>
    /// <param name="unitsPerPixel">Size of a sprite pixel in the mesh's units.</param>
    public static void Fill(Mesh mesh, Sprite sprite, Rectangle rectangle, Color32 color, float unitsPerPixel = 1)
    {
        Vector4 border = FitBorder(sprite.Border * unitsPerPixel, rectangle.Size);
        Vector4 outer = sprite.OuterUV, inner = sprite.InnerUV;
        ReadOnlySpan<float> x = [rectangle.Left, rectangle.Left + border.X, rectangle.Right - border.Z, rectangle.Right];
        ReadOnlySpan<float> y = [rectangle.Bottom, rectangle.Bottom + border.Y, rectangle.Top - border.W, rectangle.Top];
        ReadOnlySpan<float> u = [outer.X, inner.X, inner.Z, outer.Z];
        ReadOnlySpan<float> v = [outer.Y, inner.Y, inner.W, outer.W];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                Rectangle part = Rectangle.FromEdges(x[column], y[row], x[column + 1], y[row + 1]);
                if (part.Width > 0 && part.Height > 0) mesh.AddQuad(part, color, new(u[column], v[row], u[column + 1], v[row + 1]));
            }
    }

    /// <summary>Shrinks opposite borders that don't fit side by side until they meet.</summary>
    public static Vector4 FitBorder(Vector4 border, Vector2 size)
    {
        float width = border.X + border.Z, height = border.Y + border.W;
        if (width > size.X && width > 0) border = border with { X = border.X * size.X / width, Z = border.Z * size.X / width };
        if (height > size.Y && height > 0) border = border with { Y = border.Y * size.Y / height, W = border.W * size.Y / height };
        return border;
    }
}
