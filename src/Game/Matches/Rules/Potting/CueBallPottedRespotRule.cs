using System.Collections;
using Game.Levels;
using Game.Physics;

namespace Game.Matches.Rules.Potting;

/// <summary>Puts a potted cue ball back to where it was shot from. The next turn waits for it.</summary>
public sealed class CueBallPottedRespotRule : CueBallPottedRule
{
    private const float RestAfterSpawn = 0.5f;

    public override bool IsActive(RulesetIndexer level) => Punishment != RedoPunishment;

    public override void OnMatchStart() => Shared.HasPottedCueBall.Value = false;

    public override void EndTurn()
    {
        // The ball is back before this call ends, so that no other rule moves it.
        if (Shared.HasPottedCueBall.Value) GameplayService.Instance.CurrentMatch.StartRoutine(PutBack(Shared.CueBall.Value));
    }

    public override void OnMatchEnd()
    {
        if (!Shared.HasPottedCueBall.Value) return;
        Shared.HasPottedCueBall.Value = Shared.BlockGameplayInput.Value = false;
    }

    protected override void OnCueBallPotted(Ball cueBall) => Shared.HasPottedCueBall.Value = true;

    private static IEnumerator PutBack(Ball cueBall)
    {
        ICue cue = Shared.CurrentCue.Value;
        Shared.BlockGameplayInput.Value = true;
        cueBall.SetAlpha(0);
        cue?.Fade(fadeOut: true);
        BallMemento atShot = Shared.CurrentBalls.History.CurrentMemento.BallMementos.Find(memento => memento.Ball == cueBall);
        Shared.CurrentTable.Value.RespotBall(cueBall, atShot.Position, RespotRule.FindBestFit);
        yield return cueBall.GetComponent<BallSpawner>().PlaySpawnAnimation();
        yield return new WaitSeconds(RestAfterSpawn);
        cue?.Fade(fadeOut: false);
        Shared.BlockGameplayInput.Value = false;
        Shared.HasPottedCueBall.Value = false;
    }
}
