using System.Numerics;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// Triangles with colours and two texture coordinates for each vertex. Keep one and refill it:
/// its room is used again, and as long as it stays unchanged drawing it costs no work here.
/// </summary>
public sealed class Mesh : IDisposable
{
    private SKPoint[] positions = new SKPoint[4];
    private SKPoint[] textureCoordinates = new SKPoint[4];
    private SKColor[] colors = new SKColor[4];
    private Vector2[] secondCoordinates = new Vector2[4];
    private ushort[] indices = new ushort[6];
    private SKVertices vertices;

    public int VertexCount { get; private set; }
    public int TriangleCount { get; private set; }

    public void Clear()
    {
        VertexCount = 0;
        TriangleCount = 0;
        Forget();
    }

    /// <summary>Adds a vertex. Texture coordinates run from (0, 0) bottom left to (1, 1) top right.</summary>
    public void AddVertex(Vector2 position, Color32 color, Vector2 uv0, Vector2 uv1 = default)
    {
        if (VertexCount == positions.Length) Grow();
        positions[VertexCount] = new(position.X, position.Y);
        textureCoordinates[VertexCount] = new(uv0.X, 1 - uv0.Y);
        colors[VertexCount] = new(color.R, color.G, color.B, color.A);
        secondCoordinates[VertexCount] = uv1;
        VertexCount++;
        Forget();
    }

    public void AddTriangle(int a, int b, int c)
    {
        int used = TriangleCount * 3;
        if (used == indices.Length) Array.Resize(ref indices, used * 2);
        indices[used] = (ushort)a;
        indices[used + 1] = (ushort)b;
        indices[used + 2] = (ushort)c;
        TriangleCount++;
        Forget();
    }

    /// <summary>Adds an upright rectangle of one colour. <paramref name="uv"/> holds its left, bottom, right and top.</summary>
    public void AddQuad(Rectangle rectangle, Color32 color, Vector4 uv)
    {
        int first = VertexCount;
        AddVertex(rectangle.Min, color, new(uv.X, uv.Y));
        AddVertex(new(rectangle.Left, rectangle.Top), color, new(uv.X, uv.W));
        AddVertex(rectangle.Max, color, new(uv.Z, uv.W));
        AddVertex(new(rectangle.Right, rectangle.Bottom), color, new(uv.Z, uv.Y));
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }

    public void AddQuad(Rectangle rectangle, Color32 color) => AddQuad(rectangle, color, new(0, 0, 1, 1));

    public Vector2 PositionOf(int vertex) => new(positions[vertex].X, positions[vertex].Y);
    public Color32 ColorOf(int vertex) => new(colors[vertex].Red, colors[vertex].Green, colors[vertex].Blue, colors[vertex].Alpha);
    public Vector2 Uv0Of(int vertex) => new(textureCoordinates[vertex].X, 1 - textureCoordinates[vertex].Y);
    public Vector2 Uv1Of(int vertex) => secondCoordinates[vertex];

    public void Dispose() => Forget();

    /// <summary>The native form, made when the mesh is drawn after a change.</summary>
    internal SKVertices Vertices
    {
        get
        {
            if (vertices != null) return vertices;
            // The room that is left over turns into triangles without area.
            Array.Clear(indices, TriangleCount * 3, indices.Length - TriangleCount * 3);
            return vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, positions, textureCoordinates, colors, indices);
        }
    }

    private void Forget()
    {
        if (vertices == null) return;
        vertices.Dispose();
        vertices = null;
    }

    private void Grow()
    {
        int size = VertexCount * 2;
        Array.Resize(ref positions, size);
        Array.Resize(ref textureCoordinates, size);
        Array.Resize(ref colors, size);
        Array.Resize(ref secondCoordinates, size);
    }
}
