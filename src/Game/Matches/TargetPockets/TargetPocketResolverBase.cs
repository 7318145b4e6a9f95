using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>One idea of how to find a ball and a pocket for it.</summary>
public abstract class TargetPocketResolverBase
{
    public abstract bool TryToGetTargetPocket(TablePaths paths, IReadOnlyList<TargetPocketData> candidates, out Ball ball, out VisualPocket pocket);
}
