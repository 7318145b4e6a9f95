using System.Numerics;
using Engine.Drawing;
using Engine.Interface;

namespace Game.Shot;

/// <summary>One of the four places where the power bar can stand: upright at a side, or lying at the bottom.</summary>
public sealed record PowerBarPlace(Vector2 Anchor, Vector3 Scale, float Degrees, Vector2 AnchoredPosition)
{
    private static readonly PowerBarPlace left = new(new(0, 0.5f), Vector3.One, 0, new(28, -22));
    private static readonly PowerBarPlace right = new(new(1, 0.5f), new(-1, 1, 1), 0, new(-28, -22));
    private static readonly PowerBarPlace bottomLeft = new(new(0.3f, 0), new(1, -1, 1), 90, new(0, 22));
    private static readonly PowerBarPlace bottomRight = new(new(0.7f, 0), Vector3.One, 90, new(0, 22));

    public static PowerBarPlace For(PowerBarLocation location, PowerBarOrientation orientation) => (location, orientation) switch
    {
        (PowerBarLocation.Right, PowerBarOrientation.Vertical) => right,
        (PowerBarLocation.Right, PowerBarOrientation.Horizontal) => bottomRight,
        (PowerBarLocation.Left, PowerBarOrientation.Horizontal) => bottomLeft,
        _ => left
    };

    public void Apply(UIRect bar)
    {
        bar.AnchorMin = bar.AnchorMax = Anchor;
        bar.AnchoredPosition = AnchoredPosition;
        bar.LocalScale = Scale;
        bar.LocalAngle = Degrees;
    }

    /// <summary>Just beyond the edge of the screen that the bar stands at.</summary>
    public Vector2 GetHiddenPosition(UIRect bar)
    {
        Vector2 away = new Vector2(bar.SizeDelta.X / 2) + Screen.SafeArea.Min;
        if (Anchor.Y > 0) return new Vector2(Anchor.X > 0.5f ? away.X : -away.X, bar.AnchoredPosition.Y);
        return new Vector2(bar.AnchoredPosition.X, -away.Y);
    }
}
