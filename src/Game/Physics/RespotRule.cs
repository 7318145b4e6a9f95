namespace Game.Physics;

/// <summary>What happens when a ball is put where another one lies.</summary>
public enum RespotRule
{
    /// <summary>The other ball moves away.</summary>
    RespotCollidingBall,
    /// <summary>The ball slides past the other, to the right while there is room.</summary>
    MoveRight,
    MoveLeft,
    /// <summary>The ball takes the nearest free spot.</summary>
    FindBestFit,
    /// <summary>The same, and a spot behind a cushion is moved to the near side of that cushion.</summary>
    FindBestFitConsiderBorder,
    AcceptCollision
}
