using System.Numerics;

namespace Game.Physics;

/// <summary>
/// What the simulation and the rules know of a pocket. Two records whose centres lie closer than the radius are the same
/// pocket, because records are rebuilt.
/// </summary>
public sealed class Pocket(
    Vector2 position, Vector2 aimPosition, float radius, Vector2 acceleratePosition,
    Vector2[] pocketPoints, float cushionRadius, Vector2 cushionPosition) : IEquatable<Pocket>
{
    /// <summary>The centre: balls inside the radius are pulled towards it.</summary>
    public Vector2 Position { get; } = position;
    /// <summary>The point to aim a ball at.</summary>
    public Vector2 AimPosition { get; } = aimPosition;
    /// <summary>The point that a captured ball is drawn towards until it has left the table.</summary>
    public Vector2 AcceleratePosition { get; } = acceleratePosition;
    public float Radius { get; } = radius;
    public float RadiusSQ { get; } = radius * radius;
    /// <summary>The outline as cut into the cushions; may be empty.</summary>
    public Vector2[] PocketPoints { get; } = pocketPoints;

    /// <summary>Whether a point belongs to the jaws, where touching a cushion makes no cushion shot.</summary>
    public bool IsPointInCushionArea(Vector2 point) => PlaneMath.Length(point - cushionPosition) <= cushionRadius;

    public bool Equals(Pocket other) => other is not null && PlaneMath.Length(other.Position - Position) < Radius;
    public override bool Equals(object other) => Equals(other as Pocket);
    // Equal pockets may differ in every number, so no hash could tell pockets apart.
    public override int GetHashCode() => 0;
}
