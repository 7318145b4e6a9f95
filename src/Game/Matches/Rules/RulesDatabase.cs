/*
 * Finds the rule of each family that a level plays by. Families whose id the level names go
 * through GetById, the other families with ids through GetActive, which asks the rules in list
 * order. Both hand their find to Pick, which falls back to the usual id, first in the list and
 * then in the entries that AfterFieldsRead collected in known. Score and potted-ball rules have no
 * ids and no fallback. The rules handed out are the listed objects themselves, so callers share
 * their state.
 */
using Game.Levels;

namespace Game.Matches.Rules;

/// <summary>
/// All rules of the game, one list for each family. In a list the first rule counts that applies to a level, and if none
/// does, the one with the family's usual id.
/// </summary>
public sealed class RulesDatabase : DataAsset, IFieldListener
{
    [Field] private List<RuleEntry<BallSequenceRuleId>> ballSequenceRules = [];
    [Field] private List<RuleEntry<BallSpawnRuleId>> ballSpawnRules = [];
    [Field] private List<RuleEntry<PocketRuleId>> pocketRules = [];
    [Field] private List<RuleEntry<RespotRuleId>> respotRules = [];
    [Field] private List<RuleEntry<TargetBallsRuleId>> targetBallsRules = [];
    [Field] private List<RuleEntry<TurnDurationRuleId>> turnDurationRules = [];
    [Field] private List<RuleEntry<HudRuleId>> hudRules = [];
    [Field] private List<RuleEntry<SingleRuleId>> visualPottedBallRules = [];
    [Field] private List<ScoreShotRule> scoreShotRules = [];
    [Field] private List<RuleEntry<SingleRuleId>> consumablesRules = [];
    [Field] private List<RuleEntry<SingleRuleId>> matchAwardRules = [];
    [Field] private List<BallPottedRule> ballPottedRules = [];
    [Field] private List<RuleEntry<PocketRewardsRuleId>> pocketRewardsRules = [];
    [Field] private List<RuleEntry<SingleRuleId>> turnConditionalCommandRules = [];
    [Field] private List<RuleEntry<SingleRuleId>> accuracyRules = [];
    [Field] private List<RuleEntry<SingleRuleId>> failsCounterRules = [];
    [Field] private List<RuleEntry<SingleRuleId>> difficultySegmentationRules = [];

    /// <summary>All entries that content ever had. Where a release leaves out a usual rule, the former one still counts.</summary>
    private readonly List<object> known = [];

    public static bool IsSpawnRuleOn(BallSpawnRuleId id) => id != BallSpawnRuleId.Off;
    public static bool IsTargetRuleOn(TargetBallsRuleId id) => id != TargetBallsRuleId.Off;
    public static bool IsSequenceRuleOn(BallSequenceRuleId id) => id != BallSequenceRuleId.Off;
    public static bool IsPocketRuleOn(PocketRuleId id) => id != PocketRuleId.Off;
    public static bool IsRespotRuleOn(RespotRuleId id) => id != RespotRuleId.Off;

    // Picked by the id that the level names.
    public BallSequenceRule GetBallSequenceRule(RulesetIndexer level) => GetById<BallSequenceRule, BallSequenceRuleId>(ballSequenceRules, level.SequenceRule);
    public BallSpawnRule GetBallSpawnRule(RulesetIndexer level) => GetById<BallSpawnRule, BallSpawnRuleId>(ballSpawnRules, level.SpawnerRule);
    public PocketRuleBase GetPocketRule(RulesetIndexer level) => GetById<PocketRuleBase, PocketRuleId>(pocketRules, level.PocketRule);
    public TargetBallsRule GetTargetBallsRule(RulesetIndexer level) => GetById<TargetBallsRule, TargetBallsRuleId>(targetBallsRules, level.TargetBallsRule);
    public TotalTurnsRule GetTurnDurationRule(RulesetIndexer level) => GetById<TotalTurnsRule, TurnDurationRuleId>(turnDurationRules, level.TurnRule);

