namespace Game.Matches;

/// <summary>Lets a ball come onto the table later.</summary>
public sealed class BallSpawner : Behaviour
{
    [Field] private bool spawnBall;
    [Field] private int spawnAt;
    [Field] private float spawnRadius;

    public bool SpawnBall => spawnBall;
    /// <summary>When it comes: at so many balls left, targets potted, or at this turn. The level's rule decides.</summary>
    public int SpawnAt => spawnAt;
    /// <summary>The side of the square around its place in which it may appear.</summary>
    public float SpawnRadius => spawnRadius;
    public bool HasSpawned { get; set; }
}
