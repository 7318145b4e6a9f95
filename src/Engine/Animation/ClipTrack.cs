/*
 * Resolves a track's name once, in the constructor, to an object, a component and a member, so
 * that Show only has to evaluate the curve and write the result. A name that fits nothing throws,
 * and ClipRun then drops that track and keeps the others.
 */
using Engine.Objects;

namespace Engine.Animation;

/// <summary>A curve of a clip, tied to what it moves.</summary>
internal readonly struct ClipTrack
{
    private readonly Curve curve;
    private readonly SceneObject target;
    private readonly Component component;
    private readonly AnimatedMember member;
    private readonly int part;

    /// <exception cref="FormatException">Nothing below the object has this name.</exception>
    public ClipTrack(SceneObject root, string name, Curve curve)
    {
        this.curve = curve;
        int slash = name.LastIndexOf('/');
        target = slash < 0 ? root : root.Transform.Find(name[..slash])?.SceneObject
            ?? throw new FormatException($"{root.Name} has no \"{name[..slash]}\" below it");
        string[] path = name[(slash + 1)..].Split('.');
        // Component and member stay null here, which is how Show knows such a track.
        if (path is ["Active"]) return;
        if (path.Length is not (2 or 3)) throw new FormatException($"\"{name}\" names no member such as \"CanvasGroup.Alpha\"");

        component = Find(target, path[0]) ?? throw new FormatException($"{target.Name} has no {path[0]}");
        member = AnimatedMember.Of(component.GetType(), path[1])
            ?? throw new FormatException($"{path[0]} has no number, flag, vector or colour called {path[1]}");
        // Both sets of letters share the places 0 to 3: "g" is found at 5, and 5 % 4 is 1, as for
        // "y". The length is checked because "xy" would be found as well.
        part = path.Length == 2 ? -1 : "xyzwrgba".IndexOf(path[2], StringComparison.OrdinalIgnoreCase) is >= 0 and var place && path[2].Length == 1
            ? place % 4
            : throw new FormatException($"\"{path[2]}\" in \"{name}\" is no part such as x or a");
    }

    public void Show(float time)
    {
        if (component is null)
        {
            if (target != null) target.SetActive(curve.Evaluate(time) >= 0.5f);
        }
        else if (component != null) member.Write(component, part, curve.Evaluate(time));
    }

    /// <summary>
    /// Base classes below Component match too, by exact simple name; the first fitting component is
    /// taken.
    /// </summary>
    private static Component Find(SceneObject owner, string typeName)
    {
        foreach (Component component in owner.Components)
            for (Type type = component.GetType(); type != typeof(Component); type = type.BaseType)
                if (type.Name == typeName) return component;
        return null;
    }
}
