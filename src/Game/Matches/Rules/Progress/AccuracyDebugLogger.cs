/*
 * Writes the accuracy, the shots and the potted balls to the debug menu each time the trigger
 * event fires.
 */
using Game.Core.Bootstrap;
using Game.Debug;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Matches.Rules.Progress;

/// <summary>Reports the player's accuracy to the debug menu when asked.</summary>
public sealed class AccuracyDebugLogger : PreloadedAsset
{
    [Field] private ScriptableEvent logScoringSystemConfigurationsTrigger;
    [Field] private IntVariable totalShots;
    [Field] private IntVariable totalBallsPottedForAccuracy;
    [Field] private FloatVariable totalAccuracy;

    /// <summary>
    /// The values are read when the event fires, not when the handler is added, so the log shows
    /// the current numbers.
    /// </summary>
    public override void Initialize() => logScoringSystemConfigurationsTrigger.OnTriggered += () => DebugMenu.Log(
        $"Accuracy variables:\nAccuracy: {totalAccuracy.Value}\nTotal Shots: {totalShots.Value}\nTotal Balls Potted: {totalBallsPottedForAccuracy.Value}\n");
}
