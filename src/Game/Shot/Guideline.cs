using System.Numerics;
using Engine.Drawing;
using Game.Cues;
using Game.Matches;
using Game.Physics;
using Game.Physics.Simulation;
using Game.UI.Motion;

namespace Game.Shot;

/// <summary>
/// Shows where the cue ball would go: a line up to its first contact, a ring where it would then be, and the ways that it
/// and the ball it meets would take. The better the cue's accuracy, the longer those are, up to a cushion or pocket.
/// </summary>
public sealed class Guideline : Behaviour
{
    private const float LongestModifiedDistance = 250;
    private const float FadeTime = 0.2f;

    [Field] private AimLine directionLine;
    [Field] private AimLine cueBallDirectionLine;
    [Field] private AimLine hitBallDirectionLine;
    // What an aim boost adds.
    [Field] private AimLine cueBallDirectionLineExtension;
    [Field] private AimLine hitBallDirectionLineExtension;
    [Field] private SpriteRenderer cueBallImpactObject;
    [Field] private SpriteRenderer illegalCueBallImpactObject;
    [Field] private AnimationOpacityCascader cascader;
    [Field] private IShotMatch match;
    [Field] private float baseBallCollisionGuidelineMultiplier = 1.3f;

    private Color initialLineColor, initialHitColor;
    private Vector2 lastDirection = Vector2.UnitX;

    private static MatchVariables Match => MatchVariables.Instance;
    private static ShotVariables Shot => ShotVariables.Instance;

    /// <summary>Where the cue ball's centre is at its first contact, or as far towards it as the line is drawn.</summary>
    public Vector2 HitPosition { get; private set; }
    public bool IsPointingToLegalBall { get; private set; }

    protected override void Initialize()
    {
        (initialLineColor, initialHitColor) = (directionLine.Color, hitBallDirectionLine.Color);
        Shot.CurrentAimBoost.Subscribe(this, ShowBoost);
        Match.CurrentCueData.Subscribe(this, Redraw);
    }

    protected override void Activate()
    {
        if (!Shot.CanShowBoostAnimation.Value) return;
        cascader.Alpha = 0;
        cueBallImpactObject.SceneObject.SetActive(false);
        Shot.GuideLengthMultiplier.OnValueChanged += Grow;
    }

    protected override void Deactivate() => Shot.GuideLengthMultiplier.OnValueChanged -= Grow;

    /// <summary>Foresees the shot anew.</summary>
    public void OnCueMoved(Vector2 direction)
    {
        lastDirection = direction;
        Ball cueBall = Match.CueBall.Value;
        Table table = Match.CurrentTable.Value;
        AimPrediction contact = cueBall == null || table == null || table.TablePhysics == null ? default : table.PredictFirstContact(cueBall, direction);
        if (contact.Kind == ContactKind.None)
        {
            Hide();
            return;
        }

        HitPosition = Vector2.Lerp(cueBall.Position, contact.Position, Shot.GuideLengthMultiplier.Value);
        directionLine.Enabled = true;
        directionLine.Place(cueBall.Position, HitPosition, cueBall.Radius, cueBall.Radius);

        bool isPointingToBall = contact.Kind == ContactKind.Ball;
        IsPointingToLegalBall = isPointingToBall && match.IsLegalBall(table.FindBall(contact.Target).Type);
        if (isPointingToBall) PlaceDepartures(in contact, cueBall.Radius);
        ShowDepartures(IsPointingToLegalBall);
        UpdateImpactObject(isPointingToBall);
    }

    public void Hide()
    {
        directionLine.Enabled = false;
        ShowDepartures(false);
        cueBallImpactObject.SceneObject.SetActive(false);
        illegalCueBallImpactObject.SceneObject.SetActive(false);
    }

    public void Fade(bool fadeOut)
    {
        if (SceneObject.IsActiveInHierarchy) cascader.FadeTo(fadeOut ? 0 : 1, FadeTime);
        else cascader.SetAlpha(fadeOut ? 0 : 1);
    }

