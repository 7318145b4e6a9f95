using System.Numerics;

namespace Game.Physics.Cushions;

/// <summary>Where a keyhole has cut a cushion. It tells a designer whether the pocket sits straight, and sets it so.</summary>
public sealed class KeyholeMouth
{
    private const float SameLengthTolerance = 0.1f;

    private readonly KeyholeCushionCutter cutter;
    private readonly Vector2 heightAnchor;

    /// <param name="cutter">One that has not moved since it cut.</param>
    public KeyholeMouth(KeyholeCushionCutter cutter)
    {
        this.cutter = cutter;
        IntersectPoints = [.. cutter.BorderPoints.Except(cutter.GetCorners())];
        if (IntersectPoints is not [Vector2 left, Vector2 right]) return;

        CenterHeight = PlaneMath.DistancePointToLine(left, right, Place + cutter.PositionOffset, out heightAnchor);
        LeftIntersectLength = Vector2.Distance(cutter.GetBotLeftCorner(), left);
        RightIntersectLength = Vector2.Distance(cutter.GetBotRightCorner(), right);
        TrapezeCenter = cutter.GetCutPolygon().Aggregate(Vector2.Add) / 4;
        StraightPosition = (left + right) / 2 + PlaneMath.RotateVector(PlaneMath.Normalize(right - left), 90) * Vector2.Distance(heightAnchor, Place);
    }

    /// <summary>Where the cushion crosses the keyhole. A mouth has two such points; without them all lengths are -1, and nothing moves.</summary>
    public IReadOnlyList<Vector2> IntersectPoints { get; }
    /// <summary>How far the middle of the hole lies behind the mouth.</summary>
    public float CenterHeight { get; } = -1;
    public float LeftIntersectLength { get; } = -1;
    public float RightIntersectLength { get; } = -1;
    /// <summary>Whether both jaws are equally long.</summary>
    public bool SameLength => MathF.Abs(LeftIntersectLength - RightIntersectLength) < SameLengthTolerance;
    /// <summary>The middle of the funnel.</summary>
    public Vector2 TrapezeCenter { get; }
    /// <summary>Behind the middle of the mouth, as deep as the hole lies now.</summary>
    public Vector2 StraightPosition { get; }

    private Vector2 Place => cutter.Transform.Position.AsVector2();

    /// <summary>Moves the hole until it lies so far behind the mouth.</summary>
    public void ChangeHeightAndUpdatePosition(float height)
    {
        if (IntersectPoints.Count != 2) return;
        cutter.Transform.Position = new Vector3(heightAnchor + PlaneMath.Normalize(Place - heightAnchor) * height, cutter.Transform.Position.Z);
    }

    /// <summary>Puts the hole behind the middle of the mouth, with the funnel square to it.</summary>
    public void AdjustRotation()
    {
        if (IntersectPoints is not [Vector2 left, Vector2 right]) return;
        cutter.Transform.Position = new Vector3(StraightPosition, 0);
        cutter.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, PlaneMath.CalculateAngle(right - left));
    }
}
