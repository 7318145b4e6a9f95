using Game.Matches;
using Game.Variables.Commands;

namespace Game.Shot;

/// <summary>Lets the player pick the cue ball up before the next shot.</summary>
public sealed class MoveCueBall : Command
{
    private static MatchVariables Match => MatchVariables.Instance;

    public override bool CanExecute =>
        Match.CurrentRuleset.Value is { TurnRule: { HasUnlimitedTurns: true } or { RemainingTurns: > 0 } }
        && (ShotVariables.Instance.AwardPocketRewardsMoveCueBall.Value || !Match.OngoingShot.Value && !Match.IsMoveCueBallActive.Value);

    public override void Execute()
    {
        if (CanExecute) Match.IsMoveCueBallActive.Value = true;
    }
}
