using Game.Physics;

namespace Game.Matches.Rules.Scores;

/// <summary>Points for every target that went where it should. The first of the score rules, since others build on what it finds.</summary>
public sealed class ScoreRuleTargetPocket : ScoreShotRule
{
    public override void OnPrepareTurn() => Shared.BallResults.Clear();

    public override void OnBallPocket(BallPocketCollision collision, ShotResults results, float timeStamp)
    {
        BallPotResult result = GetResultForCollision(collision);
        result.IsTarget = IsValidShot(collision.Ball);
        if (result.IsTarget) ScoringSystem.OnTargetPotted();
    }
}
