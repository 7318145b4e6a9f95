using Game.Debug;

namespace Game.Matches;

[DebuggableClass("Match")]
public sealed partial class Match
{
    [DebuggableAction("Win Match", "#w")]
    public void WinMatch()
    {
        if (!TryCutShort()) return;
        Shared.CurrentScore.Value = 100_000;
        Shared.CurrentMatchState.Value = MatchState.Won;
    }

    /// <summary>Runs out of turns at once.</summary>
    [DebuggableAction("Lose Match", "#l")]
    public void LoseMatch()
    {
        if (TryCutShort()) Shared.CurrentMatchState.Value = MatchState.LossOutOfTurns;
    }

    /// <summary>Leaves a running match as if it had been played, for its end to follow.</summary>
    private bool TryCutShort()
    {
        if (Shared.CurrentMatchState.Value != MatchState.Ongoing) return false;
        Shared.IsShowingFTUE.Value = false;
        PayForMatch();
        return true;
    }
}
