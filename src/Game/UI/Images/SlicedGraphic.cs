using System.Numerics;
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Images;

/// <summary>Stretches a sprite in nine parts, so that its border keeps its shape. What derives from it says what the parts' corners carry.</summary>
public abstract class SlicedGraphic : SpriteGraphic
{
    // Where the sprite is cut, from the bottom left to the top right: in the rectangle, in the texture, and as a share of the whole.
    private readonly Vector2[] lines = new Vector2[4], textureLines = new Vector2[4], shares = new Vector2[4];

    public void ForceRedrawMesh()
    {
        SetVerticesDirty();
        SetMaterialDirty();
    }

    /// <summary>The colour and second texture coordinates of a point, which lies between (0, 0) bottom left and (1, 1) top right.</summary>
    protected abstract (Color32 Color, Vector2 Second) Paint(Vector2 point);

    protected sealed override void BuildMesh(Mesh mesh)
    {
        if (Sprite == null) return;
        PlaceLines();
        for (int row = 2; row >= 0; row--)
            for (int column = 0; column < 3; column++)
            {
                int first = mesh.VertexCount;
                AddCorner(mesh, column, row);
                AddCorner(mesh, column, row + 1);
                AddCorner(mesh, column + 1, row + 1);
                AddCorner(mesh, column + 1, row);
                mesh.AddTriangle(first, first + 1, first + 2);
                mesh.AddTriangle(first + 2, first + 3, first);
            }
    }

    private void PlaceLines()
    {
        Rectangle rect = UIRect.Rect;
        float scale = 1 / PixelsPerUnit;
        Vector4 padding = Sprite.Padding * scale, border = NineSlice.FitBorder(Sprite.Border * scale, rect.Size);
        lines[0] = rect.Min + new Vector2(padding.X, padding.Y);
        lines[1] = rect.Min + new Vector2(border.X, border.Y);
        lines[2] = rect.Max - new Vector2(border.Z, border.W);
        lines[3] = rect.Max - new Vector2(padding.Z, padding.W);

        Vector4 outer = Sprite.OuterUV, inner = Sprite.InnerUV;
        textureLines[0] = new(outer.X, outer.Y);
        textureLines[1] = new(inner.X, inner.Y);
        textureLines[2] = new(inner.Z, inner.W);
        textureLines[3] = new(outer.Z, outer.W);

        Vector2 whole = Vector2.Max(lines[3] - lines[0], new(float.Epsilon));
        for (int i = 1; i < 3; i++) shares[i] = Vector2.Clamp((lines[i] - lines[0]) / whole, Vector2.Zero, Vector2.One);
        shares[3] = Vector2.One;
    }

    private void AddCorner(Mesh mesh, int column, int row)
    {
        (Color32 color, Vector2 second) = Paint(new(shares[column].X, shares[row].Y));
        mesh.AddVertex(new(lines[column].X, lines[row].Y), color, new(textureLines[column].X, textureLines[row].Y), second);
    }
}
