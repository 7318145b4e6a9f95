using Game.Physics;

namespace Game.Matches.Rules.Pockets;

/// <summary>The target pocket stays until a target drops into it; the next one counts at once.</summary>
public sealed class PocketRuleNewPerPot : PocketRuleConvenientPocket
{
    public override void OnBallPotted(Ball ball)
    {
        if (ball.PocketOwner is null || !TargetPocket.IsTargetPocket(ball.PocketOwner)) return;
        if (Shared.CurrentTargetBalls.Contains(ball) || Shared.PottedTargetBalls.Contains(ball)) SelectPocketNextTurn();
    }
}
