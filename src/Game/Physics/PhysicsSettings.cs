using Game.Physics.Simulation;

namespace Game.Physics;

/// <summary>How balls behave on the cloth and at the cushions, and what a cue can do.</summary>
public sealed class PhysicsSettings : DataAsset
{
    private const float TwoSevenths = 0.2857143f;

    [Field] private float coefficientOfSlidingFriction = 0.2f;
    [Field] private float coefficientOfRollingFriction = 0.0111f;
    [Field] private float coefficientOfSpinningFriction = 0.025f;
    [Field] private float coefficientOfRestitution = 0.804f;
    [Field] private float cuePropertiesDefaultAccuracy = 10;
    [Field] private float cuePropertiesMaxPower = 685;
    [Field] private float cuePropertiesSpin = 0.6896552f;
    [Field] private float gravitationalForce = 980;
    [Field] private float ratioBetweenLinearAndAngularVelocity = 2.5f;

    public float CuePropertiesDefaultAccuracy => cuePropertiesDefaultAccuracy;
    /// <summary>The speed of a full shot; cues and collision sounds are measured by it.</summary>
    public float CuePropertiesMaxPower { get => cuePropertiesMaxPower; set => cuePropertiesMaxPower = value; }
    public float CuePropertiesSpin { get => cuePropertiesSpin; set => cuePropertiesSpin = value; }

    /// <summary>Side spin lost per second.</summary>
    public float DeltaSpinFactor { get; set; }
    /// <summary>Seconds until a ball rolls, per unit of speed between ball and cloth.</summary>
    public float TimeOfEquilibriumFactor { get; set; }
    /// <summary>Speed lost per second while rolling.</summary>
    public float VelocityReductionRollingFactor { get; set; }
    /// <summary>Speed change per second while sliding.</summary>
    public float VelocityReductionSlidingFactor { get; set; }

    protected override void OnAssetEnabled() => UpdateCalculatedFields();

    public void UpdateCalculatedFields()
    {
        DeltaSpinFactor = gravitationalForce * (coefficientOfSpinningFriction / ratioBetweenLinearAndAngularVelocity);
        TimeOfEquilibriumFactor = TwoSevenths / (coefficientOfSlidingFriction * gravitationalForce);
        VelocityReductionRollingFactor = gravitationalForce * coefficientOfRollingFriction;
        VelocityReductionSlidingFactor = coefficientOfSlidingFriction * gravitationalForce;
    }

    /// <summary>All numbers that the simulation needs.</summary>
    public MotionFactors GetMotionFactors(BallSettings balls) => new()
    {
        SlidingReduction = VelocityReductionSlidingFactor,
        RollingReduction = VelocityReductionRollingFactor,
        SideSpinReduction = DeltaSpinFactor,
        EquilibriumTime = TimeOfEquilibriumFactor,
        LinearToAngular = ratioBetweenLinearAndAngularVelocity,
        CushionFriction = coefficientOfSlidingFriction,
        CushionRestitution = coefficientOfRestitution,
        CushionSpin = balls.CushionSpinRatio,
        PocketPull = balls.BallTowardsPocketSpeed,
        CapturedPull = balls.BallInPocketSpeed
    };
}
