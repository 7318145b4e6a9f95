/*
 * Notes during the shot which kinds of ball dropped, and at rest asks for the shot to be taken
 * back unless a ball dropped and the cue ball did not.
 */
using Game.Physics;
using Game.Variables;

namespace Game.Matches.Rules.Potting;

/// <summary>Lets beginners shoot again until they pot a ball without the cue ball.</summary>
public sealed class TutorialBallPottedRule : BallPottedRule
{
    [Field] private BoolVariable missedShot;
    [Field] private BoolVariable pottedCueBall;
    [Field] private ResetOnPottedCueBallEvent resetOnPottedCueBallEvent;

    private bool hasPottedCueBall, hasPottedTargetBall;

    public override void OnMatchStart() => hasPottedCueBall = hasPottedTargetBall = false;

    public override void OnBallPotted(Ball ball)
    {
        // Any ball other than the cue ball counts as a target here.
        if (ball == Shared.CueBall.Value) hasPottedCueBall = true;
        else hasPottedTargetBall = true;
    }

    public override void EndTurn()
    {
        if (hasPottedCueBall || !hasPottedTargetBall)
        {
            // Nothing potted sets only missedShot, the cue ball alone sets both, and the cue ball
            // with another ball sets only pottedCueBall.
            missedShot.Value = !hasPottedTargetBall || !hasPottedCueBall;
            pottedCueBall.Value = hasPottedCueBall;
            resetOnPottedCueBallEvent.ResetOnPottedCueBall();
        }
        hasPottedCueBall = hasPottedTargetBall = false;
    }
}
