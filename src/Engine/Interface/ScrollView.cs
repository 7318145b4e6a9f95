/*
 * Scrolls content by drag, wheel and glide, each of which ends in MoveTo writing the content's
 * anchored position. OnBeginDrag stores where pointer and content stood, OnDrag places the content
 * from that pair, and OnEndDrag only drops the flag. LateUpdate either measures the speed of the
 * hand or lets Glide spend it, then reports movement by comparing the position with lastPosition.
 * Edges are judged in OffsetToEdge, which sets ContentBounds against the viewport's rectangle.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Drawing;
using Engine.Objects;
using Engine.Running;

namespace Engine.Interface;

/// <summary>What happens to content that is dragged past its edge.</summary>
public enum ScrollMovement
{
    Unrestricted,
    /// <summary>It resists, and comes back when let go.</summary>
    Elastic,
    Clamped,
}

/// <summary>Moves a content rectangle, which hangs below the viewport, under a smaller view. Others may hand their drags on to it.</summary>
public class ScrollView : InterfaceBehaviour, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IScroll
{
    private const float Resistance = 0.55f;
    /// <summary>
    /// In units per second. Multiplying a speed down does not bring it to a clean zero, so Glide
    /// ends it below this.
    /// </summary>
    private const float LeastSpeed = 1;

    [Field(Optional = true)] private UIRect content;
    [Field(Optional = true)] private UIRect viewport;
    [Field] private bool horizontal = true;
    [Field] private bool vertical = true;
    [Field] private ScrollMovement movement = ScrollMovement.Elastic;
    [Field] private float elasticity = 0.1f;
    [Field] private bool inertia = true;
    [Field] private float decelerationRate = 0.135f;
    /// <summary>How quickly, per second, the speed at which content is let go follows that of the hand.</summary>
    [Field] private float dragSpeed = 10;
    [Field] private float scrollSensitivity = 90;

    private Vector2 pressPoint, pressPosition, lastPosition, velocity;
    private bool isDragging;

    /// <summary>Raised with the normalised position whenever the content moved.</summary>
    public event Action<Vector2> Scrolled;

    /// <summary>
    /// New content at another anchored position counts as movement, because LateUpdate still
    /// compares with the old lastPosition.
    /// </summary>
    public UIRect Content { get => content; set => content = value; }
    /// <summary>The rectangle that shows the content; the scroll view's own unless set.</summary>
    public UIRect Viewport { get => viewport != null ? viewport : UIRect; set => viewport = value; }
    public bool Horizontal { get => horizontal; set => horizontal = value; }
    public bool Vertical { get => vertical; set => vertical = value; }
    public ScrollMovement Movement { get => movement; set => movement = value; }
    /// <summary>Seconds in which content comes back from beyond its edge.</summary>
    public float Elasticity { get => elasticity; set => elasticity = value; }
    public bool Inertia { get => inertia; set => inertia = value; }
    /// <summary>The share of its speed that content keeps after a second.</summary>
    public float DecelerationRate { get => decelerationRate; set => decelerationRate = value; }
    /// <summary>Units that a notch of the wheel moves.</summary>
    public float ScrollSensitivity { get => scrollSensitivity; set => scrollSensitivity = value; }

    /// <summary>In units per second.</summary>
    public Vector2 Velocity { get => velocity; set => velocity = value; }
    public bool IsDragging => isDragging;

    /// <summary>What is seen: (0, 0) the content's bottom left, (1, 1) its top right.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            Rectangle all = ContentBounds, view = Viewport.Rect;
            return new(Share(view.Left - all.Left, all.Width - view.Width), Share(view.Bottom - all.Bottom, all.Height - view.Height));

            // With nothing hidden there is nothing to divide by, so the answer is 0, or 1 if the
            // content starts before the view. Content pulled past an edge gives values below 0 or
            // above 1.
            static float Share(float passed, float hidden) => hidden > 0 ? passed / hidden : passed > 0 ? 1 : 0;
        }
        set
        {
            if (content == null) return;
            Rectangle all = ContentBounds, view = Viewport.Rect;
            Vector2 hidden = Vector2.Max(all.Size - view.Size, Vector2.Zero);
            velocity = Vector2.Zero;
            // A view 400 high over content 1000 high hides 600, so a value of 1 puts the content's
            // bottom 600 below the view's. The value is not clamped, and the horizontal and
            // vertical switches are not asked. Scrolled follows from LateUpdate.
            content.AnchoredPosition += view.Min - value * hidden - all.Min;
        }
    }

    /// <summary>
    /// Ends a glide, but elastic content beyond its edge still comes back, since Glide also acts on
    /// the offset alone.
    /// </summary>
    public virtual void StopMovement() => velocity = Vector2.Zero;

    public virtual void OnPotentialDrag(PointerEvent pointer) => velocity = Vector2.Zero;

    /// <summary>
    /// If the pointer has no point in the viewport, isDragging is not set and the OnDrag calls that
    /// follow do nothing.
    /// </summary>
    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (!IsActiveAndEnabled || content == null) return;
        if (!Viewport.TryGetLocalPoint(pointer.Position, pointer.PressCamera, out pressPoint)) return;
        pressPosition = content.AnchoredPosition;
        velocity = Vector2.Zero;
        isDragging = true;
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!isDragging || content == null) return;
        if (!Viewport.TryGetLocalPoint(pointer.Position, pointer.PressCamera, out Vector2 point)) return;
        // Reckoned from the press and not from the last event, so resistance at an edge does not
        // add up and the content returns to the hand when it turns back.
        Vector2 position = pressPosition + point - pressPoint;
        Vector2 overshoot = OffsetToEdge(position - content.AnchoredPosition);
        // This puts the content exactly at its edge; the elastic case then gives back a part of
        // the way beyond it.
        position += overshoot;
        if (movement == ScrollMovement.Elastic) position -= new Vector2(Resist(overshoot.X, Viewport.Width), Resist(overshoot.Y, Viewport.Height));
        MoveTo(position);
    }

    public virtual void OnEndDrag(PointerEvent pointer) => isDragging = false;

    public virtual void OnScroll(PointerEvent pointer)
    {
        if (content == null) return;
        Vector2 turn = pointer.Scroll;
        // One wheel is enough for a view that only moves sideways.
        if (horizontal && !vertical && turn.X == 0) turn = new(-turn.Y, 0);
        Vector2 position = content.AnchoredPosition - turn * scrollSensitivity;
        // The wheel stops at the edge even for elastic movement.
        if (movement != ScrollMovement.Unrestricted) position += OffsetToEdge(position - content.AnchoredPosition);
        velocity = Vector2.Zero;
        MoveTo(position);
    }

    protected override void LateUpdate()
    {
        if (content == null) return;
        float step = Time.RealDelta;
        if (isDragging)
        {
            // The speed is blended in, so one uneven frame does not decide the throw: at a step of
            // 0.02 and a dragSpeed of 10, a fifth of the difference is taken over. A step of zero
            // would divide by zero.
            if (inertia && step > 0) velocity = Vector2.Lerp(velocity, (content.AnchoredPosition - lastPosition) / step, Math.Min(1, step * dragSpeed));
        }
        else Glide(step);
        // Comparing positions also catches moves made by other code, and those made by a handler
        // of Scrolled are reported the next time.
        if (content.AnchoredPosition == lastPosition) return;
        lastPosition = content.AnchoredPosition;
        OnScrolled();
        Guard.CallEach(Scrolled, NormalizedPosition);
    }

    /// <summary>Called when the content moved, before <see cref="Scrolled"/>.</summary>
    protected virtual void OnScrolled()
    {
    }

    internal override void Connect()
    {
        // Without this, switching the view on would report the content's resting place as a
        // movement.
        if (content != null) lastPosition = content.AnchoredPosition;
    }

    internal override void Disconnect()
    {
        isDragging = false;
        velocity = Vector2.Zero;
    }

    /// <summary>The content's rectangle in the units of the view, at least as large as the view.</summary>
    private Rectangle ContentBounds
    {
        get
        {
            if (content == null) return Viewport.Rect;
            Span<Vector3> corners = stackalloc Vector3[4];
            content.GetLocalCorners(corners);
            // The local position is taken as a point in the viewport's units, which holds when the
            // content is its direct child. Rotation is left out.
            Vector2 scale = new(content.LocalScale.X, content.LocalScale.Y), place = new(content.LocalPosition.X, content.LocalPosition.Y);
            Rectangle bounds = Rectangle.FromEdges(
                place + new Vector2(corners[0].X, corners[0].Y) * scale, place + new Vector2(corners[2].X, corners[2].Y) * scale);
            // Smaller content is padded on the sides its pivot leaves free: 100 high in a view of
            // 300 with a pivot of 1 gets all 200 below, so it rests at the top.
            Vector2 missing = Vector2.Max(Viewport.Size - bounds.Size, Vector2.Zero);
            return new(bounds.Min - missing * content.Pivot, bounds.Size + missing);
        }
    }

    private void Glide(float step)
    {
        Vector2 offset = movement == ScrollMovement.Unrestricted ? Vector2.Zero : OffsetToEdge(Vector2.Zero);
        if (velocity == Vector2.Zero && offset == Vector2.Zero) return;
        Vector2 position = content.AnchoredPosition;
        for (int i = 0; i < 2; i++)
        {
            float speed = velocity[i];
            if (movement == ScrollMovement.Elastic && offset[i] != 0)
            {
                // The spring takes over the axis's present speed, so content thrown past its edge
                // slows down and turns without a jolt.
                position[i] = Damping.Smooth(position[i], position[i] + offset[i], ref speed, elasticity, step);
                // Close and slow enough, it is set on the edge exactly. The sum starts from the
                // content's own position, because position[i] has already been moved by the
                // spring.
                if (MathF.Abs(offset[i]) < 0.05f && MathF.Abs(speed) < LeastSpeed) (position[i], speed) = (content.AnchoredPosition[i] + offset[i], 0);
            }
            else if (inertia)
            {
                // The power makes the decay independent of the frame rate: at 0.135, a speed of
                // 1000 is 135 after one second, however many steps that took.
                speed *= MathF.Pow(decelerationRate, step);
                if (MathF.Abs(speed) < LeastSpeed) speed = 0;
                position[i] += speed * step;
            }
            else speed = 0;
            velocity[i] = speed;
        }
        if (movement == ScrollMovement.Clamped) position += OffsetToEdge(position - content.AnchoredPosition);
        MoveTo(position);
    }

    private void MoveTo(Vector2 position)
    {
        // An axis that is switched off keeps its present coordinate, whatever the caller worked
        // out for it.
        Vector2 now = content.AnchoredPosition;
        content.AnchoredPosition = new(horizontal ? position.X : now.X, vertical ? position.Y : now.Y);
    }

    /// <summary>What content that is moved by so much lacks to cover the view again.</summary>
    private Vector2 OffsetToEdge(Vector2 move)
    {
        if (movement == ScrollMovement.Unrestricted) return Vector2.Zero;
        Rectangle all = ContentBounds, view = Viewport.Rect;
        return new(
            horizontal ? Offset(all.Left + move.X, all.Right + move.X, view.Left, view.Right) : 0,
            vertical ? Offset(all.Bottom + move.Y, all.Top + move.Y, view.Bottom, view.Top) : 0);

        static float Offset(float start, float end, float viewStart, float viewEnd)
        {
            // ContentBounds is at least as large as the view, so a gap can open at one end only.
            // Tiny gaps count as none, or rounding would keep Glide at work.
            float offset = start > viewStart ? viewStart - start : end < viewEnd ? viewEnd - end : 0;
            return MathF.Abs(offset) < 0.01f ? 0 : offset;
        }
    }

    /// <summary>
    /// The result grows ever more slowly and stays below the view's length: in a view of 400, an
    /// overshoot of 100 shows as about 48. The sign of the overshoot is kept.
    /// </summary>
    private static float Resist(float overshoot, float viewLength) =>
        viewLength > 0 ? (1 - 1 / (MathF.Abs(overshoot) * Resistance / viewLength + 1)) * viewLength * MathF.Sign(overshoot) : 0;
}
