using Game.App;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Matches.Rules.Progress;

/// <summary>Writes the player's accuracy into the debug tools when asked.</summary>
public sealed class AccuracyDebugLogger : PreloadedAsset
{
    [Field] private StringVariable debugMenuLog;
    [Field] private ScriptableEvent logScoringSystemConfigurationsTrigger;
    [Field] private IntVariable totalShots;
    [Field] private IntVariable totalBallsPottedForAccuracy;
    [Field] private FloatVariable totalAccuracy;

    public override void Initialize() => logScoringSystemConfigurationsTrigger.OnTriggered += () => debugMenuLog.Value =
        $"Accuracy variables:\nAccuracy: {totalAccuracy.Value}\nTotal Shots: {totalShots.Value}\nTotal Balls Potted: {totalBallsPottedForAccuracy.Value}\n";
}
