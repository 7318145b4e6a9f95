using Game.Physics;
using Game.Variables;

namespace Game.Matches;

/// <summary>What the score rules found out about a potted ball.</summary>
public sealed class BallPotResult(BallPocketCollision collision)
{
    public BallPocketCollision Collision { get; } = collision;
    public bool IsTarget { get; set; }
    public bool IsConsecutive { get; set; }
    /// <summary>How long the streak was with this ball.</summary>
    public int ConsecutiveCounter { get; set; }
    public bool IsCombination { get; set; }
    public bool IsMultiShot { get; set; }
    public bool IsCushion { get; set; }
}

/// <summary>The potted balls of the current shot.</summary>
public sealed class BallPotResultArrayVariable : ArrayVariable<BallPotResult>
{
    public BallPotResult AddValue(BallPocketCollision collision)
    {
        BallPotResult result = new(collision);
        AddValue(result);
        return result;
    }

    /// <summary>What is known of this very contact, or nothing.</summary>
    public BallPotResult GetResult(BallPocketCollision collision) =>
        Array.Find(Values ?? [], result => ReferenceEquals(result.Collision, collision));
}
