/*
 * Compares the screen's height to its width once, in Begin, and overwrites only the parts of the
 * element's layout whose change flag is set, so a later resize is not followed.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Screens;

/// <summary>Places an element differently on screens that are rather square.</summary>
public sealed class AspectRatioAdapter : InterfaceBehaviour
{
    /// <summary>The least height for a width of 1 that counts as square.</summary>
    [Field] private float minimumAspectRatio = 0.68f;
    [Field] private bool changeAnchors;
    [Field] private Vector2 anchorMin;
    [Field] private Vector2 anchorMax;
    [Field] private bool changePosition;
    [Field] private Vector2 anchoredPosition;
    [Field] private bool changeScale;
    [Field] private Vector3 localScale = Vector3.One;
    [Field] private bool changeScaler;
    [Field] private float matchWidthOrHeight;

    protected override void Begin()
    {
        // With the default of 0.68, a ratio of 0.5625 keeps the authored layout, while 0.75, or
        // exactly the minimum, goes on to the changes below.
        if (Screen.Height / Screen.Width < minimumAspectRatio) return;
        if (changeAnchors) (UIRect.AnchorMin, UIRect.AnchorMax) = (anchorMin, anchorMax);
        if (changePosition) UIRect.AnchoredPosition = anchoredPosition;
        if (changeScale) UIRect.LocalScale = localScale;
        if (changeScaler) GetComponent<CanvasScaler>().MatchWidthOrHeight = matchWidthOrHeight;
    }
}
