using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// Triangles with colours and two texture coordinates for each vertex. Keep one and refill it:
/// its room is used again, and as long as it stays unchanged drawing it is cheap.
/// </summary>
public sealed class Mesh : IDisposable
{
    private readonly List<Quad> quads = [];
    private SKPoint[] positions = new SKPoint[4];
    private SKPoint[] textureCoordinates = new SKPoint[4];
    private SKColor[] colors = new SKColor[4];
    private Vector2[] secondCoordinates = new Vector2[4];
    private ushort[] indices = new ushort[6];
    private SKVertices vertices;
    private SKPath shape;
    private bool isExamined;
    private Rectangle bounds;
    private Color32? onlyColor;

    /// <summary>An upright rectangle of one colour. Uv holds the left, top, right and bottom of its part of the texture.</summary>
    internal readonly record struct Quad(Rectangle Place, SKRect Uv, SKColor Color);

    public int VertexCount { get; private set; }
    public int TriangleCount { get; private set; }

    /// <summary>The rectangle around all vertices.</summary>
    public Rectangle Bounds
    {
        get
        {
            if (!isExamined) Examine();
            return bounds;
        }
    }

    /// <summary>Grows with every change.</summary>
    internal int Version { get; private set; }

    /// <summary>The ready-made picture of this mesh, kept by the painter.</summary>
    internal BakedMesh Baked { get; set; }

    public void Clear()
    {
        MarkChanged();
        VertexCount = 0;
        TriangleCount = 0;
    }

    /// <summary>Adds a vertex. Texture coordinates run from (0, 0) bottom left to (1, 1) top right.</summary>
    public void AddVertex(Vector2 position, Color32 color, Vector2 uv0, Vector2 uv1 = default)
    {
        MarkChanged();
        if (VertexCount == positions.Length) Grow();
        positions[VertexCount] = new(position.X, position.Y);
        textureCoordinates[VertexCount] = new(uv0.X, 1 - uv0.Y);
        colors[VertexCount] = new(color.R, color.G, color.B, color.A);
        secondCoordinates[VertexCount] = uv1;
        VertexCount++;
    }

    public void AddTriangle(int a, int b, int c)
    {
        MarkChanged();
        int used = TriangleCount * 3;
        if (used == indices.Length) Array.Resize(ref indices, used * 2);
        indices[used] = (ushort)a;
        indices[used + 1] = (ushort)b;
        indices[used + 2] = (ushort)c;
        TriangleCount++;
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

    /// <summary>
    /// The second texture coordinates at two corners of the bounds, for a mesh over which they run evenly.
    /// Over one without any they run from (0, 0) to (1, 1).
    /// </summary>
    internal (Vector2 BottomLeft, Vector2 TopRight) SecondSpan
    {
        get
        {
            int low = 0, high = 0;
            for (int i = 1; i < VertexCount; i++)
            {
                if (positions[i].X + positions[i].Y < positions[low].X + positions[low].Y) low = i;
                if (positions[i].X + positions[i].Y > positions[high].X + positions[high].Y) high = i;
            }
            return secondCoordinates[low] == secondCoordinates[high] ? (Vector2.Zero, Vector2.One) : (secondCoordinates[low], secondCoordinates[high]);
        }
    }

    public void Dispose()
    {
        Baked?.Dispose();
        Baked = null;
        DropNativeForms();
    }

    /// <summary>The colour that all vertices share, or null if they differ.</summary>
    internal Color32? OnlyColor
    {
        get
        {
            if (!isExamined) Examine();
            return onlyColor;
        }
    }

    /// <summary>The native form, made when the mesh is drawn after a change. It leaves out an <see cref="OnlyColor"/>.</summary>
    internal SKVertices Vertices
    {
        get
        {
            if (vertices != null) return vertices;
            // The room that is left over turns into triangles without area.
            Array.Clear(indices, TriangleCount * 3, indices.Length - TriangleCount * 3);
            return vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, positions, textureCoordinates, OnlyColor == null ? colors : null, indices);
        }
    }

    /// <summary>The area of all triangles, for a mesh of an <see cref="OnlyColor"/>.</summary>
    internal SKPath Shape
    {
        get
        {
            if (shape != null) return shape;
            using SKPathBuilder builder = new();
            for (int i = 0; i < TriangleCount * 3; i += 3)
            {
                SKPoint a = positions[indices[i]], b = positions[indices[i + 1]], c = positions[indices[i + 2]];
                // All run the same way around, so that none cuts a hole into another.
                bool isClockwise = (b.X - a.X) * (c.Y - a.Y) < (c.X - a.X) * (b.Y - a.Y);
                builder.MoveTo(a);
                builder.LineTo(isClockwise ? c : b);
                builder.LineTo(isClockwise ? b : c);
                builder.Close();
            }
            return shape = builder.Detach();
        }
    }

