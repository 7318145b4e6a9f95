/*
 * Turns a loaded layout into a match that is ready to play. Build places the table and balls,
 * creates the ruleset and starts listening for the match state, then SetUp resets the shared
 * variables, lets the rules prepare and opens the first turn. The order matters, because later
 * steps read what earlier ones stored in Shared.
 */
using Engine.Scenes;
using Game.Audio;
using Game.Levels;
using Game.Matches.Rules;
using Game.Physics;

namespace Game.Matches;

// From a loaded layout to the first turn.
public sealed partial class Match
{
    private void OnLayoutLoaded(LevelLayout layout)
    {
        // A missing layout and a build that fails end the same way, with a popup whose closing
        // loads another scene.
        if (layout != null && Guard.Try(() => Build(layout))) return;
        Show(levelMissingPopup, popup => popup.OnPopupClosedEvent += () => SceneManager.Load(sceneAfterMissingLevel.Name));
    }

    private void Build(LevelLayout layout)
    {
        PlaceTable(layout.Table);
        PlaceBalls(layout.Balls);
        Shared.CurrentRuleset.Value = Ruleset = new Ruleset(Shared.CurrentLevel.Value.RulesetIndexer, rulesDatabase);
        Preparation = new(Ruleset);
        onRulesSetted.Trigger();
        Shared.CurrentMatchState.OnValueChanged += OnMatchStateChanged;
        SetUp();
    }

    private void PlaceTable(SceneObject template)
    {
        SceneObject placed = Instantiate(template, Transform);
        tableProperties = placed.GetComponent<TableProperties>();
        Shared.CurrentPockets.SetValues([.. placed.GetComponentsInChildren<VisualPocket>()]);
    }

    private void PlaceBalls(IReadOnlyList<SceneObject> templates)
    {
        List<Ball> balls = [];
        foreach (SceneObject template in templates)
        {
            SceneObject placed = Instantiate(template, Transform);
            // Gives the copy exactly its template's name.
            placed.Name = template.Name;
            Ball ball = placed.GetComponent<Ball>();
            ball.Initialize(ballStateInPlay, ballStateInPocket);
            balls.Add(ball);
            // Only a cue ball goes on to be shared. If a layout held two, the last would count.
            if (ball.Type != BallType.Cue) continue;
            Shared.CueBall.Value = ball;
            Shared.CueBallTransform.Value = ball.Transform;
        }
        Shared.CurrentBalls.SetValues([.. balls]);
    }

    private void SetUp()
    {
        Ball[] balls = [.. Shared.CurrentBalls.Values];
        Shared.IsMatchRunning.Value = true;
        matchHistory.ResetMementos();
        outcome.Clear();
        Shared.IsLostGame.ResetVariable();
        Shared.CurrentMatchState.ResetVariable();
        Shared.PottedBalls.Clear();
        Shared.PottedTargetBalls.Clear();
        // Needs the table properties and the cue ball that PlaceTable and PlaceBalls have stored.
        Table.Initialize(this, balls, Shared.CueBall.Value, tableProperties);
        rackAudioEvent.Trigger(1);

        Ruleset.SpawnerRule.PrepareSpawns(balls);
        Ruleset.SequenceRule.SetupSequence(balls);
        Ruleset.TargetBallsRule.SetupTargets(balls);
        // Comes after the rules have chosen spawns, order and targets, and before the count below,
        // which reads the current targets.
        TurnPreparation.ListTargets();
        // A rule that knows the targets has counted them.
        if (Shared.MatchTotalTargetBalls.Value == 0) Shared.MatchTotalTargetBalls.Value = Count(Shared.CurrentTargetBalls);
        Ruleset.TurnRule.PrepareTurns();
        Ruleset.MatchAwardsRule.PrepareTurns();
        Ruleset.TurnConditionalCommandRule.OnMatchStart();
        foreach (ScoreShotRule rule in Ruleset.ScoreShotRules) rule.OnMatchStart();
        foreach (BallPottedRule rule in Ruleset.BallPottedRules) rule.OnMatchStart();
        Ruleset.ConsumablesRule.Setup();
        scoringSystem.SetupMatch();
        // The level sets the first aim in degrees counter-clockwise from the x axis, so 90 points
        // along positive y. A match without a cue skips this.
        Shared.CurrentCue.Value?.TurnTo(Shared.CurrentLevel.Value.InitialCueAngle);
        Ruleset.PocketRewardsRule.OnMatchStart();
        Ruleset.FailsCounterRule.OnMatchStart();
        Ruleset.DifficultySegmentationRule.OnMatchStart();
        changeTurnAudioEvent.Trigger(1);

        // The first turn does not aim at the centre, as the level's own angle was set above.
        PrepareNewTurn(aimCueAtCenter: false);
        onMatchPrepared.Trigger();
        started = true;
    }
}
