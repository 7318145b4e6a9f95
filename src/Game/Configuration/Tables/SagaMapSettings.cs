/*
 * Binds the table "sagaMapSettings" to rows that hold a world layout under a text key, and closes
 * the generic observer over both types.
 */
namespace Game.Configuration.Tables;

/// <summary>Which world the map shows.</summary>
[TableSchema("sagaMapSettings", typeof(SagaMapSetting))]
public sealed class SagaMapSettings : Table<string, SagaMapSetting>;

public sealed class SagaMapSetting
{
    [PrimaryKey] public string Key { get; private set; }
    public string WorldLayout { get; private set; }
}

public sealed class SagaMapSettingsEntityObserver : EntityObserver<SagaMapSettings, SagaMapSetting, string>;
