using Game.Physics;

namespace Game.Matches.Rules.Spawns;

/// <summary>Brings a ball when only so many are left on the table.</summary>
public sealed class BallSpawnRemaining : BallSpawnRule
{
    private int ballsAtStart;

    public override void PrepareSpawns(IReadOnlyList<Ball> balls)
    {
        base.PrepareSpawns(balls);
        ballsAtStart = balls.Count(ball => ball.IsObjectBall && ball.IsInPlay());
    }

    protected override bool ShouldSpawnBall(BallSpawner spawner)
    {
        int spawned = Spawners.Count(other => other.HasSpawned);
        return spawner.SpawnAt >= ballsAtStart + spawned - Shared.PottedBalls.Values.Length;
    }
}
