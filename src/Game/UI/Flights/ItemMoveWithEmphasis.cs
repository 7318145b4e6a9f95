/*
 * Flies one picture from a scattered start over a scattered middle point to the end, as a state
 * machine that Update drives. ParentAnimation must be set before Begin runs, since positions,
 * curves and speed are read from it. Enter stamps the time of each state, and Fly measures its leg
 * from that stamp. The parent counts OnArrival to learn when the whole flight is over.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Core;
using Game.UI.Motion;

namespace Game.UI.Flights;

/// <summary>One picture of a flight. What derives from it adds something to its way.</summary>
public class ItemMoveWithEmphasis : Behaviour
{
    private enum States { WaitingDelay, FirstMovement, SecondMovement, Finishing, Finished }

    /// <summary>Plays where the item arrives; only then it counts as arrived.</summary>
    [Field(Optional = true)] private Animatable endAnimation;

    private Image image;
    private States state;
    private float stateStartTime;
    /// <summary>
    /// Drawn once in Begin, so that the path does not jitter while the item flies.
    /// </summary>
    private Vector3 randomStartPosition, randomMidPosition;

    public event Action OnDeparture;
    public event Action OnArrival;

    public ItemsMoveWithEmphasisAnimation ParentAnimation { get; set; }
    /// <summary>Seconds until it leaves.</summary>
    public float Delay { get; set; }

    protected virtual void StartedFirstMove() { }
    protected virtual void StartedSecondMove() { }
    protected virtual void FinishedMove() { }

    protected override void Initialize()
    {
        image = GetComponent<Image>();
        // Stays unseen through the delay, as only Fly sets the opacity again.
        image.SetAlpha(0);
    }

    protected override void Begin()
    {
        Vector3 start = ParentAnimation.StartPosition.Position;
        Transform.Position = start;
        randomStartPosition = start + Scatter(ParentAnimation.StartPositionRandomRadius);
        randomMidPosition = start + ParentAnimation.MidPositionOffsetRelativeToStartPosition + Scatter(ParentAnimation.MidPositionRandomRadius);
        Enter(States.WaitingDelay);
    }

    protected override void Update()
    {
        switch (state)
        {
            case States.WaitingDelay when Time.Now - stateStartTime >= Delay:
                StartedFirstMove();
                Enter(States.FirstMovement);
                Guard.CallEach(OnDeparture);
                break;
            // The condition itself does the flying: Fly moves the picture on each check, and the
            // body runs only once the leg is over.
            case States.FirstMovement
                when Fly(randomStartPosition, randomMidPosition, ParentAnimation.FirstPartMovementCurve, ParentAnimation.FirstPartOpacityCurve):
                StartedSecondMove();
                Enter(States.SecondMovement);
                break;
            // The end is read anew each frame, so a target that moves is still met.
            case States.SecondMovement when Fly(
                randomMidPosition, ParentAnimation.EndPosition.Position, ParentAnimation.SecondPartMovementCurve, ParentAnimation.SecondPartOpacityCurve):
                Enter(States.Finishing);
                FinishedMove();
                break;
            case States.Finishing:
                // Finished matches no case, so Arrive runs only once, one frame after
                // FinishedMove.
                Enter(States.Finished);
                Arrive();
                break;
        }
    }

    private void Enter(States next)
    {
        state = next;
        stateStartTime = Time.Now;
    }

    /// <summary>Moves on along a leg; true at its end.</summary>
    private bool Fly(Vector3 from, Vector3 to, Curve movement, Curve opacity)
    {
        float time = (Time.Now - stateStartTime) * ParentAnimation.AnimationSpeedMultiplier;
        Transform.Position = Vector3.Lerp(from, to, Math.Clamp(movement.Evaluate(time), 0, 1));
        // Opacity runs over the share of the leg: with a movement curve ending at 0.5, time 0.25
        // reads the opacity at 0.5.
        image.SetAlpha(opacity.Evaluate(Math.Clamp(time / movement.End, 0, 1)));
        return time >= movement.End;
    }

    private void Arrive()
    {
        if (endAnimation == null)
        {
            Guard.CallEach(OnArrival);
            return;
        }
        // Subscribed before Animate, so that even an immediate completion is heard.
        endAnimation.OnAnimationComplete += () => Guard.CallEach(OnArrival);
        endAnimation.Animate();
    }

    /// <summary>A random point of an ellipse, all equally likely.</summary>
    private static Vector3 Scatter(Vector2 radius)
    {
        (float sin, float cos) = MathF.SinCos(RandomNumbers.Range(0, MathF.Tau));
        // Area grows with the square of the distance, so the root keeps points from crowding in
        // the middle: a draw of 0.25 lands at half the radius.
        return new(new Vector2(cos, sin) * MathF.Sqrt(RandomNumbers.Value) * radius, 0);
    }
}
