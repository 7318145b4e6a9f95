using System.Numerics;
using Engine.Drawing;

namespace Game.Shot;

/// <summary>A straight line on the table: drawn through, or as a row of dots.</summary>
public sealed class AimLine : WorldRenderer
{
    [Field] private float width = 0.85f;
    [Field] private Sprite dot;
    [Field] private float dotDistance = 3.1f;

    private Vector2 start, direction;
    private float length;

    /// <summary>Draws the line between two points of the table, leaving a piece out at either end. What is left may be nothing.</summary>
    public void Place(Vector2 from, Vector2 to, float leftOutAtStart = 0, float leftOutAtEnd = 0)
    {
        Vector2 way = to - from;
        float whole = way.Length();
        direction = whole > 0 ? way / whole : Vector2.UnitX;
        start = from + direction * leftOutAtStart;
        length = MathF.Max(0, whole - leftOutAtStart - leftOutAtEnd);
    }

    protected override Rectangle LocalBounds
    {
        get
        {
            Vector2 end = start + direction * length;
            return Rectangle.FromEdges(Vector2.Min(start, end), Vector2.Max(start, end)).Grown(width);
        }
    }

    protected override void Draw(Painter painter)
    {
        if (length == 0) return;
        if (dot != null)
        {
            for (float at = width / 2; at <= length; at += dotDistance)
            {
                Vector2 center = start + direction * at;
                painter.DrawSprite(dot, new Rectangle(center - new Vector2(width / 2), new Vector2(width)), Color);
            }
            return;
        }
        painter.Matrix = new Matrix3x2(direction.X, direction.Y, -direction.Y, direction.X, start.X, start.Y) * painter.Matrix;
        painter.DrawRectangle(new Rectangle(0, -width / 2, length, width), Color);
    }
}
