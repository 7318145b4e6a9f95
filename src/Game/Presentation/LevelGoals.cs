using Game.Levels;
using Game.Localization;
using Game.Matches;
using Game.Matches.Rules;
using Game.Physics;

namespace Game.Presentation;

/// <summary>Something that a level asks for, in a line and a picture.</summary>
public sealed record LevelGoal(string Picture, string Text);

/// <summary>Tells players what a level wants of them.</summary>
public static class LevelGoals
{
    /// <summary>First which balls have to be potted, last what is most special about the level.</summary>
    /// <param name="level">The level's rules.</param>
    /// <param name="balls">The balls on its table, or the templates of them.</param>
    public static List<LevelGoal> Describe(RulesetIndexer level, IEnumerable<Ball> balls)
    {
        List<LevelGoal> goals = [DescribeBalls(level, [.. balls.Where(static ball => ball.Type is not (BallType.Cue or BallType.Virtual))])];
        if (RulesDatabase.IsSpawnRuleOn(level.SpawnerRule)) goals.Add(new("plus", LocalizationKeys.FTUE_LABEL_VARIANT_SPAWN.Localize()));
        if (RulesDatabase.IsPocketRuleOn(level.PocketRule)) goals.Add(new("pocket", LocalizationKeys.RULE_NODE_POT_ONLY_ON_TARGET_POCKETS.Localize()));
        return goals;
    }

    public static LevelGoal DescribeTurns(LevelSettings level) => new("ball-cue", level.TurnConstraints == 0
        ? LocalizationKeys.RULES_UNLIMITED_SHOTS_LEFT.Localize()
        : LocalizationKeys.RULE_NODE_FINISH_WITHIN_TURNS.FormatLocalized(level.TurnConstraints));

    private static LevelGoal DescribeBalls(RulesetIndexer level, Ball[] balls)
    {
        if (RulesDatabase.IsSequenceRuleOn(level.SequenceRule))
        {
            Ball first = balls.Where(static ball => ball.GetComponent<BallSequencer>() is { UseBallSequence: true }).MinBy(static ball => ball.GetComponent<BallSequencer>().Sequence);
            return new(PictureOf(first), LocalizationKeys.RULE_NODE_POT_BALLS_SEQUENTIALLY.Localize());
        }
        bool areMarked = RulesDatabase.IsTargetRuleOn(level.TargetBallsRule);
        if (areMarked) balls = Array.FindAll(balls, static ball => ball.GetComponent<BallTargetter>() is { IsTarget: true });
        LocalizedKey text = (areMarked, balls.Length) switch
        {
            (true, 1) => LocalizationKeys.RULE_NODE_POT_X_TARGET_BALL_SINGULAR,
            (true, _) => LocalizationKeys.RULE_NODE_POT_X_TARGET_BALLS_PLURAL,
            (false, 1) => LocalizationKeys.RULE_NODE_POT_X_BALL_SINGULAR,
            _ => LocalizationKeys.RULE_NODE_POT_X_BALLS_PLURAL
        };
        return new(PictureOf(balls[0]), text.FormatLocalized(balls.Length));
    }

    private static string PictureOf(Ball ball) => $"ball-{ball.Number}";
}