    // Each rule decides for itself.
    public RespotRuleBase GetRespotRule(RulesetIndexer level) => GetActive<RespotRuleBase, RespotRuleId>(respotRules, level, RespotRuleId.Off);
    public HUDRule GetHudRule(RulesetIndexer level) => GetActive<HUDRule, HudRuleId>(hudRules, level, HudRuleId.Generic);
    public VisualPottedBallRule GetVisualPottedBallRule(RulesetIndexer level) =>
        GetActive<VisualPottedBallRule, SingleRuleId>(visualPottedBallRules, level, default);
    public ConsumablesRule GetConsumablesRule(RulesetIndexer level) => GetActive<ConsumablesRule, SingleRuleId>(consumablesRules, level, default);
    public MatchAwardsRule GetMatchAwardRule(RulesetIndexer level) => GetActive<MatchAwardsRule, SingleRuleId>(matchAwardRules, level, default);
    /// <summary>
    /// With no active rule, the entry with the id Off is taken, which is how a rule like
    /// PocketRewardsRuleOff is reached although its IsActive is false.
    /// </summary>
    public PocketRewardsRule GetPocketRewardsRule(RulesetIndexer level) =>
        GetActive<PocketRewardsRule, PocketRewardsRuleId>(pocketRewardsRules, level, PocketRewardsRuleId.Off);
    public TurnConditionalCommandRuleBase GetTurnConditionalCommandRule(RulesetIndexer level) =>
        GetActive<TurnConditionalCommandRuleBase, SingleRuleId>(turnConditionalCommandRules, level, default);
    public AccuracyRule GetAccuracyRule(RulesetIndexer level) => GetActive<AccuracyRule, SingleRuleId>(accuracyRules, level, default);
    public IFailsCounterRule GetFailsCounterRule(RulesetIndexer level) => GetActive<IFailsCounterRule, SingleRuleId>(failsCounterRules, level, default);
    public IDifficultySegmentationRule GetDifficultySegmentationRule(RulesetIndexer level) =>
        GetActive<IDifficultySegmentationRule, SingleRuleId>(difficultySegmentationRules, level, default);

    // All that apply.
    public ScoreShotRule[] GetScoreShotRules(RulesetIndexer level) => [.. scoreShotRules.Where(rule => rule.IsActive(level))];
    /// <summary>
    /// Unlike in the lookups of a single rule, finding nothing is a valid answer here: the array is
    /// empty and nothing throws.
    /// </summary>
    public BallPottedRule[] GetBallPottedRules(RulesetIndexer level) => [.. ballPottedRules.Where(rule => rule.IsActive(level))];

    /// <summary>
    /// Adds to known and never clears it, so entries of an earlier read stay available when a later
    /// one replaces the lists. Score and potted-ball rules are left out because no fallback looks
    /// for them. A new family with ids has to be added here, or its former entries are not found.
    /// </summary>
    void IFieldListener.AfterFieldsRead() => known.AddRange(
    [
        .. ballSequenceRules, .. ballSpawnRules, .. pocketRules, .. respotRules, .. targetBallsRules, .. turnDurationRules, .. hudRules,
        .. visualPottedBallRules, .. consumablesRules, .. matchAwardRules, .. pocketRewardsRules, .. turnConditionalCommandRules, .. accuracyRules,
        .. failsCounterRules, .. difficultySegmentationRules,
    ]);

    /// <summary>
    /// Does not ask IsActive. An id that no entry has falls back to the enum's zero value, since
    /// default is passed as the usual id.
    /// </summary>
    private TRule GetById<TRule, TId>(List<RuleEntry<TId>> entries, TId id) where TRule : class where TId : struct, Enum =>
        Pick<TRule, TId>(entries, entries.Find(entry => entry.Id.Equals(id)), default);

    /// <summary>
    /// The first active entry wins whatever its id, so order matters: a rule that keeps the base
    /// IsActive, which is true, hides all behind it. With A inactive and B and C active, B is
    /// picked.
    /// </summary>
    private TRule GetActive<TRule, TId>(List<RuleEntry<TId>> entries, RulesetIndexer level, TId usual) where TRule : class where TId : struct, Enum =>
        Pick<TRule, TId>(entries, entries.Find(entry => entry.Rule.IsActive(level)), usual);

    private TRule Pick<TRule, TId>(List<RuleEntry<TId>> entries, RuleEntry<TId> applying, TId usual) where TRule : class where TId : struct, Enum
    {
        // The family's list comes before known, and in known the last match wins, so the latest
        // read counts. The test for TRule is needed because families with SingleRuleId share one
        // entry type: without it, a missing accuracy rule could be replaced by another family's
        // rule.
        RuleEntry<TId> entry = applying ?? entries.Find(entry => entry.Id.Equals(usual))
            ?? known.OfType<RuleEntry<TId>>().LastOrDefault(entry => entry.Id.Equals(usual) && entry.Rule is TRule)
            ?? throw new InvalidOperationException($"{Name} has no {typeof(TRule).Name} with the id {usual}, which counts when no other applies.");
        // Entries from the family's own list have not been tested for their type yet, so a rule
        // listed in the wrong family fails here and not at its first use.
        return entry.Rule as TRule ?? throw new InvalidOperationException($"{Name} lists {entry.Rule} as a {typeof(TRule).Name}, which it is not.");
    }
}
