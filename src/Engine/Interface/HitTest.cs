/*
 * Searches the active canvases from last to first and each canvas's transforms depth first, later
 * children before earlier ones and children before their parent, so the first hit wins. Both
 * public methods go through the private Find, which converts the screen point once per canvas
 * before FindAt recurses with it.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>Finds the topmost graphic at a point, in the reverse of the order of drawing.</summary>
internal static class HitTest
{
    public static Graphic Find(Vector2 screenPosition, out Camera camera)
    {
        IReadOnlyList<Canvas> canvases = Canvas.Active;
        for (int i = canvases.Count - 1; i >= 0; i--)
            if (Find(canvases[i], screenPosition, camera = canvases[i].Camera) is { } found) return found;
        // The loop leaves the camera of the last canvas tried here, so a miss has to clear it.
        camera = null;
        return null;
    }

    /// <summary>Whether, at a point, another canvas lies above that of an object.</summary>
    public static bool IsCovered(SceneObject below, Vector2 screenPosition)
    {
        Canvas own = Canvas.Above(below.Transform)?.Root;
        IReadOnlyList<Canvas> canvases = Canvas.Active;
        // The walk ends at the object's own root canvas, and separate canvases nested under that
        // root don't count as covering it.
        for (int i = canvases.Count - 1; i >= 0 && canvases[i] != own; i--)
            if (canvases[i].Root != own && Find(canvases[i], screenPosition, canvases[i].Camera) != null) return true;
        return false;
    }

    private static Graphic Find(Canvas canvas, Vector2 screenPosition, Camera camera)
    {
        if (!canvas.IsSeparate || !canvas.SceneObject.IsActiveInHierarchy) return null;
        Vector2 point = screenPosition;
        if (camera != null)
        {
            Vector3 world = camera.ScreenToWorld(screenPosition);
            point = new(world.X, world.Y);
        }
        return FindAt(canvas.Transform, point);
    }

    private static Graphic FindAt(Transform place, Vector2 point)
    {
        UIRect rect = place as UIRect;
        if (rect is { CanvasGroup.BlocksPointer: false }) return null;
        bool isInside = rect is not null && IsInside(rect, point);
        // A mask that rejects the point hides the whole subtree, but the rectangle's own graphic
        // is still tested below.
        ReadOnlySpan<Transform> children = rect is { Mask: { } mask } && !mask.LetsThrough(isInside) ? [] : place.Children;
        for (int i = children.Length - 1; i >= 0; i--)
        {
            Transform child = children[i];
            if (!child.SceneObject.IsActive) continue;
            // Find searches a separate canvas in its own turn, so descending into it here would
            // test it out of order.
            if (child is UIRect { Canvas: { } canvas } && (!canvas.IsOn || canvas.IsSeparate)) continue;
            if (FindAt(child, point) is { } found) return found;
        }
        return isInside && rect.Graphic is { IsPointerTarget: true } graphic && rect.Mask is not Mask { IsHole: true } ? graphic : null;
    }

    private static bool IsInside(UIRect rect, Vector2 point)
    {
        // A mask needs the answer even without a pointer target, because its children depend on
        // it.
        if (rect.Graphic is not { IsPointerTarget: true } && rect.Mask is null) return false;
        return rect.TryGetLocalPoint(point, null, out Vector2 local) && rect.Rect.Contains(local) && (rect.Graphic is null || rect.Graphic.IsHit(local));
    }
}
