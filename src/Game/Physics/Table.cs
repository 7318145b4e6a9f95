using System.Numerics;
using Engine.Colliders;
using Game.Physics.Cushions;
using Game.Physics.Simulation;

namespace Game.Physics;

/// <summary>
/// The table of a match. It racks the balls, plays shots in steps of fixed length while frames come as they may, tells the
/// match of every contact and of the end of each shot, and finds room for balls that are put down by hand.
/// </summary>
public sealed class Table : Behaviour, ICollisionsListener
{
    public const float LogicalFrameTime = 0.005f;
    private const float CushionStrongCollisionThreshold = 0.7f;

    [Field] private BallSettings ballSettings;
    [Field] private PhysicsSettings physicsSettings;
    [Field] private BallState ballStateInPlay;
    [Field] private BallState ballStateInPocket;
    [Field] private BallState ballStatePocketed;
    [Field] private EdgeCollider cutSplineCollider;

    private readonly List<SceneObject> cutSplines = [];
    private ITableMatch match;
    private BallPlacement placement;
    private AimSearch aimSearch;
    private Vector2 lightSource;
    private float unplayedTime, ballForce, cushionForce;

    /// <summary>Raised for each sound with its loudness: 1 is that of a full shot.</summary>
    public event Action<TableSound, float> SoundMade;

    public TablePhysics TablePhysics { get; private set; }
    public TableProperties TableProperties { get; private set; }
    public ShotResults ShotResults => TablePhysics?.ShotResults;
    /// <summary>Whether a shot is being played.</summary>
    public bool Animating { get; private set; }

    /// <summary>Sets the table up for a match and racks the balls.</summary>
    public void Initialize(ITableMatch match, IEnumerable<Ball> balls, Ball cueBall, TableProperties tableProperties)
    {
        this.match = match;
        TableProperties = tableProperties;
        Animating = false;
        CushionLinesContainer cushions = tableProperties.Container;
        lightSource = cushions.Bounds.Center;

        Ball[] simulated = [.. balls.Where(ball => ball.Type != BallType.Virtual)];
        TablePhysics = new TablePhysics(
            simulated, cueBall, tableProperties, physicsSettings.GetMotionFactors(ballSettings), ballStateInPocket, ballStatePocketed, this);
        BallBody[] bodies = [.. simulated.Select(ball => ball.Body)];
        placement = new BallPlacement(bodies, tableProperties.GetPockets(), cushions);
        placement.Placed += body => ShowPlaced(FindBall(body));
        aimSearch = new AimSearch(bodies, tableProperties.GetPockets(), cushions);
        Rackup();
        PlaceCutSplines();
    }

    /// <summary>Starts a shot: power up to the cue's full power, the angle in radians from the x axis.</summary>
    public void TakeShot(float power, float angle, Vector2 spin)
    {
        TablePhysics.TakeShot(power, match.FullShotPower, angle, spin);
        Animating = true;
        float loudness = power / physicsSettings.CuePropertiesMaxPower;
        SoundMade?.Invoke(loudness > CushionStrongCollisionThreshold ? TableSound.StrongShot : TableSound.WeakShot, loudness);
    }

    /// <summary>Plays the shot to its end at once, without showing, sounding or reporting it.</summary>
    public void SkipTableAnimation()
    {
        while (TablePhysics.Process(LogicalFrameTime)) { }
    }

    public void UpdateVisuals()
    {
        foreach (Ball ball in TablePhysics.Balls)
        {
            ball.UpdateVisualBall();
            ball.UpdateShadow(lightSource);
        }
    }

    /// <summary>What the cue ball would meet first in a direction, and where both balls would go.</summary>
    public AimPrediction PredictFirstContact(Ball cueBall, Vector2 direction) => aimSearch.Find(cueBall.Body, direction);

    /// <summary>Where a ball's straight way ends: at the first cushion or pocket, if one lies on it.</summary>
    public Vector2 FindWayEnd(Vector2 start, Vector2 way, float radius) => aimSearch.FindWayEnd(start, way, radius);

    /// <summary>The ball that a prediction or a search speaks of.</summary>
    public Ball FindBall(BallBody body) => TablePhysics.FindBall(body);

    /// <summary>Puts a ball at a spot, or near it, stopped and in play.</summary>
    public void RespotBall(Ball ball, Vector2 position, RespotRule rule) => placement.Respot(ball.Body, position, rule);

