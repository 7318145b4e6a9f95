using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Holds back the balls that come later, and brings them when their time has come.</summary>
public abstract class BallSpawnRule : RuleBase
{
    /// <summary>Those of the balls that the level holds back.</summary>
    protected List<BallSpawner> Spawners { get; } = [];

    /// <summary>A match starts.</summary>
    public virtual void PrepareSpawns(IReadOnlyList<Ball> balls)
    {
        Spawners.Clear();
        foreach (Ball ball in balls)
        {
            BallSpawner spawner = ball.GetComponent<BallSpawner>();
            if (spawner == null || !spawner.SpawnBall) continue;
            spawner.HoldBack();
            Spawners.Add(spawner);
        }
    }

    /// <summary>A turn is being prepared, or was restored; no other rule has looked at the table yet.</summary>
    public virtual void SpawnBalls()
    {
        // All at once: the balls that come now don't count for each other.
        foreach (BallSpawner spawner in Spawners.FindAll(spawner => !spawner.HasSpawned && ShouldSpawnBall(spawner)))
            spawner.Spawn(Shared.CurrentTable.Value);
    }

    protected abstract bool ShouldSpawnBall(BallSpawner spawner);
}
