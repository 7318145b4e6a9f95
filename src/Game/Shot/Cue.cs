/*
 * Turns fingers, taps and the pull of the power bar into an aim and a shot. OnDrag queues
 * positions, Update hands them to Follow once they are due, CueAim works out an angle, and
 * SetRotation writes it to CurrentCueAngle. FollowAngle listens there and either turns the cue at
 * once or leaves it to Turn, frame by frame; both then tell the guideline. Prepare enables the cue
 * at the ball, and Hide disables it after a shot or while the ball is being moved. Angles are in
 * degrees here, but in radians inside CueAim.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Cues;
using Game.Matches;
using Game.Physics;
using Game.UI.Motion;
using Game.Variables.Commands;

namespace Game.Shot;

/// <summary>
/// The cue on the table. It lies at the cue ball with its right side towards the target, follows drags and taps, goes
/// back as far as the power bar is pulled, and shoots.
/// </summary>
public sealed class Cue : Behaviour, ICue
{
    private const float StrokeTime = 0.05f, StrokeFadeTime = 0.15f, FadeTime = 0.2f;

    [Field] private SpriteRenderer spriteRenderer;
    [Field] private SpriteRenderer spriteShadow;
    [Field] private AnimationOpacityCascader cascader;
    [Field] private Transform maximumForceCuePosition;
    [Field] private SceneObject cueBoostAnimation;
    [Field] private Guideline guideline;
    [Field] private IShotMatch match;
    [Field] private ScriptableEvent movedCueWithTapToAim;
    [Field] private float tapToAimMaxInchesMoved = 0.1f;
    [Field] private float tapToAimMaxSecondsPressed = 0.5f;
    // A finger that leaves the screen slips. What it did just before is left out.
    [Field] private float movementInputDelay = 0.1f;
    [Field] private float cueAimAnimationTime = 0.05f;

    private readonly CueAim aim = new();
    /// <summary>
    /// Each drag gets the same delay, so the queue is in order of Due and Update need only look at
    /// its head.
    /// </summary>
    private readonly Queue<PendingDrag> pendingDrags = new();
    /// <summary>
    /// Fingers in the order in which they began to drag. Only the first one steers; when it lifts,
    /// the next moves up and Follow begins afresh from where that one is.
    /// </summary>
    private readonly List<int> pointerIds = [];

    private Transform stick;
    private Vector3 restPosition, fullPullPosition;
    private Vector2 previousTouchPoint;
    private bool isFollowingPointer;
    private float swingForceMultiplier, userSensitivity = 1, pressTime;
    /// <summary>
    /// The seconds that are left of a turn; at 0 a new angle is taken at once.
    /// </summary>
    private float targetDegrees, turningTime;

    private readonly record struct PendingDrag(float Due, int Pointer, Vector2 Position, Camera Camera);

    private static MatchVariables Match => MatchVariables.Instance;
    private static ShotVariables Shot => ShotVariables.Instance;

    public CueAim Aim => aim;

    /// <summary>The angle that the cue turns to, in radians.</summary>
    public float AimAngleTarget { get => aim.Angle; set => aim.Angle = value; }

    /// <summary>The unit vector along the cue towards the target.</summary>
    private Vector2 Direction
    {
        get
        {
            (float y, float x) = MathF.SinCos(float.DegreesToRadians(Transform.LocalAngle));
            return new Vector2(x, y);
        }
    }

    protected override void Initialize()
    {
        // Pull and stroke move the stick in its parent's space, while aiming turns this object's
        // own Transform, so the two do not disturb each other.
        stick = spriteRenderer.Transform.Parent;
        restPosition = stick.LocalPosition;
        fullPullPosition = maximumForceCuePosition.LocalPosition;
        targetDegrees = Transform.LocalAngle;
        Shot.IsMovingCueBall.Subscribe(this, OnMovingCueBallChanged);
        Match.CurrentCueData.Subscribe(this, ShowPicture);
        Shot.CueSensitivity.Subscribe(this, SetSensitivity);
        Shot.CurrentCueAngle.Subscribe(this, FollowAngle);
        ShowPicture(Match.CurrentCueData.Value);
        SetSensitivity(Shot.CueSensitivity.Value);
        // Hide leaves the stick visible, because after a shot it still has to follow through and
        // fade. At the start it must therefore be switched off here.
        stick.SceneObject.SetActive(false);
        Hide();
    }

    /// <summary>Readies the cue at the cue ball for a turn.</summary>
    public void Prepare()
    {
        Ball cueBall = Match.CueBall.Value;
        if (cueBall == null) return;
        Vector3 ball = cueBall.Transform.Position;
        Transform.Position = ball with { Z = Transform.Position.Z };
        guideline.SceneObject.SetActive(true);
        guideline.OnCueMoved(Direction);
        Enabled = true;
        ShowStick();
        if (Shot.CanShowBoostAnimation.Value && cueBoostAnimation != null) cueBoostAnimation.SetActive(true);
        Shot.CueSpin.Value = Vector2.Zero;
    }

    /// <summary>Shoots. Answers false, and does nothing, while the cue is not ready or not pulled back.</summary>
    public bool Swing()
    {
        // float.Epsilon is the smallest positive float, so only a pull of zero or less is refused;
        // the slightest real pull shoots.
        if (!IsActiveAndEnabled || swingForceMultiplier < float.Epsilon) return false;
        Vector2 spin = Shot.CueSpin.Value;
        match.TakeShot(GetDirectionForce(), spin.X, spin.Y, swingForceMultiplier);
        Strike();
        // This also disables the cue, so when the power bar then resets the pull to 0, the stick
        // is not snapped to its rest in the middle of the stroke.
        Hide();
        swingForceMultiplier = 0;
        return true;
    }

    /// <summary>Points along the aim, at any length.</summary>
    public Vector2 GetDirectionForce() => (Match.CueBall.Value.Transform.Position - maximumForceCuePosition.Position).AsVector2();

    /// <summary>Pulls the cue back, from 0 to 1.</summary>
    public void SetSwingForceMultiplier(float multiplier)
    {
        swingForceMultiplier = multiplier;
        // The number is kept even while the cue is disabled; only the stick stays where it is.
        if (Enabled) stick.LocalPosition = Vector3.Lerp(restPosition, fullPullPosition, multiplier);
    }

    public void TurnTo(float degrees) => SetRotation(degrees, 0);

    public void LookAt(Vector2 point) =>
        SetRotation(float.RadiansToDegrees(PlaneMath.CalculateAngle(point - Transform.Position.AsVector2())), 0);

    /// <summary>Turns the cue within a time, or at once.</summary>
    public void SetRotation(float degrees, float animationTime)
    {
        // Must be set before the angle is written: FollowAngle reads it to choose between a timed
        // turn and a jump.
        turningTime = MathF.Max(0, animationTime);
        // Brings the angle into one positive turn: 450 becomes 90, and -90 stays -90 here and
        // becomes 270 in the next line.
        degrees %= 360;
        Shot.CurrentCueAngle.Value = degrees < 0 ? degrees + 360 : degrees;
    }

    public void Fade(bool fadeOut)
    {
        guideline.Fade(fadeOut);
        // A disabled cue is made transparent at once, without a fade.
        if (fadeOut && !Enabled) cascader.SetAlpha(0);
        else cascader.FadeTo(fadeOut ? 0 : 1, FadeTime);
    }

    public void OnMovingCueBallChanged(bool isMoving)
    {
        if (isMoving) Hide();
        SceneObject.SetActive(!isMoving);
        // The object has to be active again before the cue is readied, and outside an ongoing
        // match it stays hidden.
        if (!isMoving && Match.CurrentMatchState.Value == MatchState.Ongoing) Prepare();
    }

    /// <summary>A press on the table that may become a tap.</summary>
    public void OnPointerDown(PointerEvent pointer)
    {
        if (IsActiveAndEnabled && Shot.TapToAim.Value) pressTime = Time.RealNow;
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        // The drags of the last movementInputDelay seconds are still waiting at this point, and
        // are dropped.
        ClearDelayedInputActions();
        if (pointer.IsCancelled || pointer.IsDragging || !Shot.TapToAim.Value || Time.RealNow > pressTime + tapToAimMaxSecondsPressed) return;
        // The limit is in inches so that it means the same on every screen: 0.1 inch is 16 pixels
        // at 160 dpi and 40 at 400 dpi.
        if (Vector2.Distance(pointer.Position, pointer.PressPosition) > tapToAimMaxInchesMoved * Screen.Dpi) return;
        LookAt(ToTable(pointer.Position, pointer.PressCamera));
        if (movedCueWithTapToAim != null) movedCueWithTapToAim.Trigger();
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (!IsActiveAndEnabled || Match.CueBall.Value == null) return;
        if (!pointerIds.Contains(pointer.PointerId)) pointerIds.Add(pointer.PointerId);
        // A second finger is only noted; it must not reset the aim of the one that steers.
        if (pointerIds.Count != 1) return;
        Shot.IsMovingCue.Value = true;
        aim.Reset();
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsActiveAndEnabled)
            pendingDrags.Enqueue(new PendingDrag(Time.RealNow + movementInputDelay, pointer.PointerId, pointer.Position, pointer.PressCamera));
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        // Runs before the finger is removed, as the test needs to know whether it was the steering
        // one. Clearing isFollowingPointer gives the next finger its own starting point.
        if (pointerIds.Count > 0 && pointerIds[0] == pointer.PointerId)
        {
            aim.Reset();
            isFollowingPointer = false;
            Shot.IsMovingCue.Value = false;
        }
        pointerIds.Remove(pointer.PointerId);
    }

    public void ClearDelayedInputActions() => pendingDrags.Clear();

    protected override void Update()
    {
        while (pendingDrags.TryPeek(out PendingDrag drag) && drag.Due <= Time.RealNow)
        {
            pendingDrags.Dequeue();
            Follow(drag);
        }
        if (turningTime > 0) Turn();
        // While the boost animation may show, the guideline changes its length even though the cue
        // rests, so it has to be told in each frame.
        if (Shot.CanShowBoostAnimation.Value) guideline.OnCueMoved(Direction);
    }

    private void Follow(in PendingDrag drag)
    {
        Ball cueBall = Match.CueBall.Value;
        if (cueBall == null) return;
        if (pointerIds.Count > 0 && pointerIds[0] == drag.Pointer)
        {
            Vector2 ball = cueBall.Position, to = ToTable(drag.Position, drag.Camera);
            // The first position only sets the start. Follow then sees a finger that has not moved
            // and turns by 0, so the cue does not jump when it is touched.
            if (!isFollowingPointer)
            {
                isFollowingPointer = true;
                previousTouchPoint = to;
                aim.Begin(ball, to);
            }
            aim.Follow(ball, previousTouchPoint, to, Vector2.Distance(ball, guideline.HitPosition), guideline.IsPointingToLegalBall, userSensitivity);
            previousTouchPoint = to;
        }
        SetRotation(float.RadiansToDegrees(aim.Angle), cueAimAnimationTime);
    }

    private void Turn()
    {
        if (Time.Delta < turningTime)
        {
            // The remainder gives the shorter way round, between -180 and 180: from 350 to 10 the
            // difference is -340, which becomes 20.
            float way = MathF.IEEERemainder(targetDegrees - Transform.LocalAngle, 360);
            // Taking the frame's share of the time left keeps the speed even. With 20 degrees and
            // 0.05 s to go, a frame of 0.01 s turns a fifth, 4 degrees; the next turns a quarter
            // of the remaining 16, again 4.
            Transform.LocalAngle += way * Time.Delta / turningTime;
            turningTime -= Time.Delta;
        }
        else
        {
            // The last frame lands exactly on the target, so no rounding is left over and nothing
            // overshoots.
            Transform.LocalAngle = targetDegrees;
            turningTime = 0;
        }
        guideline.OnCueMoved(Direction);
    }

    private void FollowAngle(float degrees)
    {
        targetDegrees = degrees;
        // While time is left, Turn brings the cue there. Otherwise it jumps, and the aim takes
        // over the angle so that the next drag goes on from it.
        if (turningTime > 0) return;
        Transform.LocalAngle = degrees;
        guideline.OnCueMoved(Direction);
        aim.Angle = float.DegreesToRadians(degrees);
    }

    /// <summary>
    /// An unknown setting keeps the factor that was there before.
    /// </summary>
    private void SetSensitivity(int setting) => userSensitivity = (CueSensitivity)setting switch
    {
        CueSensitivity.Slow => 0.5f,
        CueSensitivity.Normal => 1,
        CueSensitivity.Fast => 2,
        _ => userSensitivity
    };

    private void ShowPicture(CueData cue) => cue.LoadSpriteAsync(sprite =>
    {
        // Loading takes time, and a picture that arrives after another cue was chosen would
        // replace the right one.
        if (this != null && cue == Match.CurrentCueData.Value) spriteRenderer.Sprite = spriteShadow.Sprite = sprite;
    });

    private void ShowStick()
    {
        // The stroke of the last shot may still be running and would push the stick away from its
        // rest.
        Tween.KillAll(stick);
        stick.LocalPosition = restPosition;
        cascader.SetAlpha(1);
        stick.SceneObject.SetActive(true);
    }

    private void Hide()
    {
        // The guideline must still hear that it has stopped growing.
        if (cueBoostAnimation != null) cueBoostAnimation.SetActive(false);
        guideline.SceneObject.SetActive(false);
        Enabled = false;
    }

    /// <summary>The shot is away already: the cue only follows through.</summary>
    private void Strike()
    {
        // Starts from wherever the pull left the stick and ends 4 units beyond its rest, along the
        // cue.
        stick.LocalMoveTo(restPosition + new Vector3(4, 0, 0), StrokeTime).WithEase(Ease.QuadOut);
        cascader.FadeTo(0, StrokeFadeTime).OnComplete(() => stick.SceneObject.SetActive(false));
    }

    /// <summary>
    /// Without a camera from the press, the main one is used.
    /// </summary>
    private static Vector2 ToTable(Vector2 screen, Camera camera) => (camera != null ? camera : Camera.Main).ScreenToWorld(screen).AsVector2();
}
