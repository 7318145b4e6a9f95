/*
 * Names, row by row, a configuration in InterstitialAdPlacementsConfigs;
 * InterstitialAdPlacementEntityObserver reads the choice from its Entity.
 */
namespace Game.Configuration.Tables;

/// <summary>Which of the interstitial configurations is in force.</summary>
[TableSchema("interstitialAdPlacementsABTest", typeof(InterstitialAdPlacementsABTestEntity))]
public sealed class InterstitialAdPlacementsABTest : Table<string, InterstitialAdPlacementsABTestEntity>;

public sealed class InterstitialAdPlacementsABTestEntity
{
    [PrimaryKey] public string Key { get; private set; }
    /// <summary>
    /// A name with no row there makes FindConfiguration take the first row; a null would throw in
    /// that lookup.
    /// </summary>
    [ForeignKey(typeof(InterstitialAdPlacementsConfigs))] public string InterstitialPlacements { get; private set; } = "";
}
