namespace Game.Physics;

/// <summary>The contacts of the last shot, in their order.</summary>
public sealed class ShotResults
{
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
