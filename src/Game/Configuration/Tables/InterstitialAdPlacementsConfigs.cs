namespace Game.Configuration.Tables;

/// <summary>When adverts show between levels.</summary>
[TableSchema("interstitialAdPlacementsConfigs", typeof(InterstitialAdPlacementsConfig))]
public sealed class InterstitialAdPlacementsConfigs : Table<string, InterstitialAdPlacementsConfig>;

public sealed class InterstitialAdPlacementsConfig
{
    [PrimaryKey] public string Key { get; private set; }
    public bool Enabled { get; private set; }
    public bool DisabledForPayers { get; private set; }
    public bool DontShowOnFirstSession { get; private set; }
    public int MinimumLevel { get; private set; }
    /// <summary>Seconds from the announcement of an advert to its start.</summary>
    public float AdBreakInterval { get; private set; }
    /// <summary>The score at which an advert shows. Matches add to it.</summary>
    public int ShowScore { get; private set; }
    /// <summary>What a won match adds to the score.</summary>
    public int WinScore { get; private set; }
    /// <summary>What a lost or left match adds to it.</summary>
    public int LooseQuitScore { get; private set; }
    public string AvailableOnPlatform { get; private set; }
    public string CountryAvailability { get; private set; }
}
