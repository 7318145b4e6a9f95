/*
 * Holds the rule rows of table_cueBallPotRuleABTest.json by string key, with an observer type for
 * them.
 */
namespace Game.Configuration.Tables;

/// <summary>What a potted cue ball costs.</summary>
[TableSchema("cueBallPotRuleABTest", typeof(CueBallPotRuleABTestEntity))]
public sealed class CueBallPotRuleABTest : Table<string, CueBallPotRuleABTestEntity>;

/// <summary>
/// Table creates rows with new(), so Value reads "default" until its column is written.
/// </summary>
public sealed class CueBallPotRuleABTestEntity
{
    [PrimaryKey] public string Key { get; private set; }
    /// <summary>"default", "decreaseTurns" or "breakStreak".</summary>
    public string Value { get; private set; } = "default";
}

public sealed class CueBallPotRuleEntityObserver : EntityObserver<CueBallPotRuleABTest, CueBallPotRuleABTestEntity, string>;
