/*
 * Runs the ball-in-hand mode on two shared flags: IsMoveCueBallActive says that the ball may be
 * moved, IsMovingCueBall that it is held now. Turning the first on makes the surface take presses
 * and puts the hand sprites on the ball. A press then sets the second, Update carries the ball
 * while it is set, and a release clears it. The start of a shot turns the mode off, which also
 * ends a hold.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Drawing;
using Engine.Input;
using Engine.Interface;
using Game.Matches;
using Game.Physics;
using Game.Variables;
using Game.Variables.Registration;

namespace Game.Shot;

/// <summary>
/// Carries the cue ball after the finger while the player may move it. The ball stays where it may lie: between the
/// cushions, clear of pockets and other balls. A surface over it takes the presses.
/// </summary>
public sealed class MoveCueBallSystem : Behaviour, IPointerDown, IPointerUp, IDrag
{
    [Field] private Animator spritesAnimator;

    private Graphic nonDrawingGraphic;
    private Vector2 previousMovePos;

    private static MatchVariables Match => MatchVariables.Instance;
    private static ShotVariables Shot => ShotVariables.Instance;

    protected override void Initialize() => nonDrawingGraphic = GetComponent<Graphic>();

    protected override void Begin()
    {
        // Reset before the subscriptions below, so that clearing a leftover value does not run
        // OnModeChanged here.
        Match.IsMoveCueBallActive.Value = false;
        Shot.IsMovingCueBall.Value = false;
        nonDrawingGraphic.IsPointerTarget = false;
        Match.IsMoveCueBallActive.Subscribe(this, OnModeChanged);
        Match.OngoingShot.Subscribe(this, OnOngoingShotChanged);
    }

    public void OnCueBallGrab()
    {
        if (!Match.IsMoveCueBallActive.Value) return;
        // Starting from the finger's present place means that a press alone leaves the ball where
        // it lies.
        previousMovePos = PointerOnTable;
        Shot.IsMovingCueBall.Value = true;
        spritesAnimator.SetTrigger("ShowBall");
    }

    public void OnCueBallRelease()
    {
        // If the mode ended during the hold, OnModeChanged has already cleared the flag and hidden
        // the sprites, so the late release does nothing.
        if (!Match.IsMoveCueBallActive.Value || !Shot.IsMovingCueBall.Value) return;
        Shot.IsMovingCueBall.Value = false;
        spritesAnimator.SetTrigger("HideBall");
        // The surface stays behind during the drag; it must be brought over the ball again for the
        // next press to hit it.
        FollowBall();
    }

    public void OnPointerDown(PointerEvent pointer) => OnCueBallGrab();
    public void OnPointerUp(PointerEvent pointer) => OnCueBallRelease();

    /// <summary>The ball follows the pointer by itself; taking drags keeps them from the cue.</summary>
    public void OnDrag(PointerEvent pointer) { }

    protected override void Update()
    {
        if (!Shot.IsMovingCueBall.Value) return;
        Vector2 pointer = PointerOnTable;
        // The limit is squared: moves under 0.0001 units count as standing still and spare the
        // search for a spot.
        if (Vector2.DistanceSquared(pointer, previousMovePos) < 1e-8f) return;
        previousMovePos = pointer;
        // The pointer is only the wish; the respot rule settles the spot, so the ball need not end
        // up under the finger.
        Match.CurrentTable.Value.RespotBall(Match.CueBall.Value, pointer, RespotRule.FindBestFitConsiderBorder);
    }

    private static Vector2 PointerOnTable => Camera.Main.ScreenToWorld(Input.PointerPosition).AsVector2();

    private void OnModeChanged(bool isActive)
    {
        nonDrawingGraphic.IsPointerTarget = isActive;
        if (!isActive)
        {
            spritesAnimator.SetTrigger("HideAll");
            // Stops Update from carrying the ball on while the finger is still down.
            Shot.IsMovingCueBall.Value = false;
            return;
        }
        Ball cueBall = Match.CueBall.Value;
        if (cueBall != null)
        {
            spritesAnimator.Transform.SetParent(cueBall.Transform, false);
            FollowBall();
        }
        spritesAnimator.SetTrigger("ShowHand");
    }

    private void OnOngoingShotChanged(bool isOngoing)
    {
        if (isOngoing) Match.IsMoveCueBallActive.Value = false;
    }

    private void FollowBall()
    {
        // Read from the ball, not the pointer, as the two can differ. Only X and Y are taken over,
        // so the surface keeps its own depth.
        Vector3 ball = Match.CueBall.Value.Transform.Position;
        Transform.Position = ball with { Z = Transform.Position.Z };
    }
}

/// <summary>The running match's <see cref="MoveCueBallSystem"/>.</summary>
public sealed class MoveCueBallSystemVariable : Variable<MoveCueBallSystem>;

public sealed class RegisterMoveCueBallSystemVariable : RegisterComponentVariable<MoveCueBallSystem, MoveCueBallSystemVariable>;
