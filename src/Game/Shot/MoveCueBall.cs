using Game.Matches;
using Game.Variables.Commands;

namespace Game.Shot;

/// <summary>Lets the player pick the cue ball up before the next shot.</summary>
public sealed class MoveCueBall : Command
{
    public override void Execute()
    {
        MatchVariables match = MatchVariables.Instance;
        if (match.CurrentRuleset.Value is null or { TurnRule: { HasUnlimitedTurns: false, RemainingTurns: <= 0 } }) return;
        bool isWaiting = !match.OngoingShot.Value && !match.IsMoveCueBallActive.Value;
        if (isWaiting || ShotVariables.Instance.AwardPocketRewardsMoveCueBall.Value) match.IsMoveCueBallActive.Value = true;
    }
}
