namespace Game.Matches.Rules.Spawns;

/// <summary>Nobody has to wait: balls that are held back come with the first turn.</summary>
public sealed class NoBallSpawnRule : BallSpawnRule
{
    protected override bool ShouldSpawnBall(BallSpawner spawner) => true;
}
