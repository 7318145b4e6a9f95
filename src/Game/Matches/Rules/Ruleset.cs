/*
 * Collects the rules that a level's match plays by: the constructor asks RulesDatabase once for
 * each family and then lists the results in AllRules. The properties can be replaced one by one,
 * but AllRules is built only here, so a replacement does not appear in it unless AllRules is set
 * as well.
 */
using Game.Levels;
using Game.Variables;

namespace Game.Matches.Rules;

/// <summary>The rules of one match. The first tutorial puts some of its own in their place.</summary>
public sealed class Ruleset
{
    /// <summary>
    /// Throws when a family with ids has neither an applying rule nor a usual one, so a finished
    /// Ruleset has a rule for each of them.
    /// </summary>
    public Ruleset(RulesetIndexer level, RulesDatabase rules)
    {
        RulesIndex = level;
        TurnRule = rules.GetTurnDurationRule(level);
        SpawnerRule = rules.GetBallSpawnRule(level);
        TargetBallsRule = rules.GetTargetBallsRule(level);
        SequenceRule = rules.GetBallSequenceRule(level);
        PocketRule = rules.GetPocketRule(level);
        RespotRule = rules.GetRespotRule(level);
        HUDRule = rules.GetHudRule(level);
        VisualPottedBallRule = rules.GetVisualPottedBallRule(level);
        // More than a query: ScoreShotRule.IsActive stores whether the level has a pocket rule,
        // which IsValidShot reads during the match. The rules carry the setting of the level they
        // were last asked about.
        ScoreShotRules = rules.GetScoreShotRules(level);
        ConsumablesRule = rules.GetConsumablesRule(level);
        MatchAwardsRule = rules.GetMatchAwardRule(level);
        BallPottedRules = rules.GetBallPottedRules(level);
        AccuracyRule = rules.GetAccuracyRule(level);
        PocketRewardsRule = rules.GetPocketRewardsRule(level);
        FailsCounterRule = rules.GetFailsCounterRule(level);
        DifficultySegmentationRule = rules.GetDifficultySegmentationRule(level);
        TurnConditionalCommandRule = rules.GetTurnConditionalCommandRule(level);
        // The two casts are needed because the interfaces do not show that their rules are
        // RuleBase. They hold because the database takes each rule from a RuleEntry, whose Rule is
        // one.
        AllRules =
        [
            TurnRule, SpawnerRule, TargetBallsRule, SequenceRule, PocketRule, RespotRule, HUDRule, VisualPottedBallRule, .. ScoreShotRules,
            ConsumablesRule, MatchAwardsRule, .. BallPottedRules, AccuracyRule, PocketRewardsRule, (RuleBase)FailsCounterRule,
            (RuleBase)DifficultySegmentationRule, TurnConditionalCommandRule
        ];
    }

    public RulesetIndexer RulesIndex { get; set; }
    public TotalTurnsRule TurnRule { get; set; }
    public BallSpawnRule SpawnerRule { get; set; }
    public TargetBallsRule TargetBallsRule { get; set; }
    public BallSequenceRule SequenceRule { get; set; }
    public PocketRuleBase PocketRule { get; set; }
    public RespotRuleBase RespotRule { get; set; }
    public HUDRule HUDRule { get; set; }
    public VisualPottedBallRule VisualPottedBallRule { get; set; }
    public ScoreShotRule[] ScoreShotRules { get; set; }
    public ConsumablesRule ConsumablesRule { get; set; }
    public MatchAwardsRule MatchAwardsRule { get; set; }
    public BallPottedRule[] BallPottedRules { get; set; }
    public AccuracyRule AccuracyRule { get; set; }
    public PocketRewardsRule PocketRewardsRule { get; set; }
    public IFailsCounterRule FailsCounterRule { get; set; }
    public IDifficultySegmentationRule DifficultySegmentationRule { get; set; }
    public TurnConditionalCommandRuleBase TurnConditionalCommandRule { get; set; }
    /// <summary>Every rule that hears of the match's end, in that order.</summary>
    public RuleBase[] AllRules { get; set; }
}

/// <summary>The rules of the running match.</summary>
public sealed class RulesetVariable : Variable<Ruleset>;
