/*
 * Maps table_bundleRewards.json to rows held by string key, each pointing to a row of Bundles.
 */
using Game.Configuration.Ecl;

namespace Game.Configuration.Tables;

/// <summary>The catalogue bundles given for things done outside the match.</summary>
[TableSchema("bundleRewards", typeof(BundleReward))]
public sealed class BundleRewards : Table<string, BundleReward>;

public sealed class BundleReward
{
    [PrimaryKey] public string Key { get; private set; }
    /// <summary>
    /// Makes Bundles one of the tables that GetTableDependencies reports for this one.
    /// </summary>
    [ForeignKey(typeof(Bundles), "name")] public string BundleId { get; private set; }
}

public sealed class BundleRewardsEntityObserver : EntityObserver<BundleRewards, BundleReward, string>;
