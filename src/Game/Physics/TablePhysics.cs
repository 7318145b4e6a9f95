/*
 * Translates between a match's balls and the bodies that a TableSimulation moves. A shot begins
 * with TakeShot, which strikes the cue ball's body; Process then has to be called slice after
 * slice until it answers false. The simulation reports back through ISimulationListener in terms
 * of bodies, and each callback finds the ball through owners. Captures and contacts become
 * collision records, which are entered in ShotResults, where they count, before the listener hears
 * of them.
 */
using System.Numerics;
using Game.Physics.Simulation;

namespace Game.Physics;

/// <summary>Runs the simulation for the balls of a match, and tells of every contact in the match's terms.</summary>
public sealed class TablePhysics : ISimulationListener
{
    private const double TimeStampsInSecond = TimeSpan.TicksPerSecond;

    /// <summary>
    /// Filled once from the balls given, so two balls must not share a body, and looking up a body
    /// of no ball throws.
    /// </summary>
    private readonly Dictionary<BallBody, Ball> owners;
    private readonly TableSimulation simulation;
    private readonly ICollisionsListener listener;
    private readonly BallState inPocket, pocketed;

    public TablePhysics(IReadOnlyList<Ball> balls, Ball cueBall, TableProperties table, MotionFactors factors,
        BallState inPocket, BallState pocketed, ICollisionsListener listener)
    {
        Balls = balls;
        CueBall = cueBall;
        this.listener = listener;
        this.inPocket = inPocket;
        this.pocketed = pocketed;
        owners = balls.ToDictionary(ball => ball.Body);
        BallBody[] bodies = [.. balls.Select(ball => ball.Body)];
        // Comes last because it hands out this object as the listener, whose callbacks need the
        // fields set above.
        simulation = new TableSimulation(bodies, table.GetPockets(), table.Container, factors, this);
    }

    public IReadOnlyList<Ball> Balls { get; }
    public Ball CueBall { get; }
    public ShotResults ShotResults { get; } = new();

    public Ball FindBall(BallBody body) => owners[body];

    /// <summary>Sends the cue ball off. Full power is the speed of a full shot; a spin of (0, 1) is that of a rolling ball.</summary>
    public void TakeShot(float power, float fullPower, float angle, Vector2 spin)
    {
        // The same object serves every shot, so whoever keeps a reference to it sees the last
        // shot's results vanish here.
        ShotResults.Clear();
        CueStrike.Apply(CueBall.Body, power, fullPower, angle, spin);
    }

    /// <summary>Lets a slice of time pass. Answers whether anything still moves.</summary>
    public bool Process(float slice) => simulation.Process(slice);

    void ISimulationListener.OnCaptured(BallBody body)
    {
        Ball ball = owners[body];
        // The state changes first, so the results and the listener already find the ball in the
        // pocket.
        ball.SetState(inPocket);
        BallPocketCollision collision = new(PlaneMath.Length(body.Velocity), TimeStamp, ball, body.Pocket);
        ShotResults.BallPocketed(collision);
        listener.OnBallPocketCollision(collision);
    }

    void ISimulationListener.OnLeftTable(BallBody body) => owners[body].SetState(pocketed);

    void ISimulationListener.OnContact(in Contact contact)
    {
        Ball ball = owners[contact.Ball];
        float time = (float)simulation.Time;
        switch (contact.Kind)
        {
            case ContactKind.Ball:
                BallBallCollision between = new(time, contact.Force, TimeStamp, ball, owners[contact.Other]);
                ShotResults.BallBallCollision(between);
                listener.OnBallBallCollision(between);
                break;
            case ContactKind.Segment:
                BallLineCollision line = new(time, contact.Force, TimeStamp, ball, contact.PointA, contact.PointB);
                // A ball out of play adds no cushion contact to the results, though the listener
                // still hears of it.
                if (ball.IsInPlay()) ShotResults.BallCushionCollision(line);
                listener.OnBallLineCollision(line);
                break;
            case ContactKind.Point:
                BallPointCollision point = new(time, contact.Force, TimeStamp, ball, contact.PointA);
                ShotResults.BallCushionCollision(point);
                listener.OnBallPointCollision(point);
                break;
        }
    }

    /// <summary>
    /// Simulated time in ticks, cut to a whole number: 1.5 seconds give 15,000,000.
    /// </summary>
    private long TimeStamp => (long)(simulation.Time * TimeStampsInSecond);
}
