/*
 * Maps table_adjustSettings.json to rows held by string key, with an observer typed to that same
 * table.
 */
namespace Game.Configuration.Tables;

/// <summary>Whether and how long the attribution service checks purchases.</summary>
[TableSchema("adjustSettings", typeof(AdjustSetting))]
public sealed class AdjustSettings : Table<string, AdjustSetting>;

public sealed class AdjustSetting
{
    [PrimaryKey] public string Key { get; private set; }
    public bool PurchaseVerificationIsEnabled { get; private set; }
    /// <summary>
    /// ReplaceValue can overwrite this in the live row, so a copied value may go stale.
    /// </summary>
    public float PurchaseVerificationTimeoutSeconds { get; private set; }
}

public sealed class AdjustSettingsEntityObserver : EntityObserver<AdjustSettings, AdjustSetting, string>;
