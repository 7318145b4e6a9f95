/*
 * Stands in for the match's real rules so that a test can see the order in which the match calls
 * them. Content names the classes below as the rules to load, their overrides pass themselves to
 * Note, and Take hands out the collected names and starts afresh. The overrides don't call their
 * base methods, so what the base rules would do there is left out. Members that must return
 * something give fixed answers that keep the match going, and several of these aren't noted.
 */
using System.Runtime.CompilerServices;
using Engine.Running;
using Game.Matches;
using Game.Matches.Rules;
using Game.Physics;

namespace Game.Tests.Matches;

/// <summary>One rule of every family that does nothing but note which of its hooks the match calls.</summary>
public static class RecordingRules
{
    /// <summary>
    /// Grows with every noted hook until Take empties it.
    /// </summary>
    private static readonly PerRun<List<string>> calls = new(static () => []);

    /// <summary>
    /// Goes in place of assets/match/rules.json. Each type must match the name of a class below,
    /// and the same name appears in the expected strings, so renaming a class means changing all
    /// three.
    /// </summary>
    public const string Content = """
        [{ "type": "RulesDatabase", "name": "RulesDatabase",
           "turnDurationRules": [{ "id": "Fixed", "rule": { "type": "Turns" } }], "ballSpawnRules": [{ "rule": { "type": "Spawns" } }],
           "targetBallsRules": [{ "rule": { "type": "Targets" } }], "ballSequenceRules": [{ "rule": { "type": "Sequence" } }],
           "pocketRules": [{ "rule": { "type": "Pockets" } }], "respotRules": [{ "rule": { "type": "Respot" } }],
           "hudRules": [{ "rule": { "type": "Hud" } }], "visualPottedBallRules": [{ "rule": { "type": "Visuals" } }],
           "scoreShotRules": [{ "type": "Score" }], "consumablesRules": [{ "rule": { "type": "Consumables" } }],
           "matchAwardRules": [{ "rule": { "type": "Awards" } }], "ballPottedRules": [{ "type": "Potted" }],
           "pocketRewardsRules": [{ "id": "Off", "rule": { "type": "Rewards" } }],
           "turnConditionalCommandRules": [{ "rule": { "type": "Commands" } }], "accuracyRules": [{ "rule": { "type": "Accuracy" } }],
           "failsCounterRules": [{ "rule": { "type": "Fails" } }], "difficultySegmentationRules": [{ "rule": { "type": "Segments" } }] }]
        """;

    /// <summary>What was called since the last time, in its order.</summary>
    public static string Take()
    {
        // Joined before the list is cleared, or the notes would be lost.
        string taken = string.Join(' ', calls.Value);
        calls.Value.Clear();
        return taken;
    }

    /// <summary>
    /// The compiler fills in the name of the calling member, so Note(this) within Potted.EndTurn
    /// adds "Potted.EndTurn". Call it directly from the hook: from a helper, it would note the
    /// helper's name.
    /// </summary>
    public static void Note(RuleBase rule, [CallerMemberName] string hook = null) => calls.Value.Add($"{rule.GetType().Name}.{hook}");
}

/// <summary>
/// Reports five remaining turns however many shots are taken, so the count never runs down during a
/// test. FinishMatch does nothing and isn't noted.
/// </summary>
public sealed class Turns : TotalTurnsRule
{
    public override bool HasUnlimitedTurns => false;
    public override int RemainingTurns => 5;
    public override void PrepareTurns() => RecordingRules.Note(this);
    public override void StartTurn() => RecordingRules.Note(this);
    public override void OnShotTaken() => RecordingRules.Note(this);
    public override void OnShotResolved(bool didFailShot) => RecordingRules.Note(this);
    public override void OnMatchEnd() => RecordingRules.Note(this);
    protected override void FinishMatch() { }
}

/// <summary>
/// Refuses every spawner. That question isn't noted, so only the two hooks show up.
/// </summary>
public sealed class Spawns : BallSpawnRule
{
    public override void PrepareSpawns(IReadOnlyList<Ball> balls) => RecordingRules.Note(this);
    public override void SpawnBalls() => RecordingRules.Note(this);
    protected override bool ShouldSpawnBall(BallSpawner spawner) => false;
}

/// <summary>
/// Counts every ball as a target, which is why a potted Ball1 can be expected among the potted
/// targets. IsBallTarget leaves no note, so asking it doesn't disturb the recorded order.
/// </summary>
public sealed class Targets : TargetBallsRule
{
    public override bool IsBallTarget(Ball ball) => true;
    public override void SetupTargets(IReadOnlyList<Ball> balls) => RecordingRules.Note(this);
    public override void PrepareTurn() => RecordingRules.Note(this);
}

/// <summary>
/// Its OnBallPotted is expected only for a ball that stays potted.
/// </summary>
public sealed class Sequence : BallSequenceRule
{
    public override void SetupSequence(IReadOnlyList<Ball> balls) => RecordingRules.Note(this);
    public override void OnBallPotted(Ball ball) => RecordingRules.Note(this);
    public override void OnPrepareTurn() => RecordingRules.Note(this);
}

