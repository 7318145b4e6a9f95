/*
 * Clears the shared streak as the cue ball drops, under every punishment except the redo.
 */
using Game.Levels;
using Game.Physics;

namespace Game.Matches.Rules.Potting;

public sealed class CueBallPottedBreaksStreakRule : CueBallPottedRule
{
    public override bool IsActive(RulesetIndexer level) => Punishment != RedoPunishment;

    protected override void OnCueBallPotted(Ball cueBall) => Shared.ConsecutiveBallsShot.Clear();
}
