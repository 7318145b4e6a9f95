/*
 * Builds tweens for the opacity, colour and place of interface parts and sprites. Each method
 * gives ValueTween the target, a reader, a writer, a goal and a duration, then makes the target
 * its owner, so that the tween ends with it. Values travel as a Vector4 whatever their size, so
 * reader, writer and goal must agree on the slots they use. The tween plays from the moment it is
 * made, without a call to Play.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Interface;

namespace Engine.Animation;

/// <summary>Ready-made tweens of what is shown. They belong to the component that they change.</summary>
public static class InterfaceTweens
{
    extension(CanvasGroup group)
    {
        public ValueTween FadeTo(float alpha, float seconds) =>
            new ValueTween<CanvasGroup>(group, static g => One(g.Alpha), static (g, value) => g.Alpha = value.X, One(alpha), seconds).OwnedBy(group);
    }

    extension(Graphic graphic)
    {
        // Each write takes the colour as it is then and changes only its alpha, so a new tint set
        // meanwhile stays.
        public ValueTween FadeTo(float alpha, float seconds) =>
            new ValueTween<Graphic>(graphic, static g => One(g.Color.A), static (g, value) => g.Color = g.Color.WithAlpha(value.X), One(alpha), seconds)
                .OwnedBy(graphic);

        // Replaces the whole colour, alpha included, and so overwrites what a FadeTo on the same
        // graphic has just written.
        public ValueTween ColorTo(Color color, float seconds) =>
            new ValueTween<Graphic>(graphic, static g => g.Color.ToVector(), static (g, value) => g.Color = value.ToColor(), color.ToVector(), seconds)
                .OwnedBy(graphic);
    }

    extension(SpriteRenderer sprite)
    {
        public ValueTween FadeTo(float alpha, float seconds) =>
            new ValueTween<SpriteRenderer>(sprite, static s => One(s.Color.A), static (s, value) => s.Color = s.Color.WithAlpha(value.X), One(alpha), seconds)
                .OwnedBy(sprite);

        public ValueTween ColorTo(Color color, float seconds) =>
            new ValueTween<SpriteRenderer>(sprite, static s => s.Color.ToVector(), static (s, value) => s.Color = value.ToColor(), color.ToVector(), seconds)
                .OwnedBy(sprite);
    }

    /// <summary>
    /// SlideToX and SlideToY each write one axis and keep the other as it stands, so they can run
    /// together; SlideTo writes both. SlideToY carries its y in the X slot, where One puts it.
    /// </summary>
    extension(UIRect rect)
    {
        /// <summary>Moves the anchored position.</summary>
        public ValueTween SlideTo(Vector2 position, float seconds) =>
            new ValueTween<UIRect>(rect, static r => new(r.AnchoredPosition, 0, 0),
                static (r, value) => r.AnchoredPosition = new(value.X, value.Y), new(position, 0, 0), seconds).OwnedBy(rect);

        /// <summary>Moves the anchored position sideways only.</summary>
        public ValueTween SlideToX(float x, float seconds) =>
            new ValueTween<UIRect>(rect, static r => One(r.AnchoredPosition.X),
                static (r, value) => r.AnchoredPosition = r.AnchoredPosition with { X = value.X }, One(x), seconds).OwnedBy(rect);

        /// <summary>Moves the anchored position up or down only.</summary>
        public ValueTween SlideToY(float y, float seconds) =>
            new ValueTween<UIRect>(rect, static r => One(r.AnchoredPosition.Y),
                static (r, value) => r.AnchoredPosition = r.AnchoredPosition with { Y = value.X }, One(y), seconds).OwnedBy(rect);
    }

    private static Vector4 One(float number) => new(number, 0, 0, 0);
}
