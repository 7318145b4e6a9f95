/*
 * Paints one canvas by walking its transforms depth first, passing down the alpha multiplied from
 * canvas groups. DrawObject draws a rectangle's graphic and world renderer, then sends its
 * children through DrawChildren, inside DrawMasked if there is a mask, which leads back to
 * DrawObject. Graphics that ignore masks wait in the per-run state until the outermost mask has
 * closed. The painter's view and hidden flag are put back afterwards, so siblings and later
 * canvases don't inherit them.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Running;

namespace Engine.Interface;

/// <summary>Draws what a canvas holds: each object before what hangs below it, in the order of the hierarchy.</summary>
internal static class CanvasPainting
{
    private sealed class State
    {
        public int Masks;
        public readonly List<(Graphic Graphic, float Alpha)> Unmasked = [];
    }

    private static readonly PerRun<State> state = new(static () => new State());

    public static void Draw(Canvas canvas, Painter painter)
    {
        bool isHidden = painter.IsHidden;
        if (AlphaAbove(canvas.Transform) <= 0)
        {
            if (canvas.IsNew) return; // its frame was long enough
            painter.IsHidden = true;
        }
        // DrawObject applies the canvas's own group, so this starts from the parent: 0.5 above and
        // 0.5 here give 0.25, not 0.125.
        DrawObject(canvas.Transform, painter, AlphaAbove(canvas.Transform.Parent));
        painter.IsHidden = isHidden;
    }

    private static void DrawObject(Transform place, Painter painter, float alpha)
    {
        if (place is not UIRect rect)
        {
            if (place.WorldRenderer is not null) DrawRenderer(place.WorldRenderer, painter, alpha);
            DrawChildren(place, painter, alpha);
            return;
        }
        if (rect.CanvasGroup is { } group) alpha = group.IgnoreParentGroups ? group.Alpha : alpha * group.Alpha;
        // A hidden painter walks on at zero alpha; Draw hides it for just that case, which would
        // otherwise end here.
        if (alpha <= 0 && !painter.IsHidden) return;

        if (rect.Graphic is not null && rect.Mask is not Mask { ShowGraphic: false })
        {
            // A mask with two parts walks its children twice, so the list is checked first, or the
            // graphic would be drawn twice.
            if (rect.Graphic.Maskable || state.Value.Masks == 0) DrawGraphic(rect.Graphic, painter, alpha);
            else if (!state.Value.Unmasked.Contains((rect.Graphic, alpha))) state.Value.Unmasked.Add((rect.Graphic, alpha));
        }
        if (rect.WorldRenderer is not null) DrawRenderer(rect.WorldRenderer, painter, alpha);
        if (rect.ChildCount == 0) return;

        Matrix3x2 view = painter.View;
        if (rect.MovesByWholePixels) SnapToPixels(rect, painter);
        if (rect.Mask is null) DrawChildren(rect, painter, alpha);
        else DrawMasked(rect, painter, alpha);
        painter.View = view;
    }

    private static void SnapToPixels(UIRect rect, Painter painter)
    {
        painter.Place(rect.ToWorld);
        Vector2 place = painter.Matrix.Translation;
        // Shifts the view for all that hangs below: an origin that lands at 10.4 moves it by -0.4.
        painter.View *= Matrix3x2.CreateTranslation(Vector2.Round(place) - place);
    }

    private static void DrawMasked(UIRect rect, Painter painter, float alpha)
    {
        State now = state.Value;
        now.Masks++;
        for (int part = 0; part < rect.Mask.Parts; part++)
        {
            // Drawing the previous part's children moved the painter elsewhere, so each push needs
            // the mask's own units set again.
            painter.Place(rect.ToWorld);
            rect.Mask.Push(painter, part);
            DrawChildren(rect, painter, alpha);
            painter.PopClip();
        }
        now.Masks--;
        if (now.Masks > 0 || now.Unmasked.Count == 0) return;
        // What takes no notice of masks can only be drawn when all of them are done.
        foreach ((Graphic graphic, float itsAlpha) in now.Unmasked) DrawGraphic(graphic, painter, itsAlpha);
        now.Unmasked.Clear();
    }

    private static void DrawChildren(Transform place, Painter painter, float alpha)
    {
        foreach (Transform child in place.Children)
        {
            if (!child.SceneObject.IsActive) continue;
            if (child is UIRect { Canvas: { } canvas } && (!canvas.IsOn || canvas.IsSeparate)) continue;
            DrawObject(child, painter, alpha);
        }
    }

    private static void DrawRenderer(WorldRenderer renderer, Painter painter, float alpha)
    {
        painter.Alpha = alpha;
        renderer.DrawInPlace(painter);
    }

    private static void DrawGraphic(Graphic graphic, Painter painter, float alpha)
    {
        painter.Alpha = alpha;
        painter.Place(graphic.UIRect.ToWorld);
        try
        {
            graphic.Draw(painter);
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
        }
    }

    /// <summary>
    /// Counts the group on the place itself and stops after one that ignores its parents: 0.5 below
    /// such a 0.8 gives 0.4, whatever lies above. Null gives 1.
    /// </summary>
    private static float AlphaAbove(Transform place)
    {
        float alpha = 1;
        for (; place is not null; place = place.Parent)
        {
            if (place is not UIRect { CanvasGroup: { } group }) continue;
            alpha *= group.Alpha;
            if (group.IgnoreParentGroups) break;
        }
        return alpha;
    }
}
