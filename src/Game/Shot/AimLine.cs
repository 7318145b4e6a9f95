using System.Numerics;
using Engine.Drawing;

namespace Game.Shot;

/// <summary>A straight line on the table: drawn through, or as a row of dots.</summary>
public sealed class AimLine : WorldRenderer
{
    [Field] private float width = 0.85f;
    [Field(Optional = true)] private Sprite dot;
    [Field] private float dotDistance = 2.2f;

    private readonly Mesh dots = new();
    private Vector2 start, direction;
    private float length;

    /// <summary>As far as the line is drawn.</summary>
    public Vector2 End => start + direction * length;

    /// <summary>Draws the line between two points of the table, leaving a piece out at either end. What is left may be nothing.</summary>
    public void Place(Vector2 from, Vector2 to, float leftOutAtStart = 0, float leftOutAtEnd = 0)
    {
        Vector2 way = to - from;
        float whole = way.Length();
        Vector2 newDirection = whole > 0 ? way / whole : Vector2.UnitX, newStart = from + newDirection * leftOutAtStart;
        float newLength = whole - leftOutAtStart - leftOutAtEnd;
        if (newLength < width) newLength = 0; // would be a speck
        if ((newStart, newDirection, newLength) == (start, direction, length)) return;
        (start, direction, length) = (newStart, newDirection, newLength);
        if (dot != null) PlaceDots();
    }

    protected override Rectangle LocalBounds => Rectangle.FromEdges(Vector2.Min(start, End), Vector2.Max(start, End)).Grown(width);

    protected override void Draw(Painter painter)
    {
        if (length == 0) return;
        if (dot != null)
        {
            painter.DrawMesh(dots, dot.Texture, null, Color);
            return;
        }
        painter.Matrix = new Matrix3x2(direction.X, direction.Y, -direction.Y, direction.X, start.X, start.Y) * painter.Matrix;
        painter.DrawRectangle(new Rectangle(0, -width / 2, length, width), Color);
    }

    protected override void Teardown() => dots.Dispose();

    private void PlaceDots()
    {
        dots.Clear();
        for (float at = width / 2; at <= length; at += dotDistance)
            dots.AddQuad(new Rectangle(start + direction * at - new Vector2(width / 2), new Vector2(width)), Color.White, dot.OuterUV);
    }
}
