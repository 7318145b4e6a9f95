/*
 * Keeps a corner and a size and works out the far edges, corners and centre at each call, so
 * setting X or Y moves the whole rectangle, while Width and Height shift only the right and top
 * edges.
 */
using System.Numerics;

namespace Engine.Drawing;

/// <summary>An upright rectangle. X and Y are its left and bottom edges; y points up.</summary>
public record struct Rectangle(float X, float Y, float Width, float Height)
{
    public Rectangle(Vector2 position, Vector2 size) : this(position.X, position.Y, size.X, size.Y) { }

    /// <summary>
    /// Edges are not put in order: left 5 and right 2 give a width of -3, and Contains is then
    /// false for every point.
    /// </summary>
    public static Rectangle FromEdges(float left, float bottom, float right, float top) => new(left, bottom, right - left, top - bottom);
    public static Rectangle FromEdges(Vector2 min, Vector2 max) => new(min, max - min);

    public readonly float Left => X;
    public readonly float Bottom => Y;
    public readonly float Right => X + Width;
    public readonly float Top => Y + Height;

    public readonly Vector2 Min => new(X, Y);
    public readonly Vector2 Max => new(Right, Top);
    public readonly Vector2 Center => new(X + Width / 2, Y + Height / 2);
    public readonly Vector2 Size => new(Width, Height);

    /// <summary>
    /// Left and bottom edges count, right and top don't, so of two neighbours spanning 0 to 10 and
    /// 10 to 20, only the second holds x = 10.
    /// </summary>
    public readonly bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;
    /// <summary>
    /// Strict comparisons: rectangles that merely share an edge don't overlap.
    /// </summary>
    public readonly bool Overlaps(Rectangle other) => X < other.Right && other.X < Right && Y < other.Top && other.Y < Top;

    /// <summary>The smallest rectangle around both.</summary>
    public readonly Rectangle Union(Rectangle other) => FromEdges(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max));

    /// <summary>The rectangle with every edge moved outwards.</summary>
    public readonly Rectangle Grown(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);
}
