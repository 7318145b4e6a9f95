/*
 * Turns a finger's place on the ball's face into the shared CueSpin value, and draws the mark from
 * that value alone, so frames that edit the spin and frames that only show it stay in step.
 * Presses and drags go through Follow, which writes the spin; the subscription made in Activate
 * then moves the mark. Lifting the finger, leaving the open state or a match state other than
 * Ongoing leads to Hide.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Matches;
using Game.States;

namespace Game.Shot;

/// <summary>
/// The face of the cue ball, with a red mark where the cue will strike it. One that handles input lets a finger move the
/// mark and closes when it lifts; others only show it.
/// </summary>
public sealed class CueSpinFrame : InterfaceBehaviour, IPointerDown, IDrag, IPointerUp
{
    [Field(Optional = true)] private Animator animator;
    /// <summary>Open while the face is, and so what the back key closes.</summary>
    [Field(Optional = true)] private StateIdentifier openState;
    [Field] private Transform center;
    [Field] private Transform furthestRedCirclePosition;
    [Field(Optional = true)] private Transform nearestPointerDiscardPosition;
    [Field] private Transform redCircle;
    [Field] private bool handleInput;

    private Selectable button;
    private bool isHandlingPointer;
    private int currentPointerId;

    private static MatchVariables Match => MatchVariables.Instance;
    private static ShotVariables Shot => ShotVariables.Instance;

    /// <summary>
    /// Measured at each use, so it keeps up when layout moves or scales the face. A spin of length
    /// 1 lies this far from the centre.
    /// </summary>
    private float FullSpinRadius => Vector2.Distance(center.Position.AsVector2(), furthestRedCirclePosition.Position.AsVector2());

    protected override void Initialize()
    {
        button = GetComponentInParent<Selectable>();
        Match.OngoingShot.Subscribe(this, SetButton);
        if (openState != null) openState.Subscribe(this, StateEventType.OnExit, Hide);
    }

    protected override void Activate()
    {
        Match.CurrentMatchState.Subscribe(WhileActive, OnMatchStateChanged);
        Shot.CueSpin.Follow(WhileActive, UpdateRedCirclePosition);
    }

    public void Show()
    {
        if (openState != null) openState.Enter();
        if (animator != null) animator.Play("Show");
        EventSystem.IgnoreSecondPress();
    }

    public void Hide()
    {
        // Lets go of the finger, so that the next press must again land near enough to the centre
        // to be followed.
        isHandlingPointer = false;
        if (openState != null) openState.Exit();
        if (animator != null) animator.Play("Hide");
    }

    public void UpdateRedCirclePosition(Vector2 spin) =>
        redCircle.Position = new Vector3(center.Position.AsVector2() + spin * FullSpinRadius, redCircle.Position.Z);

    public void OnPointerDown(PointerEvent pointer) => Follow(pointer);
    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    public void OnPointerUp(PointerEvent pointer)
    {
        // While one finger is followed, lifting another does nothing. With none followed, any
        // release closes the face, so a tap beyond the discard distance closes it and leaves the
        // spin as it was.
        if (!handleInput || isHandlingPointer && pointer.PointerId != currentPointerId) return;
        Hide();
        EventSystem.IgnoreSecondPress();
    }

    private void Follow(PointerEvent pointer)
    {
        if (!handleInput || isHandlingPointer && pointer.PointerId != currentPointerId) return;
        Vector2 finger = pointer.PressCamera != null ? pointer.PressCamera.ScreenToWorld(pointer.Position).AsVector2() : pointer.Position;
        Vector2 offset = finger - center.Position.AsVector2();
        float distance = offset.Length();
        if (!isHandlingPointer)
        {
            // Tested only until a finger is taken on; after that it may slide past this distance
            // and still steer the mark.
            if (distance >= Vector2.Distance(center.Position.AsVector2(), nearestPointerDiscardPosition.Position.AsVector2())) return;
            (isHandlingPointer, currentPointerId) = (true, pointer.PointerId);
        }
        // Dividing by the larger of the two keeps the length within 1. With a radius of 50, an
        // offset of (30, 0) gives 0.6 to the side, and (100, 0) gives 1, on the rim.
        Shot.CueSpin.Value = offset / MathF.Max(distance, FullSpinRadius);
    }

    private void OnMatchStateChanged(MatchState state)
    {
        if (state != MatchState.Ongoing) Hide();
    }

    private void SetButton(bool isOngoingShot)
    {
        if (button != null) button.Enabled = !isOngoingShot;
    }
}
