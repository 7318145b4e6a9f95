using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>A ball that a target pocket may be chosen for.</summary>
/// <param name="VisualPockets">Those that lie ahead of it and are not behind a cushion.</param>
public readonly record struct TargetPocketData(Ball Ball, VisualPocket[] VisualPockets, bool BallHasFreePathToCueBall);
