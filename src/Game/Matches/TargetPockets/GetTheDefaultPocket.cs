using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>Any target and any pocket, so that the match goes on. Without targets there is none.</summary>
public sealed class GetTheDefaultPocket : TargetPocketResolverBase
{
    public override bool TryToGetTargetPocket(TablePaths paths, IReadOnlyList<TargetPocketData> candidates, out Ball ball, out VisualPocket pocket)
    {
        ball = paths.TargetBalls.FirstOrDefault();
        pocket = paths.Pockets.FirstOrDefault();
        Log.Error(
            $"Unable to find a Target Pocket with this balls:\n{GameplayService.Instance.TargetPocket.GetBallsPositionLog()} \nReturning the DEFAULT pocket");
        return ball != null && pocket != null;
    }
}
