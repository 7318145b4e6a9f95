namespace Game.Configuration.Tables;

/// <summary>Follows the player's group and gives the interstitial configuration that belongs to it.</summary>
public sealed class InterstitialAdPlacementEntityObserver : EntityObserver<InterstitialAdPlacementsABTest, InterstitialAdPlacementsABTestEntity, string>
{
    private string debugABTestGroup;
    private InterstitialAdPlacementsConfig cachedCurrentConfiguration;

    public string CurrentABTestGroup => string.IsNullOrEmpty(debugABTestGroup) ? Entity.InterstitialPlacements : debugABTestGroup;

    /// <summary>The group's row, or the first one when the group has none; without any, there are no adverts. It stays for the run.</summary>
    public InterstitialAdPlacementsConfig CurrentConfiguration => cachedCurrentConfiguration ??= FindConfiguration();

    public void OverrideDebugABTestGroup(string group)
    {
        debugABTestGroup = group;
        cachedCurrentConfiguration = null;
    }

    private InterstitialAdPlacementsConfig FindConfiguration()
    {
        InterstitialAdPlacementsConfigs table = ConfigurationService.Get<InterstitialAdPlacementsConfigs>();
        return table.GetValueOrDefault(CurrentABTestGroup) ?? table.Values.FirstOrDefault() ?? new();
    }
}
