/*
 * Shorthand for finding or adding components, changing a single coordinate of a transform, and
 * naming an object by its place in the hierarchy.
 */
namespace Game.Core;

public static class SceneObjectExtensions
{
    /// <summary>The object's component of this type, added if missing.</summary>
    public static T GetOrAddComponent<T>(this SceneObject sceneObject) where T : Component
    {
        T component = sceneObject.GetComponent<T>();
        return component != null ? component : sceneObject.AddComponent<T>();
    }

    public static T GetOrAddComponent<T>(this Component component) where T : Component => component.SceneObject.GetOrAddComponent<T>();
}

public static class TransformExtensions
{
    /// <summary>
    /// Writes the whole vector back with one part replaced. This one works in world space, the
    /// others relative to the parent.
    /// </summary>
    public static void SetX(this Transform transform, float x) => transform.Position = transform.Position with { X = x };
    public static void SetLocalZ(this Transform transform, float z) => transform.LocalPosition = transform.LocalPosition with { Z = z };
    public static void SetLocalScaleX(this Transform transform, float x) => transform.LocalScale = transform.LocalScale with { X = x };
    public static void SetLocalScaleY(this Transform transform, float y) => transform.LocalScale = transform.LocalScale with { Y = y };

    /// <summary>The names from below <paramref name="upToParent"/>, or from the root, down to this object.</summary>
    public static string GetPath(this Transform transform, Transform upToParent = null, string separator = "/")
    {
        // Climbs by recursion until the parent equals upToParent, which must be null, this object
        // or one of its ancestors. For C under B under A, the result is "A/B/C", or "B/C" up to A.
        if (transform == upToParent) return "";
        if (transform.Parent == upToParent) return transform.Name;
        return transform.Parent.GetPath(upToParent, separator) + separator + transform.Name;
    }
}
