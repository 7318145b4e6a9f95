using System.Collections;
using System.Numerics;
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Core;
using Game.UI.Placement;

namespace Game.UI.Marks;

/// <summary>Darkens the screen but for one element, and points at it. It waits unseen until the element is there.</summary>
public sealed class UIPointer : Behaviour
{
    private const float FadeSeconds = 0.1f;

    [Field(Optional = true)] private UITag targetTag;
    [Field] private UIRect shadowMask;
    /// <summary>How far beside the target's middle it stands, in sizes of the target.</summary>
    [Field] private Vector2 shadowOffsetMultiplier;
    [Field] private UIRect pointer;
    [Field] private Vector2 pointerOffsetMultiplier;

    private CanvasGroup canvasGroup;
    private CopyRectFrame shadowBackground;
    private Routine pointing;

    /// <summary>What to point at. Once it points, another one counts from when it is next switched on.</summary>
    public UITag TargetTag { get => targetTag; set => targetTag = value; }

    protected override void Initialize()
    {
        canvasGroup = this.GetOrAddComponent<CanvasGroup>();
        shadowBackground = shadowMask.GetComponentInChildren<CopyRectFrame>();
    }

    protected override void Activate() => pointing = CoroutineSurrogate.StartCoroutine(PointToTag());
    protected override void Deactivate() => CoroutineSurrogate.StopAndClear(ref pointing);

    private IEnumerator PointToTag()
    {
        canvasGroup.Alpha = 0;
        while (targetTag == null || !UIMark.ContainsAny(targetTag)) yield return null;
        UIMark.TryGetFirstElementWithTag(targetTag, out Transform target);
        canvasGroup.FadeTo(1, FadeSeconds);
        WaitEndOfFrame settled = new(); // by then layouts have settled
        yield return settled;
        while (target != null) // it moves when the window changes its size
        {
            SetAnchoredPosition(shadowMask, target, shadowOffsetMultiplier);
            SetAnchoredPosition(pointer, target, pointerOffsetMultiplier);
            if (shadowBackground != null) shadowBackground.AdjustRect();
            yield return null;
            yield return settled;
        }
    }

    private static void SetAnchoredPosition(UIRect element, Transform target, Vector2 multiplier)
    {
        if (element == null) return;
        if (target is UIRect rect)
        {
            element.Position = rect.Position;
            element.AnchoredPosition += rect.Size * multiplier;
            return;
        }
        Vector3 place = Camera.Main.WorldToViewport(target.Position);
        element.AnchorMin = element.AnchorMax = new(place.X, place.Y);
        element.AnchoredPosition = Vector2.Zero;
    }
}
