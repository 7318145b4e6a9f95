/*
 * Keeps the streak in the shared ConsecutiveBallsShot: valid pots add to it as they happen, and
 * OnShotEnd clears it after a shot without a target.
 */
using Game.Physics;

namespace Game.Matches.Rules.Scores;

/// <summary>Points for a streak: it lasts as long as every shot pots a target.</summary>
public sealed class ScoreRuleConsecutiveShot : ScoreShotRule
{
    public override void OnMatchStart() => ResetConsecutiveShots();

    public override void OnBallPocket(BallPocketCollision collision, ShotResults results, float timeStamp)
    {
        BallPotResult result = GetResultForCollision(collision);
        (result.IsConsecutive, result.ConsecutiveCounter) = (false, 0);
        if (!IsValidShot(collision.Ball)) return;
        Shared.ConsecutiveBallsShot.AddValue(collision.Ball);
        int length = Shared.ConsecutiveBallsShot.Values.Length;
        // The first pot only starts the streak: length 1 scores nothing, while a second pot makes
        // it 2 and scores. Two targets in one shot count as well.
        if (length < 2) return;
        (result.IsConsecutive, result.ConsecutiveCounter) = (true, length);
        ScoringSystem.OnConsecutiveShot(length);
        AddSpecialShotAnimation(SpecialShotType.Consecutive, length, timeStamp);
    }

    public override void OnShotEnd(ShotResults results)
    {
        // Without pots the loop does not run, and the streak ends.
        foreach (BallPocketCollision pot in results.PocketCollisions)
            if (Shared.BallResults.GetResult(pot) is { IsTarget: true }) return;
        ResetConsecutiveShots();
    }

    public void ResetConsecutiveShots() => Shared.ConsecutiveBallsShot.Clear();
}