    /// <summary>How far a ball's way is shown after the contact.</summary>
    /// <param name="velocity">Its speed then, in shares of the cue ball's before.</param>
    /// <param name="distanceModifier">1 for a contact close by, 0 for a far one.</param>
    /// <param name="power">How much more a full hit counts than a thin one.</param>
    /// <param name="accuracy">The cue's.</param>
    public static Vector2 CalculateLength(Vector2 velocity, float distanceModifier, float power, float accuracy)
    {
        float speed = velocity.Length();
        if (speed < 1e-6f) return Vector2.Zero;
        return velocity / speed * MathF.Max(accuracy + (10 + 10 * distanceModifier) * MathF.Pow(speed, power) - 10, 0.01f);
    }

    private void PlaceDepartures(in AimPrediction contact, float radius)
    {
        CueData cue = Match.CurrentCueData.Value;
        float near = MathF.Max(LongestModifiedDistance - contact.Distance, 0) / LongestModifiedDistance;
        float accuracy = cue.CalculatedAccuracyWithoutAimBoost, boosted = cue.CalculatedAccuracy;
        Vector2 cueLength = CalculateLength(contact.CueBallDeparture, near, 1, accuracy),
            hitLength = CalculateLength(contact.TargetDeparture, near, 3, accuracy);
        Vector2 cueExtension = CalculateLength(contact.CueBallDeparture, near, 1, boosted) - cueLength,
            hitExtension = CalculateLength(contact.TargetDeparture, near, 3, boosted) - hitLength;
        PlaceDeparture(cueBallDirectionLine, cueBallDirectionLineExtension, contact.Position, cueLength, cueExtension, radius, radius);
        // Drawn over the ball from its middle, so that even the thinnest cut tells where it will go.
        PlaceDeparture(hitBallDirectionLine, hitBallDirectionLineExtension,
            contact.Target.Position, hitLength * baseBallCollisionGuidelineMultiplier, hitExtension, contact.Target.Radius);
    }

    /// <summary>Places a ball's line and what a boost adds to it, as far as the table lets the ball go.</summary>
    private static void PlaceDeparture(AimLine line, AimLine extension, Vector2 start, Vector2 length, Vector2 extra, float radius, float leftOut = 0)
    {
        Vector2 end = Match.CurrentTable.Value.FindWayEnd(start, length + extra, radius);
        Vector2 lineEnd = Vector2.DistanceSquared(start, end) < length.LengthSquared() ? end : start + length;
        line.Place(start, lineEnd, leftOut);
        extension.Place(lineEnd, end);
    }

    private void ShowDepartures(bool isShown)
    {
        bool isBoosted = isShown && Shot.CurrentAimBoost.Value > 0;
        cueBallDirectionLine.Enabled = hitBallDirectionLine.Enabled = isShown;
        cueBallDirectionLineExtension.Enabled = hitBallDirectionLineExtension.Enabled = isBoosted;
    }

    private void UpdateImpactObject(bool isPointingToBall)
    {
        bool isIllegal = isPointingToBall && !IsPointingToLegalBall;
        Transform marker = (isIllegal ? illegalCueBallImpactObject : cueBallImpactObject).Transform;
        marker.Position = new Vector3(HitPosition, marker.Position.Z);
        cueBallImpactObject.SceneObject.SetActive(!isIllegal);
        illegalCueBallImpactObject.SceneObject.SetActive(isIllegal);
        Shot.IsAimingAtLegalBall.Value = IsPointingToLegalBall;
    }

    private void ShowBoost(int boost)
    {
        Color boosted = cueBallDirectionLineExtension.Color;
        Paint(directionLine, boost > 0 ? boosted : initialLineColor);
        Paint(cueBallDirectionLine, boost > 0 ? boosted : initialLineColor);
        Paint(cueBallImpactObject, boost > 0 ? boosted : Color.White);
        Paint(hitBallDirectionLine, boost > 0 ? boosted : initialHitColor);
        OnCueMoved(lastDirection);

        static void Paint(WorldRenderer part, Color color) => part.Color = color with { A = part.Color.A };
    }

    /// <summary>Lets the line come into sight while it grows.</summary>
    private void Grow(float share)
    {
        cascader.Alpha = share;
        cueBallImpactObject.SceneObject.SetActive(true);
        if (share >= 0.9999f) Shot.GuideLengthMultiplier.OnValueChanged -= Grow;
    }

    private void Redraw(CueData cue) => OnCueMoved(lastDirection);
}
