namespace Game.Configuration.Tables;

/// <summary>When players are asked to log in. Everything has to hold at once.</summary>
[TableSchema("suggestFacebookLoginSettings", typeof(SuggestFacebookLoginSetting))]
public sealed class SuggestFacebookLoginSettings : Table<string, SuggestFacebookLoginSetting>;

public sealed class SuggestFacebookLoginSetting
{
    [PrimaryKey] public string Key { get; private set; }
    public int MinimumSessions { get; private set; }
    public int MinimumMaxUnlockedLevel { get; private set; }
    public int MinimumCoins { get; private set; }
    /// <summary>Days since the last time.</summary>
    public int MinimumDaysInterval { get; private set; }
    public int MaximumSuggestions { get; private set; }
}
