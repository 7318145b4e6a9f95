using Game.Configuration.Tables;
using Game.Physics;

namespace Game.Matches.Rules.Potting;

/// <summary>One consequence of a potted cue ball. The configuration says how a potted cue ball is punished, and so which of them apply.</summary>
public abstract class CueBallPottedRule : BallPottedRule
{
    /// <summary>The shot is taken back, and its turn is spent.</summary>
    protected const string RedoPunishment = "default";
    /// <summary>The cue ball returns, and a turn more is spent.</summary>
    protected const string TurnPunishment = "decreaseTurns";
    /// <summary>The cue ball returns, and the streak is over.</summary>
    protected const string StreakPunishment = "breakStreak";

    [Field] private CueBallPotRuleEntityObserver cueBallPotRule;

    protected string Punishment => cueBallPotRule.Entity.Value;

    public sealed override void OnBallPotted(Ball ball)
    {
        if (ball.Type == BallType.Cue) OnCueBallPotted(ball);
    }

    /// <summary>The balls still move: only remember it here.</summary>
    protected abstract void OnCueBallPotted(Ball cueBall);
}
