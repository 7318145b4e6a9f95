namespace Game.Configuration.Tables;

/// <summary>What the settings screen shows about the makers of the game.</summary>
[TableSchema("configurableSettings", typeof(ConfigurableSetting))]
public sealed class ConfigurableSettings : Table<string, ConfigurableSetting>;

public sealed class ConfigurableSetting
{
    [PrimaryKey] public string Key { get; private set; }
    /// <summary>Shows the company's own information and support pages.</summary>
    public bool UseCorvaneDisplayInfo { get; private set; }
    public string CustomerSupportGameId { get; private set; }
}

public sealed class ConfigurableSettingsEntityObserver : EntityObserver<ConfigurableSettings, ConfigurableSetting, string>;
