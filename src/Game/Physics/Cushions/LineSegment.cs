/*
 * Joins two points in order; swapping them swaps the segment's right-hand side.
 */
using System.Numerics;

namespace Game.Physics.Cushions;

public readonly record struct LineSegment(Vector2 PointA, Vector2 PointB);
