namespace Game.Physics.Simulation;

/// <summary>The numbers that shape how balls move, as the simulation uses them.</summary>
public readonly record struct MotionFactors
{
    /// <summary>Speed change per second while a ball slides on the cloth.</summary>
    public float SlidingReduction { get; init; }
    /// <summary>Speed lost per second while a ball rolls.</summary>
    public float RollingReduction { get; init; }
    /// <summary>Side spin lost per second.</summary>
    public float SideSpinReduction { get; init; }
    /// <summary>Seconds of sliding per unit of speed between ball and cloth.</summary>
    public float EquilibriumTime { get; init; }
    /// <summary>Turns a linear impulse into spin and back.</summary>
    public float LinearToAngular { get; init; }
    /// <summary>Bounds the friction of a cushion.</summary>
    public float CushionFriction { get; init; }
    /// <summary>Share of the normal speed that a cushion gives back.</summary>
    public float CushionRestitution { get; init; }
    /// <summary>Share of the normal speed that a cushion turns into spin.</summary>
    public float CushionSpin { get; init; }
    /// <summary>How strongly a pocket draws the balls inside its radius.</summary>
    public float PocketPull { get; init; }
    /// <summary>How strongly a captured ball is drawn away under the cloth.</summary>
    public float CapturedPull { get; init; }
}