    /// <summary>The mesh as upright rectangles of one colour each, or nothing if it is more than that.</summary>
    internal ReadOnlySpan<Quad> Quads
    {
        get
        {
            if (!isExamined) Examine();
            return CollectionsMarshal.AsSpan(quads);
        }
    }

    /// <summary>Whether all quads have the same colour, leaving aside how opaque they are.</summary>
    internal bool HasOneTint { get; private set; }

    /// <summary>The colour of the first quad, leaving aside how opaque it is.</summary>
    internal Color Hue => Quads.Length == 0 ? Color.White : new Color32(quads[0].Color.Red, quads[0].Color.Green, quads[0].Color.Blue);

    /// <summary>How many units the whole texture would span; in a sliced picture, as its corners show it.</summary>
    internal Vector2 TextureSpan
    {
        get
        {
            foreach (Quad quad in Quads)
                if (quad.Uv.Width > 0 && quad.Uv.Height > 0) return new(quad.Place.Width / quad.Uv.Width, quad.Place.Height / quad.Uv.Height);
            Rectangle part = Around(textureCoordinates.AsSpan(0, VertexCount));
            return Bounds.Size / Vector2.Max(part.Size, new(1e-4f));
        }
    }

    private void MarkChanged()
    {
        Baked?.Finish();
        Version++;
        isExamined = false;
        if (vertices != null || shape != null) DropNativeForms();
    }

    private void DropNativeForms()
    {
        vertices?.Dispose();
        shape?.Dispose();
        (vertices, shape) = (null, null);
    }

    private void Examine()
    {
        isExamined = true;
        bounds = Around(positions.AsSpan(0, VertexCount));
        SKColor first = colors[0];
        onlyColor = VertexCount > 0 && !colors.AsSpan(0, VertexCount).ContainsAnyExcept(first) ? new(first.Red, first.Green, first.Blue, first.Alpha) : null;
        FindQuads();
    }

    private static Rectangle Around(ReadOnlySpan<SKPoint> points)
    {
        if (points.Length == 0) return default;
        Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (SKPoint point in points)
        {
            min = Vector2.Min(min, new(point.X, point.Y));
            max = Vector2.Max(max, new(point.X, point.Y));
        }
        return Rectangle.FromEdges(min, max);
    }

    private void FindQuads()
    {
        quads.Clear();
        HasOneTint = true;
        if (TriangleCount % 2 != 0) return;
        for (int i = 0; i < TriangleCount * 3; i += 6)
        {
            if (TryReadQuad(indices.AsSpan(i, 6), out Quad quad))
            {
                if (quad.Place.Width <= 0 || quad.Place.Height <= 0) continue;
                quads.Add(quad);
                HasOneTint &= quad.Color.WithAlpha(0) == quads[0].Color.WithAlpha(0);
                continue;
            }
            quads.Clear();
            return;
        }
    }

    /// <summary>Recognises bottom left, top left, top right, bottom right, in two triangles.</summary>
    private bool TryReadQuad(ReadOnlySpan<ushort> corners, out Quad quad)
    {
        quad = default;
        int a = corners[0], b = corners[1], c = corners[2], d = corners[4];
        if (corners[3] != c || corners[5] != a) return false;
        SKPoint min = positions[a], max = positions[c], uvMin = textureCoordinates[a], uvMax = textureCoordinates[c];
        if (positions[b] != new SKPoint(min.X, max.Y) || positions[d] != new SKPoint(max.X, min.Y) || min.X > max.X || min.Y > max.Y) return false;
        if (textureCoordinates[b] != new SKPoint(uvMin.X, uvMax.Y) || textureCoordinates[d] != new SKPoint(uvMax.X, uvMin.Y)) return false;
        if (uvMin.X > uvMax.X || uvMin.Y < uvMax.Y) return false;
        if (colors[a] != colors[b] || colors[a] != colors[c] || colors[a] != colors[d]) return false;
        quad = new(Rectangle.FromEdges(min.X, min.Y, max.X, max.Y), new(uvMin.X, uvMax.Y, uvMax.X, uvMin.Y), colors[a]);
        return true;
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
