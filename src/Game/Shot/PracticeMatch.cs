/*
 * Sets up a table and a rack, then goes round in turns: PrepareTurn readies the cue, TakeShot
 * marks the shot as ongoing and hands it to the table, and HandleShotResults puts balls back and
 * prepares the next turn. Every ball counts as legal, and the collision handlers do nothing, so
 * only which balls are still in play matters after a shot.
 */
using System.Numerics;
using Game.Audio;
using Game.Cues;
using Game.Matches;
using Game.Physics;

namespace Game.Shot;

/// <summary>A match without rules: a rack to play with, for as long as one likes.</summary>
public sealed class PracticeMatch : Behaviour, ITableMatch, IShotMatch
{
    [Field] private TableProperties tableTemplate;
    [Field] private SceneObject balls;
    [Field] private Table table;
    [Field] private BallState ballStateInPlay;
    [Field] private BallState ballStateInPocket;

    private Ball cueBall;
    private List<Ball> racked;

    private static MatchVariables Match => MatchVariables.Instance;
    private static CueData CueData => Match.CurrentCueData.Value;

    public float FullShotPower => CueData.CalculatedPower;

    protected override void Begin()
    {
        AudioManager.Instance.Initialize(); // no loading screen comes before this scene
        TableProperties shape = Instantiate(tableTemplate, Transform);
        Instantiate(balls, Transform);
        // Finds the balls among this object's children, so it must come after they are
        // instantiated there.
        racked = SceneObject.GetComponentsInChildren<Ball>();
        cueBall = racked.Find(ball => ball.Type == BallType.Cue);
        foreach (Ball ball in racked) ball.Initialize(ballStateInPlay, ballStateInPocket);
        table.Initialize(this, racked, cueBall, shape);
        Match.CueBall.Value = cueBall;
        PrepareTurn();
    }

    /// <summary>
    /// The variable is shared beyond this object, and would otherwise go on holding this match's
    /// ball.
    /// </summary>
    protected override void Teardown() => Match.CueBall.Value = null;

    public void TakeShot(Vector2 direction, float spinX, float spinY, float forceMultiplier)
    {
        Match.OngoingShot.Value = true;
        // The multiplier scales the cue's full power: 0.5 strikes with half of it. Spin is scaled
        // by the cue's own value in the same way.
        table.TakeShot(forceMultiplier * FullShotPower, PlaneMath.CalculateAngle(direction), new Vector2(spinX, spinY) * CueData.CalculatedSpin);
    }

    public bool IsLegalBall(BallType type) => true;

    public void HandleBallPocketCollision(BallPocketCollision collision) { }
    public void HandleBallCollision(BallBallCollision collision) { }
    public void HandleCushionCollision(BallLineCollision collision) { }

    /// <summary>A potted cue ball comes back, and so does the rack once it is cleared.</summary>
    public void HandleShotResults()
    {
        // The cue ball is left out of the test. If it alone is potted, only it returns; once all
        // the others are down, every ball goes back to its initial position, the cue ball too.
        bool isCleared = racked.TrueForAll(ball => ball == cueBall || !ball.IsInPlay());
        foreach (Ball ball in racked)
        {
            if (isCleared || ball == cueBall && !ball.IsInPlay())
                table.RespotBall(ball, ball.InitialPosition.AsVector2(), RespotRule.FindBestFit);
        }
        PrepareTurn();
    }

    private void PrepareTurn()
    {
        Match.OngoingShot.Value = false;
        Match.CurrentCue.Value.Prepare();
        Match.CurrentCue.Value.LookAt(Vector2.Zero);
    }
}
