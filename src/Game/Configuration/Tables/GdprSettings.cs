/*
 * Holds the consent switch in rows by string key, filled from table_gdprSettings.json.
 */
namespace Game.Configuration.Tables;

/// <summary>Whether players are asked for their consent.</summary>
[TableSchema("gdprSettings", typeof(GdprSetting))]
public sealed class GdprSettings : Table<string, GdprSetting>;

public sealed class GdprSetting
{
    [PrimaryKey] public string Key { get; private set; }
    public bool ShowPrivacyPopup { get; private set; }
}

/// <summary>
/// The last type argument repeats the table's key type, so the two change together.
/// </summary>
public sealed class GDPRSettingsEntityObserver : EntityObserver<GdprSettings, GdprSetting, string>;
