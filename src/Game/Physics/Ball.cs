using System.Collections;
using System.Numerics;
using Engine.Animation;
using Engine.Colliders;
using Engine.Drawing;
using Game.Physics.Simulation;

namespace Game.Physics;

/// <summary>A ball in the scene: shows what the simulation knows of it, in <see cref="Body"/>.</summary>
public sealed class Ball : Behaviour
{
    private const float ShadowOffsetHorizontalFactor = 0.01f;
    private const float ShadowOffsetVerticalFactor = 0.02f;

    [Field] private float ballHighlightMinAnimationInterval = 0.5f;
    [Field] private int number;
    [Field] private BallType type;
    [Field] private Transform rotatingVisuals;
    [Field] private Transform shadow;
    [Field(Optional = true)] private BallSettings ballSettings;
    /// <summary>Shows designers a line that belongs to the ball.</summary>
    [Field(Optional = true)] private LineRenderer debugLineRenderer;

    private BallState state;
    private Quaternion initialRotation;
    private Routine fading;
    private BallHighlight highlight;

    public int Number => number;
    public BallType Type => type;
    /// <summary>Whether it is one of the balls that are there to be potted.</summary>
    public bool IsObjectBall => type is not (BallType.Cue or BallType.Virtual);
    /// <summary>What the simulation works with.</summary>
    public BallBody Body { get; } = new();
    /// <summary>Where the ball was put when the table was racked.</summary>
    public Vector3 InitialPosition { get; private set; }
    public BallState BallStateInPlay { get; private set; }
    public BallState BallStateInPocket { get; private set; }

    public Vector2 Position { get => Body.Position; set => Body.Position = value; }
    public Vector2 Velocity { get => Body.Velocity; set => Body.Velocity = value; }
    public Vector3 Spin { get => Body.Spin; set => Body.Spin = value; }
    public float Radius => Body.Radius;
    /// <summary>For whoever asks: when balls meet, all weigh the same.</summary>
    public float Mass => ballSettings == null ? 0 : PlaneMath.CalculateMass(ballSettings.MassDensity, PlaneMath.CalculateSphereVolume(Radius));
    /// <summary>The pocket that captured the ball, until it is spotted again.</summary>
    public Pocket PocketOwner { get => Body.Pocket; set => Body.Pocket = value; }
    public BallState State { get => state; set => SetState(value); }

    protected override void Initialize()
    {
        CircleCollider circle = GetComponent<CircleCollider>();
        if (circle != null) Body.Radius = circle.Radius;
        if (rotatingVisuals != null) initialRotation = rotatingVisuals.Rotation;
        highlight = new BallHighlight(this, GetComponentInChildren<Animator>(true), ballHighlightMinAnimationInterval);
        SetInitialPositionOffset(Vector3.Zero);
    }

    /// <summary>Puts the ball in play at the start of a match.</summary>
    public void Initialize(BallState inPlay, BallState inPocket)
    {
        BallStateInPlay = inPlay;
        BallStateInPocket = inPocket;
        SetState(inPlay);
        UpdateVisualBall();
        ResetBallHighlight();
    }

    public void SetInitialPositionOffset(Vector3 offset)
    {
        Transform.Position += offset;
        InitialPosition = Transform.Position;
        Position = InitialPosition.AsVector2();
    }

    public void SetState(BallState next)
    {
        if (next == null) return;
        state = next;
        Body.Phase = !next.OnTable ? BallPhase.Off : IsInPocket() ? BallPhase.InPocket : BallPhase.InPlay;
        SceneObject.SetActive(next.OnTable);
        Transform.LocalPosition = Transform.LocalPosition with { Z = next.LocalZ };
    }

    public bool IsInPlay() => state != null && state == BallStateInPlay;
    public bool IsInPocket() => state != null && state == BallStateInPocket;

    public void Stop() => Body.Stop();

    public void SpotAt(Vector2 position)
    {
        Stop();
        SetState(BallStateInPlay);
        Position = position;
        UpdateVisualBall();
    }

    /// <summary>Shows the ball where, and turned as, the simulation has it.</summary>
    public void UpdateVisualBall()
    {
        Transform.Position = new Vector3(Position, Transform.Position.Z);
        if (rotatingVisuals == null) return;
        Quaternion turn = Body.Turn = Quaternion.Normalize(Body.Turn);
        // In the simulation z points into the table, in the scene at the player.
        rotatingVisuals.Rotation = new Quaternion(-turn.X, -turn.Y, turn.Z, turn.W) * initialRotation;
    }

    public void ResetRotation()
    {
        Body.Turn = Quaternion.Identity;
        if (rotatingVisuals != null) rotatingVisuals.Rotation = initialRotation;
    }

    public void UpdateShadow(Vector2 lightSource)
    {
        if (shadow == null) return;
        bool isShown = state != null && state.OnTable;
        shadow.SceneObject.SetActive(isShown);
        if (!isShown) return;
        Vector2 away = Position - lightSource;
        shadow.LocalPosition = new Vector3(away.X * ShadowOffsetHorizontalFactor, away.Y * ShadowOffsetVerticalFactor, shadow.LocalPosition.Z);
    }

    /// <summary>Fades the ball in or out. A fade that still runs gives way.</summary>
    public void Fade(bool fadeOut, float duration)
    {
        StopRoutine(fading);
        fading = StartRoutine(RunFade(fadeOut, duration));
    }

    public void SetAlpha(float alpha) => SetAlpha(alpha, GetComponentsInChildren<WorldRenderer>(true));

    /// <summary>Starts the pulsing that marks a target, after a delay in seconds.</summary>
    public void ActivateHighlight(float delay) => highlight.Activate(delay);
    public IEnumerator ActivateHighlightRoutine(float delay) => highlight.ActivateRoutine(delay);
    /// <summary>Keeps the mark lit without pulsing.</summary>
    public void SteadyHighlight() => highlight.Steady();
    public void DeactivateHighlight() => highlight.Deactivate();
    public void ResetBallHighlight() => highlight.Reset();

    /// <summary>Shows a line through these points of the table, and no others.</summary>
    public void ShowDebugLinePoints(params ReadOnlySpan<Vector2> points)
    {
        if (debugLineRenderer == null) return;
        debugLineRenderer.SetPoints(points);
        debugLineRenderer.SceneObject.SetActive(true);
    }

    public void HideDebugLineRenderer()
    {
        if (debugLineRenderer != null) debugLineRenderer.SceneObject.SetActive(false);
    }

    private static void SetAlpha(float alpha, List<WorldRenderer> renderers)
    {
        foreach (WorldRenderer renderer in renderers) renderer.Color = renderer.Color with { A = alpha };
    }

    private IEnumerator RunFade(bool fadeOut, float duration)
    {
        List<WorldRenderer> renderers = GetComponentsInChildren<WorldRenderer>(true);
        for (float passed = 0; passed <= duration; passed += Time.Delta)
        {
            float share = duration > 0 ? passed / duration : 0;
            SetAlpha(fadeOut ? 1 - share : share, renderers);
            yield return null;
        }
        SetAlpha(fadeOut ? 0 : 1, renderers);
    }
}
