using System.Numerics;
using Engine.Content;
using Game.Matches;
using Game.Physics;
using Game.Physics.Simulation;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Levels;

/// <summary>
/// A simple player. It sends every target to every pocket in its head, tries a few shots over the cushions when that leads
/// nowhere, and takes what potted most. Its hand shakes a little.
/// </summary>
internal sealed class ShotFinder(Random chance, float degreesOff) : ISimulationListener
{
    private const float Slice = 0.005f, DegreesToRadians = MathF.PI / 180;
    private const int MostSlices = 3000, Directions = 120;

    private static readonly float[] forces = [0.4f, 0.65f, 0.9f];

    private readonly List<BallBody> captured = [];

    /// <summary>The aim and the force of the next shot.</summary>
    public (Vector2 Direction, float Force) Find()
    {
        (Vector2 Direction, float Force, float Worth) best = (Vector2.UnitX, 0.5f, float.MinValue);
        Vector2 cueBall = Shared.CueBall.Value.Position;
        foreach (Ball target in Shared.CurrentTargetBalls.Values)
            foreach (Pocket pocket in Pockets)
            {
                if (!Counts(pocket)) continue;
                Vector2 way = Vector2.Normalize(pocket.AimPosition - target.Position), aim = target.Position - way * 2 * target.Radius - cueBall;
                if (Vector2.Dot(Vector2.Normalize(aim), way) > 0.2f) Consider(aim);
            }
        if (best.Worth < 1)
        {
            for (int i = 0; i < Directions; i++) Consider(Turn(Vector2.UnitX, i * 360f / Directions));
        }
        return (Turn(best.Direction, Shake() * degreesOff), best.Force * (1 + 0.05f * Shake()));

        void Consider(Vector2 direction)
        {
            foreach (float force in forces)
            {
                float worth = Imagine(direction, force);
                if (worth > best.Worth) best = (direction, force, worth);
            }
        }
    }

    void ISimulationListener.OnCaptured(BallBody ball) => captured.Add(ball);
    void ISimulationListener.OnLeftTable(BallBody ball) { }
    void ISimulationListener.OnContact(in Contact contact) { }

    private static TableProperties Table => Shared.CurrentTable.Value.TableProperties;
    private static IReadOnlyList<Pocket> Pockets => Table.GetPockets();

    /// <summary>Whether targets may be potted there in this turn.</summary>
    private static bool Counts(Pocket pocket)
    {
        VisualPocket only = GameplayService.Instance.TargetPocket.SelectedPocket;
        return only == null || only.PocketRepresentation.Equals(pocket);
    }

    /// <summary>How many targets a shot pots, less a little for force.</summary>
    private float Imagine(Vector2 direction, float force)
    {
        Ball[] balls = [.. Shared.CurrentBalls.Values.Where(ball => ball.IsInPlay())];
        BallBody[] bodies = [.. balls.Select(ball => new BallBody { Position = ball.Position, Radius = ball.Radius, Phase = BallPhase.InPlay })];
        int cue = Array.IndexOf(balls, Shared.CueBall.Value);
        MotionFactors factors = Library.Get<PhysicsSettings>("PhysicsSettings").GetMotionFactors(Library.Get<BallSettings>("BallSettings"));
        TableSimulation simulation = new(bodies, Pockets, Table.Container, factors, this);

        captured.Clear();
        float fullPower = Shared.CurrentCueData.Value.CalculatedPower;
        CueStrike.Apply(bodies[cue], force * fullPower, fullPower, MathF.Atan2(direction.Y, direction.X), Vector2.Zero);
        for (int slices = 0; slices < MostSlices && simulation.Process(Slice); slices++) { }
        if (captured.Contains(bodies[cue])) return -1;
        return captured.Count(body => Counts(body.Pocket) && Shared.CurrentTargetBalls.Contains(balls[Array.IndexOf(bodies, body)])) - force * 0.1f;
    }

    /// <summary>Mostly near 0, hardly ever beyond 2.</summary>
    private float Shake() => MathF.Sqrt(-2 * MathF.Log(1 - chance.NextSingle())) * MathF.Cos(2 * MathF.PI * chance.NextSingle());

    private static Vector2 Turn(Vector2 direction, float degrees) => Vector2.Transform(direction, Matrix3x2.CreateRotation(degrees * DegreesToRadians));
}
