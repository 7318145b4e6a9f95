using Game.Physics;

namespace Game.Shot;

/// <summary>A match without rules: a rack to play with, for as long as one likes.</summary>
public sealed class PracticeMatch : Behaviour, ITableMatch
{
    [Field] private TableProperties tableTemplate;
    [Field] private SceneObject balls;
    [Field] private Table table;
    [Field] private BallState ballStateInPlay;
    [Field] private BallState ballStateInPocket;

    private List<Ball> racked;

    public float FullShotPower => 685;

    protected override void Begin()
    {
        TableProperties shape = Instantiate(tableTemplate, Transform);
        Instantiate(balls, Transform);
        racked = SceneObject.GetComponentsInChildren<Ball>();
        foreach (Ball ball in racked) ball.Initialize(ballStateInPlay, ballStateInPocket);
        table.Initialize(this, racked, racked[0], shape);
    }

    public void HandleBallPocketCollision(BallPocketCollision collision) { }
    public void HandleBallCollision(BallBallCollision collision) { }
    public void HandleCushionCollision(BallLineCollision collision) { }

    public void HandleShotResults()
    {
    }
}
