namespace Game.Matches.Rules.Spawns;

/// <summary>Brings a ball when so many targets were potted.</summary>
public sealed class BallSpawnSpawnAfterTarget : BallSpawnRule
{
    protected override bool ShouldSpawnBall(BallSpawner spawner) => Shared.PottedTargetBalls.Values.Length >= spawner.SpawnAt;
}
