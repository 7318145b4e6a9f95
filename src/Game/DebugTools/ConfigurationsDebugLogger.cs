/*
 * Writes the award for each kind of shot to the debug menu's log. Initialize subscribes the report
 * to a trigger event, with this asset as the subscription's owner, and the method can also be
 * called directly.
 */
using Game.Configuration.Tables;
using Game.Core.Bootstrap;
using Game.Debug;
using Game.Variables.Commands;

namespace Game.DebugTools;

/// <summary>Reports what each kind of shot scores when asked.</summary>
public sealed class ConfigurationsDebugLogger : PreloadedAsset
{
    [Field] private ShotAwardConfigurationEntityObserver scoringConfiguration;
    [Field] private ScriptableEvent logScoringSystemConfigurationsTrigger;

    public override void Initialize() => logScoringSystemConfigurationsTrigger.Subscribe(this, LogScoringSystemConfigurations);

    public void LogScoringSystemConfigurations()
    {
        // Read anew at each call, so the report shows the awards that apply now and not those from
        // start-up.
        ShotAwardConfigurationEntity awards = scoringConfiguration.Entity;
        DebugMenu.Log($"Shot Award Configuration:\nTarget: {awards.TargetAward}\nConsecutive: {awards.ConsecutiveShotAward}\n"
            + $"Combination: {awards.CombinationShotAward}\nMulti: {awards.MultiShotAward}\nCushion: {awards.CushionShotAward}\n"
            + $"Remaining: {awards.RemainingShotAward}\nRemaining Extra: {awards.RemainingExtraShotAward}\n");
    }
}