    /// <summary>The legal spot closest to a position, or where the ball lies when there is none.</summary>
    public Vector2 FindClosestFit(Ball ball, Vector2 position, bool considerBorder) => placement.FindClosestFit(ball.Body, position, considerBorder);

    /// <summary>Whether the ball fits there, clear of cushions, balls and pockets.</summary>
    public bool IsLegalSpot(Ball ball, Vector2 point) => placement.IsLegalSpot(ball.Body, point);

    public bool IsBallInBounds(Vector2 point, float radius) => placement.IsBallInBounds(point, radius);
    public bool IsBallOverlappingAnyPocket(Ball ball, Vector2 position) => placement.IsOverlappingAnyPocket(ball.Body, position);

    public bool IsLineIntersectingCushions(Vector2 start, Vector2 end) => IsLineIntersectingCushions(start, end, out _);

    /// <param name="point">The first that is met on the way, or zero.</param>
    public bool IsLineIntersectingCushions(Vector2 start, Vector2 end, out Vector2 point)
    {
        List<Vector2> points = [];
        bool isMeeting = IsLineIntersectingCushionsAll(start, end, points);
        point = points.FirstOrDefault();
        return isMeeting;
    }

    /// <summary>Adds every point where a line meets a cushion, and answers whether there is one.</summary>
    public bool IsLineIntersectingCushionsAll(Vector2 start, Vector2 end, List<Vector2> points) => placement.IsLineIntersectingCushionsAll(start, end, points);

    protected override void Update()
    {
        if (!Animating) return;
        for (unplayedTime += Time.Delta; unplayedTime > LogicalFrameTime; unplayedTime -= LogicalFrameTime)
        {
            if (TablePhysics.Process(LogicalFrameTime)) continue;
            unplayedTime = 0;
            Animating = false;
            break;
        }
        UpdateVisuals();
        FlushCollisionEvents();
        if (!Animating) match.HandleShotResults();
    }

    void ICollisionsListener.OnBallPocketCollision(BallPocketCollision collision)
    {
        match.HandleBallPocketCollision(collision);
        SoundMade?.Invoke(TableSound.Pocket, 1);
    }

    void ICollisionsListener.OnBallBallCollision(BallBallCollision collision)
    {
        match.HandleBallCollision(collision);
        ballForce += collision.Force;
    }

    void ICollisionsListener.OnBallLineCollision(BallLineCollision collision)
    {
        if (collision.Ball.IsInPlay()) match.HandleCushionCollision(collision);
        cushionForce += collision.Force;
    }

    void ICollisionsListener.OnBallPointCollision(BallPointCollision collision) => cushionForce += collision.Force;

    /// <summary>Sounds the contacts since the last frame: once for all balls, once for all cushions.</summary>
    private void FlushCollisionEvents()
    {
        if (ballForce > 0) SoundMade?.Invoke(TableSound.BallCollision, ballForce / physicsSettings.CuePropertiesMaxPower);
        if (cushionForce > 0) SoundMade?.Invoke(TableSound.CushionCollision, cushionForce / physicsSettings.CuePropertiesMaxPower);
        ballForce = cushionForce = 0;
    }

    /// <summary>Sets every ball a hair off its place, so that no two breaks are the same, and apart from the others.</summary>
    private void Rackup()
    {
        float range = ballSettings.BallPositionRandomOffset / 2;
        foreach (Ball ball in TablePhysics.Balls)
        {
            if (ball == TablePhysics.CueBall) continue;
            float x = RandomNumbers.Range(-range, range), y = RandomNumbers.Range(-range, range);
            ball.SetInitialPositionOffset(new Vector3(x, y, 0));
            RespotBall(ball, ball.Position, RespotRule.FindBestFit);
        }
    }

    private void ShowPlaced(Ball ball)
    {
        ball.SetState(ballStateInPlay);
        ball.UpdateVisualBall();
        ball.UpdateShadow(lightSource);
    }

    /// <summary>Gives the cushions shapes in the scene, for those who search it with rays.</summary>
    private void PlaceCutSplines()
    {
        foreach (SceneObject old in cutSplines) Destroy(old);
        cutSplines.Clear();
        if (cutSplineCollider == null) return;
        foreach (CushionDefinition cushion in TableProperties.GetCushions())
        {
            EdgeCollider spline = Instantiate(cutSplineCollider, Transform);
            spline.Points = [.. cushion.Segments.Select(segment => segment.PointA)];
            cutSplines.Add(spline.SceneObject);
        }
    }
}
