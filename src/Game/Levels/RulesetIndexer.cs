/*
 * Holds a level's choice for each of five rule families, set through the fields or the
 * constructor. The turn rule alone has a setter, because LevelSettings derives it from its turn
 * limit whenever its rules are read, overwriting what was stored here.
 */
namespace Game.Levels;

/// <summary>The rules that a level picks.</summary>
[Fields]
public sealed class RulesetIndexer
{
    [Field] private TurnDurationRuleId turnRule;
    [Field] private BallSpawnRuleId spawnerRule;
    [Field] private TargetBallsRuleId targetBallsRule;
    [Field] private BallSequenceRuleId sequenceRule;
    [Field] private PocketRuleId pocketRule;

    /// <summary>
    /// Leaves each rule at its enum's zero: turns Unlimited, the other four Off.
    /// </summary>
    public RulesetIndexer() { }

    public RulesetIndexer(TurnDurationRuleId turns, BallSpawnRuleId spawns, TargetBallsRuleId targets, BallSequenceRuleId sequence, PocketRuleId pockets) =>
        (turnRule, spawnerRule, targetBallsRule, sequenceRule, pocketRule) = (turns, spawns, targets, sequence, pockets);

    public TurnDurationRuleId TurnRule { get => turnRule; set => turnRule = value; }
    public BallSpawnRuleId SpawnerRule => spawnerRule;
    public TargetBallsRuleId TargetBallsRule => targetBallsRule;
    public BallSequenceRuleId SequenceRule => sequenceRule;
    public PocketRuleId PocketRule => pocketRule;
}
