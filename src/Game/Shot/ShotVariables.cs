using Game.Variables;
using static Game.Variables.NamedVariables;

namespace Game.Shot;

/// <summary>
/// What the parts of a shot share with each other and with the screens around them. Each is an asset of the same name,
/// so that content can follow it as well.
/// </summary>
public sealed class ShotVariables
{
    private static readonly PerRun<ShotVariables> instance = new(static () => new ShotVariables());

    private ShotVariables() { }

    public static ShotVariables Instance => instance.Value;

    // The player's settings.
    public BoolVariable TapToAim { get; } = Find<BoolVariable>();
    /// <summary>One of <see cref="Shot.CueSensitivity"/>.</summary>
    public IntVariable CueSensitivity { get; } = Find<IntVariable>();
    /// <summary>One of <see cref="Shot.PowerBarLocation"/>.</summary>
    public IntVariable PowerBarLocation { get; } = Find<IntVariable>();
    /// <summary>One of <see cref="Shot.PowerBarOrientation"/>.</summary>
    public IntVariable PowerBarOrientation { get; } = Find<IntVariable>();

    // The aim.
    /// <summary>Where the cue points: degrees from 0 to 360, counter-clockwise from the x axis.</summary>
    public FloatVariable CurrentCueAngle { get; } = Find<FloatVariable>();
    /// <summary>Where the cue ball is struck: x to the side, y up, no longer than 1.</summary>
    public Vector2Variable CueSpin { get; } = Find<Vector2Variable>();
    public BoolVariable IsMovingCue { get; } = Find<BoolVariable>();
    public BoolVariable IsAimingAtLegalBall { get; } = Find<BoolVariable>();

    // The power bar.
    public BoolVariable IsDraggingCueFrame { get; } = Find<BoolVariable>();
    /// <summary>Whether the power bar may come and go with the turns.</summary>
    public BoolVariable CanShowCueFrame { get; } = Find<BoolVariable>();

    // The aim boost.
    /// <summary>Aim points added to the cue's own for this shot.</summary>
    public IntVariable CurrentAimBoost { get; } = Find<IntVariable>();
    public BoolVariable CanShowBoostAnimation { get; } = Find<BoolVariable>();
    /// <summary>The share of the guideline that is drawn while it grows.</summary>
    public FloatVariable GuideLengthMultiplier { get; } = Find<FloatVariable>();

    // Moving the cue ball.
    /// <summary>Whether the player holds the cue ball in hand right now.</summary>
    public BoolVariable IsMovingCueBall { get; } = Find<BoolVariable>();
    /// <summary>Whether a pocket's reward lets the cue ball be moved.</summary>
    public BoolVariable AwardPocketRewardsMoveCueBall { get; } = Find<BoolVariable>();
}
