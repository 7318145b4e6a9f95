/*
 * Works out the points of rectangles and circles for callers that join the last point to the first
 * themselves, so the first is not repeated at the end.
 */
using System.Numerics;
using Engine.Drawing;

namespace Game.DebugTools.Overlays;

/// <summary>The points of closed outlines.</summary>
internal static class Shapes
{
    public static Vector2[] Corners(Rectangle box) => [new(box.Left, box.Top), box.Max, new(box.Right, box.Bottom), box.Min];

    /// <summary>
    /// Evaluated lazily, stepping by a full turn over the count: 4 points of radius 1 start at (1,
    /// 0), then (0, 1); 0 points give nothing.
    /// </summary>
    public static IEnumerable<Vector2> Circle(Vector2 center, float radius, int points) =>
        Enumerable.Range(0, points).Select(i => center + radius * new Vector2(MathF.Cos(i * MathF.Tau / points), MathF.Sin(i * MathF.Tau / points)));
}
