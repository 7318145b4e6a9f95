using System.Numerics;

namespace Game.Physics.Cushions;

/// <summary>A cushion segment with what collisions need of it. Only balls on the side of the normal are held back.</summary>
public readonly struct CushionSegment
{
    public readonly Vector2 Start, End, Line, Normal;

    public CushionSegment(Vector2 start, Vector2 end)
    {
        Start = start;
        End = end;
        Line = end - start;
        Vector2 direction = PlaneMath.Normalize(Line);
        Normal = new Vector2(direction.Y, -direction.X);
    }
}
