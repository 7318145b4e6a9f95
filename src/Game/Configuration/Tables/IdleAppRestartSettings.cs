namespace Game.Configuration.Tables;

/// <summary>How long the game may stay in the background before a return counts as a new session.</summary>
[TableSchema("idleAppRestartSettings", typeof(IdleAppRestartSetting))]
public sealed class IdleAppRestartSettings : Table<string, IdleAppRestartSetting>;

public sealed class IdleAppRestartSetting
{
    [PrimaryKey] public string Key { get; private set; }
    /// <summary>In seconds.</summary>
    public int BackgroundTimeout { get; private set; }
}
