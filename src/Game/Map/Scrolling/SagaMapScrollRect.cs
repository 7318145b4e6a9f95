using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;

namespace Game.Map.Scrolling;

/// <summary>
/// The window onto the strip, always as wide as the camera sees. The strip follows a hand from the moment of the press.
/// Places are counted from the strip's left end.
/// </summary>
public sealed class SagaMapScrollRect : ScrollView, IPotentialDrag
{
    [Field] private float maxScrollSpeed = 7500;

    private Tween scrollTween;

    public float ViewLeft => -Content.AnchoredPosition.X;
    public float ViewWidth => UIRect.Width;
    public float ViewCenter => ViewLeft + ViewWidth / 2;
    public float ViewRight => ViewLeft + ViewWidth;

    /// <summary>Whether it is on its way to a place that code asked for.</summary>
    public bool IsScrolling => scrollTween is { IsPlaying: true };

    /// <summary>Brings a place as near to the middle as the strip's ends allow.</summary>
    public void ScrollInstantlyTo(float x)
    {
        StopMovement();
        Content.AnchoredPosition = new(PositionAround(x), 0);
    }

    /// <summary>The same over some seconds; a long way takes longer.</summary>
    public void ScrollTo(float x, float scrollTime)
    {
        StopMovement();
        float goal = PositionAround(x);
        scrollTween = Content.SlideToX(goal, Math.Max(scrollTime, Math.Abs(goal + ViewLeft) / maxScrollSpeed)).WithEase(Ease.SineInOut);
    }

    public override void StopMovement()
    {
        base.StopMovement();
        scrollTween?.Kill();
    }

    public override void OnPotentialDrag(PointerEvent pointer)
    {
        if (!IsFirstHand(pointer)) return;
        StopMovement();
        base.OnBeginDrag(pointer);
    }

    public void OnNoDrag(PointerEvent pointer) => OnEndDrag(pointer);

    public override void OnBeginDrag(PointerEvent pointer) { }

    public override void OnDrag(PointerEvent pointer)
    {
        if (IsFirstHand(pointer)) base.OnDrag(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        if (IsFirstHand(pointer)) base.OnEndDrag(pointer);
    }

    public override void OnScroll(PointerEvent pointer)
    {
        StopMovement();
        base.OnScroll(pointer);
    }

    protected override void Initialize() => FitToWindow();

    protected override void Update() => FitToWindow();

    private static bool IsFirstHand(PointerEvent pointer) => pointer.PointerId <= 0;

    /// <summary>What was in the middle stays there.</summary>
    private void FitToWindow()
    {
        float width = UIRect.Height * Screen.Width / Screen.Height, center = ViewCenter;
        if (width == ViewWidth) return;
        UIRect.Width = width;
        Content.AnchoredPosition = new(PositionAround(center), 0);
    }

    private float PositionAround(float x) => -Math.Clamp(x - ViewWidth / 2, 0, Math.Max(0, Content.Width - ViewWidth));
}
