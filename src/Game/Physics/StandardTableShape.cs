using System.Numerics;
using Engine.Drawing;

namespace Game.Physics;

/// <summary>
/// The regulation table: a playing area of 254 by 127 around the origin, six pockets, and one outline that runs clockwise
/// through all their mouths.
/// </summary>
public static class StandardTableShape
{
    public const float TableWidth = 127, TableLength = 254, PocketRadius = 8;

    public static readonly Vector2 HeadSpot = new(-TableLength / 4, 0), CenterSpot = Vector2.Zero, FootSpot = new(TableLength / 4, 0);

    private const float Diagonal = 5.656854f;
    private const int PocketPoints = 20;

    // Relative to the top left corner, from the left cushion around the mouth to the top cushion.
    private static readonly Vector2[] CornerPocket =
        [new(0, -10), new(-9.9f, 0.6f), new(-11.2f, 5.7f), new(-9.7f, 9.7f), new(-5.7f, 11.2f), new(-0.6f, 9.9f), new(10, 0)];
    // Relative to the middle of the top side, from left to right.
    private static readonly Vector2[] SidePocket =
    [
        new(-7.8f, 0), new(-6.1f, 5.1f), new(-5.7f, 9.2f), new(-3.7f, 11.9f), new(0, 13.2f),
        new(3.7f, 11.9f), new(5.7f, 9.2f), new(6.1f, 5.1f), new(7.8f, 0)
    ];

    /// <summary>The cushions, from the top end of the left one.</summary>
    public static readonly IReadOnlyList<Vector2> Outline =
        GetTablePoints(CornerPocket, SidePocket, new Rectangle(-TableLength / 2, -TableWidth / 2, TableLength, TableWidth));

    public static readonly IReadOnlyList<Pocket> Pockets =
    [
        MakePocket(new(-130.8f, -67.3f), new(Diagonal, Diagonal)),
        MakePocket(new(0, -72), new(0, 8)),
        MakePocket(new(130.8f, -67.3f), new(-Diagonal, Diagonal)),
        MakePocket(new(130.8f, 67.3f), new(-Diagonal, -Diagonal)),
        MakePocket(new(0, 72), new(0, -8)),
        MakePocket(new(-130.8f, 67.3f), new(Diagonal, -Diagonal))
    ];

    public static Vector2[] GetCornerPocket() => [.. CornerPocket];
    /// <summary>The same pocket with less room between the cushions' ends.</summary>
    public static Vector2[] GetTightCornerPocket() => [new(0, -7), .. CornerPocket[1..^1], new(7, 0)];
    public static Vector2[] GetSidePocket() => [.. SidePocket];
    /// <summary>The same pocket with less room between the cushions' ends.</summary>
    public static Vector2[] GetTightSidePocket() => [new(-5.8f, 0), .. SidePocket[1..^1], new(5.8f, 0)];
    public static Vector2[] GetPocketPositions() => [.. Pockets.Select(static pocket => pocket.Position)];

    /// <summary>The outline of a table with such pockets, clockwise from the top end of the left cushion.</summary>
    public static Vector2[] GetTablePoints(IReadOnlyList<Vector2> corner, IReadOnlyList<Vector2> side, Rectangle bounds) =>
    [
        .. corner.Select(point => new Vector2(bounds.Left + point.X, bounds.Top + point.Y)),
        .. side.Select(point => new Vector2(bounds.Center.X + point.X, bounds.Top + point.Y)),
        .. corner.Reverse().Select(point => new Vector2(bounds.Right - point.X, bounds.Top + point.Y)),
        .. corner.Select(point => new Vector2(bounds.Right - point.X, bounds.Bottom - point.Y)),
        .. side.Reverse().Select(point => new Vector2(bounds.Center.X + point.X, bounds.Bottom - point.Y)),
        .. corner.Reverse().Select(point => new Vector2(bounds.Left + point.X, bounds.Bottom - point.Y))
    ];

    private static Pocket MakePocket(Vector2 position, Vector2 aimOffset) => new(
        position, position + aimOffset, PocketRadius, Vector2.Zero,
        PlaneMath.PointsInCircle(PocketRadius, PocketPoints, position), 0, Vector2.Zero);
}
