/*
 * Keeps the bounds and steps of a counter as rows by string key, filled from
 * table_failsCounterSettings.json.
 */
namespace Game.Configuration.Tables;

/// <summary>How the counter of failed levels moves.</summary>
[TableSchema("failsCounterSettings", typeof(FailsCounterSetting))]
public sealed class FailsCounterSettings : Table<string, FailsCounterSetting>;

public sealed class FailsCounterSetting
{
    /// <summary>
    /// AddEntity refuses a null key and a key already in the table, so each row needs its own.
    /// </summary>
    [PrimaryKey] public string Key { get; private set; }
    public int Min { get; private set; }
    public int Max { get; private set; }
    public int Increment { get; private set; }
    public int Decrement { get; private set; }
}

public sealed class FailsCounterSettingsEntityObserver : EntityObserver<FailsCounterSettings, FailsCounterSetting, string>;
