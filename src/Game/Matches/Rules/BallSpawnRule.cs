using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Holds back the balls that come later, and brings them when their time has come.</summary>
public abstract class BallSpawnRule : RuleBase
{
    /// <summary>A match starts.</summary>
    public virtual void PrepareSpawns(IReadOnlyList<Ball> balls) { }
    /// <summary>A turn is being prepared; no other rule has looked at the table yet.</summary>
    public virtual void SpawnBalls() { }
}
