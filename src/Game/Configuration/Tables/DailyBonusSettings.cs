/*
 * Keeps an on/off switch in rows by string key, filled from table_dailyBonusSettings.json.
 */
namespace Game.Configuration.Tables;

/// <summary>Whether there is a daily bonus.</summary>
[TableSchema("dailyBonusSettings", typeof(DailyBonusSetting))]
public sealed class DailyBonusSettings : Table<string, DailyBonusSetting>;

public sealed class DailyBonusSetting
{
    [PrimaryKey] public string Key { get; private set; }
    /// <summary>
    /// False on a newly created row until its column is written.
    /// </summary>
    public bool Enabled { get; private set; }
}

public sealed class DailyBonusSettingsEntityObserver : EntityObserver<DailyBonusSettings, DailyBonusSetting, string>;
