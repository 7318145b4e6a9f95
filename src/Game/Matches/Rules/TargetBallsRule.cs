using Game.Localization;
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
        Ball[] targets = Array.FindAll(Shared.CurrentTargetBalls.Values, ball => CanBeTarget(ball) && ball.IsInPlay());
        Shared.CurrentTargetBalls.SetValues(targets);
        if (targets.Length == 0 && Shared.CurrentMatchState.Value == MatchState.Ongoing) Shared.CurrentMatchState.Value = MatchState.PrepareWin;
    }

    /// <summary>Says how many balls have to be potted. There is a second text, "_single", for one.</summary>
    protected string Describe(string key)
    {
        int count = (Shared.CurrentBalls.Values ?? []).Count(CanBeTarget);
        return string.Format(LocalizationService.GetLocalizedText(count == 1 ? key + "_single" : key), count);
    }

    private bool CanBeTarget(Ball ball) => ball != null && ball.IsObjectBall && IsBallTarget(ball);
}
