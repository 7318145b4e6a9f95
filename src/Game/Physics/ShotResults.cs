namespace Game.Physics;

/// <summary>The contacts of the last shot, in their order.</summary>
public sealed class ShotResults
{
    private const int BallsOfAFairBreak = 4;

    private readonly List<BallPocketCollision> pocketCollisions = new(10);
    private readonly List<BallCollision> cushionCollisions = new(10);
    private readonly List<BallBallCollision> ballCollisions = new(10);

    public IReadOnlyList<BallPocketCollision> PocketCollisions => pocketCollisions;
    public IReadOnlyList<BallCollision> CushionCollisions => cushionCollisions;

    /// <summary>The object ball of the first contact between balls, or null.</summary>
    public Ball FirstCollision
    {
        get
        {
            if (ballCollisions.Count == 0) return null;
            BallBallCollision first = ballCollisions[0];
            return first.BallA.Type == BallType.Cue ? first.BallB : first.BallA;
        }
    }

    /// <summary>The kind of that ball; that of the cue ball if no balls met.</summary>
    public BallType FindFirstBallCollided() => FirstCollision is { } ball ? ball.Type : BallType.Cue;

    /// <summary>Whether enough balls touched a cushion for a fair break.</summary>
    public bool FindValidCushionsHit() => cushionCollisions.DistinctBy(static hit => hit.Ball).Count() >= BallsOfAFairBreak;

    /// <summary>Whether a solid or a striped ball fell first; the cue ball's kind if neither did.</summary>
    public BallType FindFirstValidPocketedBall() =>
        pocketCollisions.Select(static pot => pot.Ball.Type).FirstOrDefault(static type => type is BallType.Solid or BallType.Striped, BallType.Cue);

    public void BallPocketed(BallPocketCollision collision) => pocketCollisions.Add(collision);
    public void BallCushionCollision(BallCollision collision) => cushionCollisions.Add(collision);
    public void BallBallCollision(BallBallCollision collision) => ballCollisions.Add(collision);

    public void Clear()
    {
        pocketCollisions.Clear();
        cushionCollisions.Clear();
        ballCollisions.Clear();
    }
}
