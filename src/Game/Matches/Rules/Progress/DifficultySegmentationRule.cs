/*
 * Finds the band that holds the fails counter and shares its extra shots for the match, or 0 if no
 * band fits.
 */
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Variables;

namespace Game.Matches.Rules.Progress;

/// <summary>Gives extra turns to those who failed often.</summary>
public sealed class DifficultySegmentationRule : RuleBase, IDifficultySegmentationRule
{
    [Field] private IntVariable failsCounterVariable;

    public void OnMatchStart()
    {
        int fails = failsCounterVariable.Value, shots = 0;
        foreach (DifficultySegmentationSetting band in ConfigurationService.Get<DifficultySegmentationSettings>().Values)
        {
            // Equal bounds mean no upper end: 5 to 5 takes 5 and more, while 3 to 5 takes 3 and 4.
            // If several bands fit, the last one wins.
            bool isOpen = band.FailsCounterMinInclusive == band.FailsCounterMaxExclusive;
            if (fails >= band.FailsCounterMinInclusive && (isOpen || fails < band.FailsCounterMaxExclusive)) shots = band.ShotsToAdd;
        }
        Shared.DifficultySegmentationShots.Value = shots;
    }
}
