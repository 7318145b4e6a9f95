using System.Collections;
using Game.Analytics;
using Game.Analytics.Sessions;
using Game.App;
using Game.Configuration;
using Game.Players;
using Game.Variables;

namespace Game.StartUp;

/// <summary>Gives a new player the ids that analytics know them by, and begins the first session.</summary>
public sealed class LoadTallyonOperation : LoadOperation
{
    [Field] private VariableBasedTallyonBusinessLayer businessLayer;
    [Field] private EnvironmentVariable currentEnvironment;
    [Field] private PlayerData playerData;
    /// <summary>In this order: what listens for user properties stands before what publishes the stored ones.</summary>
    [Field] private IInitializable[] otherObjects = [];
    [Field] private StringVariable userId;
    [Field] private StringVariable progressId;

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (string.IsNullOrEmpty(userId.Value)) userId.Value = TallyonBusinessLayer.GenerateUniqueId().ToString();
        if (string.IsNullOrEmpty(progressId.Value)) progressId.Value = TallyonBusinessLayer.GenerateUniqueId().ToString();
        foreach (IInitializable other in otherObjects) Guard.Call(other.Initialize);
        EnvironmentSettings settings = currentEnvironment.Settings;
        businessLayer.Setup(settings.APIKey, settings.HMACKey, settings.AnalyticsUrl);
        playerData.Save();
        yield break;
    }
}
