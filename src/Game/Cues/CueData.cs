using Engine.Drawing;
using Game.Physics;
using Game.Variables;

namespace Game.Cues;

/// <summary>A cue: three statistics from 0 to 100, and what they make of a shot.</summary>
public sealed class CueData : DataAsset, IComparable<CueData>
{
    public const float MaxCueStatValue = 100;

    // An average cue has 30 points, and each ten more or less than that change its power by these shares.
    private const float AveragePoints = 3, PowerPerTenAbove = 0.03f, PowerPerTenBelow = 0.08f, SpinPerTen = 0.04f, AccuracyPerTen = 0.14f;

    [Field] private int force = 30;
    [Field] private int aim = 30;
    [Field] private int spin = 30;
    [Field(Optional = true)] private Sprite sprite;
    [Field] private PhysicsSettings physicsSettings;

    /// <summary>Aim points that are added for a while.</summary>
    [Field] public IntVariable CurrentAimBoost { get; set; }

    public int Force => force;
    public int Aim => aim;
    public int Spin => spin;
    public int AggregatedValue => force + aim + spin;
    public Sprite Sprite => sprite;

    /// <summary>The speed of a full shot.</summary>
    public float CalculatedPower
    {
        get
        {
            float points = force * 0.1f - AveragePoints;
            return ((points < 0 ? PowerPerTenBelow : PowerPerTenAbove) * points + 1) * physicsSettings.CuePropertiesMaxPower;
        }
    }

    /// <summary>What the spin chosen by the player is multiplied by.</summary>
    public float CalculatedSpin => (SpinPerTen * (PointsAbove(30, spin) - AveragePoints) + 1) * physicsSettings.CuePropertiesSpin;

    /// <summary>How far the guideline reaches after a contact.</summary>
    public float CalculatedAccuracy => CalculateAccuracy(aim + (CurrentAimBoost == null ? 0 : CurrentAimBoost.Value));
    public float CalculatedAccuracyWithoutAimBoost => CalculateAccuracy(aim);

    /// <summary>The weakest cue comes first.</summary>
    public int CompareTo(CueData other) => AggregatedValue.CompareTo(other.AggregatedValue);

    private float CalculateAccuracy(float points) =>
        (AccuracyPerTen * (PointsAbove(40, points) - AveragePoints) + 1) * physicsSettings.CuePropertiesDefaultAccuracy;

    /// <summary>Brings points from 0 to 100 into the range from a least value to 100, and counts them in tens.</summary>
    private static float PointsAbove(float least, float points) => ((100 - least) * points / 100 + least) * 0.1f;
}

/// <summary>The cue that the player uses.</summary>
public sealed class CueDataVariable : Variable<CueData>;
