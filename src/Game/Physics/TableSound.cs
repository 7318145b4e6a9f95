namespace Game.Physics;

/// <summary>
/// TableSounds picks an audio event by these, with Pocket as its fallback.
/// </summary>
public enum TableSound { WeakShot, StrongShot, BallCollision, CushionCollision, Pocket }
