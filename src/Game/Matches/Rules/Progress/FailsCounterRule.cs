using Game.Configuration.Tables;
using Game.Players;
using Game.Variables;

namespace Game.Matches.Rules.Progress;

/// <summary>Counts up with every match and down with every win, between two bounds.</summary>
public sealed class FailsCounterRule : RuleBase, IFailsCounterRule
{
    [Field] private FailsCounterSettingsEntityObserver failsCounterSettingsEntityObserver;
    [Field] private IntVariable failsCounterVariable;
    [Field] private PlayerData playerData;

    public void OnMatchStart() => Add(failsCounterSettingsEntityObserver.Entity.Increment);

    public void OnPrepareTurn()
    {
        // Without turns left to count, the match is won by now.
        MatchState state = Shared.CurrentMatchState.Value;
        if (state == MatchState.PrepareWin || state == MatchState.Won) Add(-failsCounterSettingsEntityObserver.Entity.Decrement);
    }

    private void Add(int amount)
    {
        FailsCounterSetting settings = failsCounterSettingsEntityObserver.Entity;
        failsCounterVariable.Value = Math.Clamp(failsCounterVariable.Value + amount, settings.Min, settings.Max);
        playerData.Save();
    }
}
