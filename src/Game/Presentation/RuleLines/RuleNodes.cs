/*
 * Fills the rule lines of a level's card. Simple lines set a fixed text, and counting lines pass a
 * number to ShowCount. The number of turns comes straight from the settings, but balls can be
 * counted only once the level's layout is loaded, so PotXBallsRuleNode starts a routine and
 * finishes in Show.
 */
using Game.Levels;
using Game.Localization;
using Game.Matches;
using Game.Matches.Rules;
using Game.Physics;

namespace Game.Presentation.RuleLines;

/// <summary>A line that always says the same.</summary>
public sealed class RuleNodeSimpleLabel : RuleNode
{
    [Field] private string labelLocalizationKey = "";

    protected override void Begin() => new LocalizedKey(labelLocalizationKey).Setup(Label);
}

/// <summary>A line that tells a number of the level whose card is shown.</summary>
public abstract class RuleNodeVariableLabel : RuleNode
{
    [Field] private LevelSettingsVariable intendedLevel;
    [Field] private string labelSingularLocalizationKey = "";
    [Field] private string labelPluralLocalizationKey = "";

    protected LevelSettings Level => intendedLevel.Value;

    /// <summary>
    /// The singular text also serves for 0.
    /// </summary>
    protected void ShowCount(int count) => new LocalizedKey(count > 1 ? labelPluralLocalizationKey : labelSingularLocalizationKey).Setup(Label, () => count);
}

public sealed class TurnsRuleNode : RuleNodeVariableLabel
{
    protected override void Begin() => ShowCount(Level.TurnConstraints);
}

/// <summary>Tells how many balls have to be potted, and shows the first.</summary>
public class PotXBallsRuleNode : RuleNodeVariableLabel
{
    [Field] private HUDBallConfiguration hudBallConfiguration;
    [Field] private HUDBall hudball;

    /// <summary>
    /// Without a sequence rule every object ball counts; with one, only those whose BallSequencer
    /// takes part.
    /// </summary>
    protected virtual bool Counts(Ball ball) =>
        !RulesDatabase.IsSequenceRuleOn(Level.RulesetIndexer.SequenceRule) || ball.GetComponent<BallSequencer>() is { UseBallSequence: true };

    protected override void Begin()
    {
        // Hidden until the layout has come and holds a ball to show.
        hudball.Opacity = 0;
        StartRoutine(Level.LoadLayoutRoutine(Show));
    }

    private void Show(LevelLayout layout)
    {
        if (layout == null) return;
        Ball[] balls = [.. layout.Balls.Select(static ball => ball.GetComponent<Ball>()).Where(ball => ball.IsObjectBall && Counts(ball))];
        ShowCount(balls.Length);
        // The label has its count of 0 by now; only the picture stays hidden.
        if (balls.Length == 0) return;
        hudball.Setup(hudBallConfiguration.EntryForBall(balls[0]));
        hudball.Opacity = 1;
    }
}

/// <summary>Counts only the marked balls.</summary>
public sealed class PotXTargetBallsRuleNode : PotXBallsRuleNode
{
    /// <summary>
    /// Replaces the test for a sequence; Show still leaves out what is no object ball.
    /// </summary>
    protected override bool Counts(Ball ball) => ball.GetComponent<BallTargetter>() is { IsTarget: true };
}
