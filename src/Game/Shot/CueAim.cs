using System.Numerics;
using Game.Physics;

namespace Game.Shot;

/// <summary>
/// Turns the way of a finger into changes of the aim. The cue never points at the finger: it turns as far as the finger
/// goes around the cue ball, further when the target is near, less when it is far or already in sight. A finger that
/// moves straight to or from the ball keeps turning the cue the way it was turning.
/// </summary>
public sealed class CueAim
{
    /// <summary>Between these distances to the target the cue turns as far as the finger.</summary>
    public const float NeutralStart = 55, NeutralEnd = 145;
    /// <summary>So near its line to the ball, a finger counts as moving straight to or from it.</summary>
    public const float CorridorHalfWidth = 15;

    private const float FarthestDistance = 284;
    private const float NearSpeed = 2, FarSpeed = 0.5f, OnBallSpeed = 0.3f;
    private const int Samples = 7;
    private const float SamplingDistance = 10;

    private const float CorridorEntryAngle = 0.0872664600610733f;
    private const float CorridorPivotOffset = 60;

    // Less than this is no turning, only a finger that trembles.
    private const float LeastTurn = 1e-4f;

    // A finger that rested and then jumps was only being put down.
    private const int RestsBeforeJump = 2;
    private const float JumpAngle = 0.005f;

    private readonly List<Vector2> way = new(Samples + 1);
    private readonly List<int> turns = new(Samples + 1);

    private bool isInCorridor, wasJumpFiltered;
    private int rests;
    private float previousAngle;
    private Vector2 corridorDirection, corridorPivot;

    /// <summary>The aim in radians, in [0, 2π).</summary>
    public float Angle { get; set; }

    /// <summary>The sense in which the cue was mostly turned last: 1 counter-clockwise, -1 clockwise, 0 not yet known.</summary>
    public int TurningSense { get; private set; }

    /// <summary>Whether the finger moves straight to or from the ball.</summary>
    public bool IsInCorridor => isInCorridor;
    public Vector2 CorridorDirection => corridorDirection;

    /// <summary>Forgets the way of the last finger.</summary>
    public void Reset()
    {
        isInCorridor = false;
        way.Clear();
        turns.Clear();
    }

    /// <summary>A finger begins to turn the cue.</summary>
    public void Begin(Vector2 ball, Vector2 finger)
    {
        wasJumpFiltered = false;
        rests = 0;
        previousAngle = PlaneMath.CalculateAngle(finger - ball);
    }

    /// <summary>The finger went from one point of the table to another.</summary>
    /// <param name="aimDistance">From the cue ball to where it would first meet something.</param>
    /// <param name="isOnBall">Whether that is a ball.</param>
    /// <param name="sensitivity">The player's own factor.</param>
    public void Follow(Vector2 ball, Vector2 from, Vector2 to, float aimDistance, bool isOnBall, float sensitivity)
    {
        if (isInCorridor && DistanceFromLine(to, ball, corridorDirection) > CorridorHalfWidth)
        {
            isInCorridor = false;
            previousAngle = PlaneMath.CalculateAngle(to - ball);
            way.Clear();
        }
        else if (!isInCorridor && EntersCorridor(ball, from, to)) return;

        float angle = PlaneMath.CalculateAngle(to - (isInCorridor ? corridorPivot : ball));
        float turn = FilterJump(PlaneMath.CalculateAngleDistance(previousAngle, angle));
        if (!isInCorridor) RememberTurn(turn);
        previousAngle = angle;
        Angle = PlaneMath.ClampAngle(Angle + turn * SpeedAt(aimDistance) * sensitivity * (isOnBall ? OnBallSpeed : 1));
    }

    /// <summary>How fast the cue turns, by the distance to the target.</summary>
    public static float SpeedAt(float aimDistance) => aimDistance switch
    {
        > NeutralEnd => float.Lerp(1, FarSpeed, MathF.Min(1, (aimDistance - NeutralEnd) / (FarthestDistance - NeutralEnd))),
        < NeutralStart => float.Lerp(1, NearSpeed, (NeutralStart - aimDistance) / NeutralStart),
        _ => 1
    };

    private bool EntersCorridor(Vector2 ball, Vector2 from, Vector2 to)
    {
        if (Vector2.DistanceSquared(ball, to) < SamplingDistance * SamplingDistance)
        {
            way.Clear();
            return false;
        }
        if (way.Count == 0) way.Add(from);
        if (way.Count >= Samples) way.RemoveRange(0, way.Count - Samples + 1);
        if (Vector2.DistanceSquared(way[^1], to) >= 1e-10f) way.Add(to);
        if (way.Count < Samples) return false;

        Vector2 move = Vector2.Zero, toBall = Vector2.Zero;
        foreach (Vector2 point in way)
        {
            move += point - way[0];
            toBall += ball - point;
        }
        float angle = MathF.Abs(PlaneMath.CalculateAngleDistance(PlaneMath.CalculateAngle(move), PlaneMath.CalculateAngle(toBall)));
        bool goesToBall = angle <= CorridorEntryAngle;
        if (!goesToBall && angle < MathF.PI - CorridorEntryAngle) return false;

        isInCorridor = true;
        corridorDirection = PlaneMath.Normalize(to - ball);
        // The pivot lies on the side that keeps the cue turning the way it was turning.
        Vector2 side = new(-corridorDirection.Y, corridorDirection.X);
        if ((TurningSense < 0) != goesToBall) side = -side;
        corridorPivot = ball + side * CorridorPivotOffset;
        previousAngle = PlaneMath.CalculateAngle(to - corridorPivot);
        return true;
    }

    private float FilterJump(float turn)
    {
        if (MathF.Abs(turn) < float.Epsilon) rests++;
        if (wasJumpFiltered || MathF.Abs(turn) <= JumpAngle || rests < RestsBeforeJump) return turn;
        wasJumpFiltered = true;
        return 0;
    }

    private void RememberTurn(float turn)
    {
        if (MathF.Abs(turn) < LeastTurn) return;
        if (turns.Count >= Samples) turns.RemoveAt(0);
        turns.Add(turn > 0 ? 1 : -1);
        if (turns.Count < Samples) return;
        int sum = 0;
        foreach (int sense in turns) sum += sense;
        TurningSense = sum >= 0 ? 1 : -1;
    }

    private static float DistanceFromLine(Vector2 point, Vector2 origin, Vector2 direction) =>
        MathF.Abs(PlaneMath.CalculateCrossProduct(point - origin, direction));
}
