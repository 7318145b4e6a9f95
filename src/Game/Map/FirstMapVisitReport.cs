/*
 * On beginning, the behaviour queues one tutorial step, then sets a flag that stops later reports
 * and saves the player's data.
 */
using Game.Analytics.Events;
using Game.App;
using Game.Players;
using Game.Variables;

namespace Game.Map;

/// <summary>Reports, once for a player, that they have come to the map from a match.</summary>
public sealed class FirstMapVisitReport : Behaviour
{
    [Field] private FTUEImplementation ftueImplementation;
    [Field] private FTUEStep enterSagaMapStep;
    [Field] private BoolVariable sawSagaMapBefore;
    [Field] private StringVariable previousScene;
    [Field] private SceneIdentifier loadingSceneIdentifier;
    [Field] private PlayerData playerData;

    protected override void Begin()
    {
        // Arriving from the loading scene leaves the flag unset, so a later arrival from another
        // scene can still report.
        if (sawSagaMapBefore.Value || previousScene.Value == loadingSceneIdentifier.Name) return;
        ftueImplementation.QueueWithStep(enterSagaMapStep);
        sawSagaMapBefore.Value = true;
        playerData.Save();
    }
}
