using System.Numerics;

namespace Game.Physics.Cushions;

/// <summary>A shape that is cut out of the cushions to make room for a pocket.</summary>
public abstract class CushionCutter : Behaviour
{
    [Field] private bool addBorderPoints;
    [Field] private bool invertBorderPoints;

    /// <summary>The part of this shape's border that the last outline it cut follows now.</summary>
    public IReadOnlyList<Vector2> BorderPoints { get; private set; } = [];

    public abstract bool IsPointContained(Vector2 point);

    /// <summary>The border in the world, corner by corner.</summary>
    public abstract IReadOnlyList<Vector2> GetCorners();

    /// <summary>What is left of a closed outline. Its first point must lie outside this shape.</summary>
    public IReadOnlyList<Vector2> CutPoints(IReadOnlyList<Vector2> outline)
    {
        OutlineCut cut = new(outline, GetCorners(), IsPointContained);
        if (!addBorderPoints)
        {
            BorderPoints = [];
            return cut.Straight();
        }
        IReadOnlyList<Vector2> points = cut.AlongBorder(invertBorderPoints, out IReadOnlyList<Vector2> border);
        // A cushion out of reach leaves the pocket the border it has.
        if (border.Count > 0) BorderPoints = border;
        return points;
    }
}
