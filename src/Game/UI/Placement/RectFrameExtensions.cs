using System.Numerics;
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Placement;

public static class RectFrameExtensions
{
    /// <summary>Puts the right edge so far inside the right anchor.</summary>
    public static void SetRight(this UIRect rect, float right) => rect.OffsetMax = rect.OffsetMax with { X = -right };

    public static void DestroyAllChildren(this UIRect rect)
    {
        foreach (Transform child in rect.Children) EngineObject.Destroy(child.SceneObject);
    }

    /// <summary>Whether the rectangle is active and at least one of its corners is on the screen.</summary>
    /// <param name="rect">What to look for.</param>
    /// <param name="camera">The camera that shows it, or null for a canvas over the whole screen.</param>
    public static bool IsVisibleFrom(this UIRect rect, Camera camera) =>
        rect.SceneObject.IsActiveInHierarchy && rect.CountCornersVisibleFrom(camera) > 0;

    public static int CountCornersVisibleFrom(this UIRect rect, Camera camera)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        Rectangle screen = new(Vector2.Zero, Screen.Size);
        int visible = 0;
        foreach (Vector3 corner in corners)
        {
            Vector3 place = camera == null ? corner : camera.WorldToScreen(corner);
            if (screen.Contains(new(place.X, place.Y))) visible++;
        }
        return visible;
    }
}

public static class CanvasUtils
{
    /// <summary>Puts a copy of a template on a canvas, unscaled and with its position counted from its anchors.</summary>
    public static SceneObject InstantiateOnCanvas(SceneObject template, Transform parentCanvas, Vector3 position, Quaternion rotation)
    {
        SceneObject copy = EngineObject.Instantiate(template, position, rotation, parentCanvas);
        UIRect rect = (UIRect)copy.Transform;
        rect.LocalScale = Vector3.One;
        rect.AnchoredPosition = new(position.X, position.Y);
        return copy;
    }
}