public sealed class Pockets : PocketRuleBase
{
    public override void OnBallPotted(Ball ball) => RecordingRules.Note(this);
    public override void OnMatchPrepareNewTurn() => RecordingRules.Note(this);
}

/// <summary>Takes back all balls but the first.</summary>
public sealed class Respot : RespotRuleBase
{
    /// <summary>
    /// Decides by number: ball 1 gives 1 != 1, false, and stays potted; ball 2 gives true and is to
    /// come back. The test relies on this to see both courses of a shot.
    /// </summary>
    public override bool ShouldRespotBall(Ball ball)
    {
        RecordingRules.Note(this);
        return ball.Number != 1;
    }

    /// <summary>
    /// Only notes the call and doesn't move the ball itself.
    /// </summary>
    public override void RespotBall(Ball ball, Table table) => RecordingRules.Note(this);
}

/// <summary>
/// Overrides nothing, so it never appears among the notes, but the content still has a rule of this
/// family.
/// </summary>
public sealed class Hud : HUDRule;

public sealed class Visuals : VisualPottedBallRule
{
    public override void OnBallPocket(BallPocketCollision collision) => RecordingRules.Note(this);
}

/// <summary>
/// Notes collisions and pockets without adding points. One OnBallBallCollision is expected for each
/// pot, as the cue ball strikes a single ball.
/// </summary>
public sealed class Score : ScoreShotRule
{
    public override void OnMatchStart() => RecordingRules.Note(this);
    public override void OnPrepareTurn() => RecordingRules.Note(this);
    public override void OnBallBallCollision(BallBallCollision collision) => RecordingRules.Note(this);
    public override void OnBallPocket(BallPocketCollision collision, ShotResults results, float timeStamp) => RecordingRules.Note(this);
    public override void OnShotEnd(ShotResults results) => RecordingRules.Note(this);
}

public sealed class Consumables : ConsumablesRule
{
    public override void Setup() => RecordingRules.Note(this);
}

public sealed class Awards : MatchAwardsRule
{
    public override void PrepareTurns() => RecordingRules.Note(this);
    public override void PrepareTurn() => RecordingRules.Note(this);
    /// <summary>
    /// Not noted, unlike OnMatchWin, which gives the same two stars.
    /// </summary>
    public override int CalculateStarsWon(int score) => 2;
    public override void OnMatchLose() => RecordingRules.Note(this);

    public override int CalculateAwardForRemainingShots(int remainingTurns)
    {
        RecordingRules.Note(this);
        // No award for remaining shots, whatever their number. The match asks for this at the
        // start of each turn, not just after a win.
        return 0;
    }

    public override int OnMatchWin(int score, int previousStars)
    {
        RecordingRules.Note(this);
        return 2;
    }
}

/// <summary>
/// Hears of every pocketed ball, before Respot is asked whether it comes back.
/// </summary>
public sealed class Potted : BallPottedRule
{
    public override void OnMatchStart() => RecordingRules.Note(this);
    public override void OnBallPotted(Ball ball) => RecordingRules.Note(this);
    public override void EndTurn() => RecordingRules.Note(this);
}

public sealed class Rewards : PocketRewardsRule
{
    public override void OnMatchStart() => RecordingRules.Note(this);
    public override void OnTurnStart(int ballsLeft) => RecordingRules.Note(this);
    public override void OnBallPocketed(Ball ball, Pocket pocket) => RecordingRules.Note(this);
    public override void OnTurnEnd() => RecordingRules.Note(this);
}

/// <summary>
/// Notes at both ends of a turn's preparation: OnTurnStart comes second in it and ResetCommands
/// last.
/// </summary>
public sealed class Commands : TurnConditionalCommandRuleBase
{
    public override void OnMatchStart() => RecordingRules.Note(this);
    public override void OnTurnStart() => RecordingRules.Note(this);
    public override void OnTurnEnd() => RecordingRules.Note(this);
    public override void ResetCommands() => RecordingRules.Note(this);
}

/// <summary>
/// Its note comes after any RespotBall and just before Turns.OnShotResolved.
/// </summary>
public sealed class Accuracy : AccuracyRule
{
    public override void HandleShotResults(ShotResults results) => RecordingRules.Note(this);
}

/// <summary>
/// Has no base class of its own family: it derives from RuleBase and implements the interface, so
/// its hooks are not overrides.
/// </summary>
public sealed class Fails : RuleBase, IFailsCounterRule
{
    public void OnMatchStart() => RecordingRules.Note(this);
    public void OnPrepareTurn() => RecordingRules.Note(this);
}

/// <summary>
/// OnMatchStart comes from the interface, while OnMatchEnd overrides the one in RuleBase. A rule
/// that doesn't override OnMatchEnd leaves no note of the match's end.
/// </summary>
public sealed class Segments : RuleBase, IDifficultySegmentationRule
{
    public void OnMatchStart() => RecordingRules.Note(this);
    public override void OnMatchEnd() => RecordingRules.Note(this);
}
