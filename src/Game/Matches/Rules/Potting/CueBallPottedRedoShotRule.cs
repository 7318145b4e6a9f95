using Game.Levels;
using Game.Physics;

namespace Game.Matches.Rules.Potting;

/// <summary>Takes back a shot that potted the cue ball. Its turn is spent all the same.</summary>
public sealed class CueBallPottedRedoShotRule : CueBallPottedRule
{
    [Field] private ResetOnPottedCueBallEvent resetOnPottedCueBallEvent;

    private bool hasPottedCueBall;

    public override bool IsActive(RulesetIndexer level) => Punishment == RedoPunishment;

    public override void OnMatchStart() => hasPottedCueBall = false;

    public override void EndTurn()
    {
        if (hasPottedCueBall) resetOnPottedCueBallEvent.ResetOnPottedCueBall();
        hasPottedCueBall = false;
    }

    protected override void OnCueBallPotted(Ball cueBall) => hasPottedCueBall = true;
}
