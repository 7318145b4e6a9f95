namespace Game.Matches.Rules.Spawns;

/// <summary>Brings a ball at a certain turn.</summary>
public sealed class BallSpawnTurnRule : BallSpawnRule
{
    protected override bool ShouldSpawnBall(BallSpawner spawner) => Shared.CurrentTurn.Value >= spawner.SpawnAt;
}
