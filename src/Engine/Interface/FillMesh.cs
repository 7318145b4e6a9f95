/*
 * Adds to a mesh nothing, the whole rectangle, a cropped quad or a fan of triangles, depending on
 * the amount and the fill method. Positions and texture coordinates come from the same shares of
 * the rectangle, from 0 to 1, so a partial fill crops the picture instead of squeezing it.
 */
using System.Numerics;
using Engine.Drawing;

namespace Engine.Interface;

/// <summary>Builds the part of a rectangle that a filled image shows.</summary>
internal static class FillMesh
{
    public static void Build(Mesh mesh, Rectangle rect, Vector4 uv, Color32 color, FillMethod method, float amount)
    {
        if (amount <= 0) return;
        if (amount >= 1) mesh.AddQuad(rect, color, uv);
        else if (method is FillMethod.Clockwise or FillMethod.CounterClockwise)
            BuildSector(mesh, rect, uv, color, method == FillMethod.Clockwise ? 1 : -1, amount);
        else
        {
            // The edges as shares: RightToLeft at 0.25 runs from 0.75 to 1 across, and over the
            // full height.
            Vector2 min = method switch
            {
                FillMethod.RightToLeft => new(1 - amount, 0),
                FillMethod.TopToBottom => new(0, 1 - amount),
                _ => Vector2.Zero,
            };
            Vector2 max = method switch
            {
                FillMethod.LeftToRight => new(amount, 1),
                FillMethod.BottomToTop => new(1, amount),
                _ => Vector2.One,
            };
            Vector2 uvMin = new(uv.X, uv.Y), uvSize = new Vector2(uv.Z, uv.W) - uvMin;
            mesh.AddQuad(
                Rectangle.FromEdges(rect.Min + rect.Size * min, rect.Min + rect.Size * max), color,
                new(uvMin + uvSize * min, uvMin.X + uvSize.X * max.X, uvMin.Y + uvSize.Y * max.Y));
        }
    }

    /// <summary>A fan about the middle that starts at the top.</summary>
    private static void BuildSector(Mesh mesh, Rectangle rect, Vector4 uv, Color32 color, int direction, float amount)
    {
        int middle = mesh.VertexCount;
        Add(new(0.5f, 0.5f));
        Add(new(0.5f, 1));
        // The corners lie an eighth, three, five and seven eighths of a turn from the top.
        for (float corner = 0.125f; corner < amount; corner += 0.25f) AddAt(corner);
        // The end closes the fan. An amount of 0.5 passes two corners, which makes five vertices
        // with the middle and the top, and three triangles.
        AddAt(amount);
        for (int i = middle + 1; i < mesh.VertexCount - 1; i++) mesh.AddTriangle(middle, i, i + 1);

        void AddAt(float turn)
        {
            (float sin, float cos) = MathF.SinCos(turn * MathF.Tau);
            // Dividing by the larger part pushes the point from the circle out to the square: an
            // eighth of a turn gives (1, 1), the upper right corner, or the upper left if the
            // direction is -1.
            Vector2 onEdge = new Vector2(sin * direction, cos) / Math.Max(MathF.Abs(sin), MathF.Abs(cos));
            Add(new Vector2(0.5f, 0.5f) + onEdge / 2);
        }

        void Add(Vector2 share) =>
            mesh.AddVertex(rect.Min + rect.Size * share, color, new(uv.X + (uv.Z - uv.X) * share.X, uv.Y + (uv.W - uv.Y) * share.Y));
    }
}
