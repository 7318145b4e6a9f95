using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Says which balls have to be potted. When none is left, the goal is reached.</summary>
public abstract class TargetBallsRule : RuleBase
{
    public abstract bool IsBallTarget(Ball ball);

    /// <summary>A match starts.</summary>
    public virtual void SetupTargets(IReadOnlyList<Ball> balls) { }

    /// <summary>Leaves only targets that lie on the table among the current ones.</summary>
    public virtual void PrepareTurn()
    {
        Ball[] targets = [.. (Shared.CurrentTargetBalls.Values ?? []).Where(ball => ball.Type is not (BallType.Cue or BallType.Virtual) && IsBallTarget(ball) && ball.IsInPlay())];
        Shared.CurrentTargetBalls.SetValues(targets);
        if (targets.Length == 0 && Shared.CurrentMatchState.Value == MatchState.Ongoing) Shared.CurrentMatchState.Value = MatchState.PrepareWin;
    }
}
