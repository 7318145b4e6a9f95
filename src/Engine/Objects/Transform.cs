using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Content;
using Engine.Drawing;
using Engine.Scenes;

namespace Engine.Objects;

/// <summary>Where a scene object stands, and what it stands on.</summary>
public class Transform : Component
{
    private readonly List<Transform> children = [];
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Matrix4x4 toWorld = Matrix4x4.Identity;
    private bool isStale = true;

    /// <summary>What shows this object in the world, kept at hand for the canvas that it may stand on.</summary>
    internal WorldRenderer WorldRenderer;

    public Transform Parent { get; private set; }
    public Transform Root => Parent is null ? this : Parent.Root;
    public ReadOnlySpan<Transform> Children => CollectionsMarshal.AsSpan(children);
    public int ChildCount => children.Count;

    /// <summary>Grows whenever this or anything above it moves; lets others keep what they computed.</summary>
    public int Version { get; private set; }

    public virtual Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            MarkChanged();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value;
            MarkChanged();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            MarkChanged();
        }
    }

    /// <summary>Degrees counter-clockwise about the axis that points at the player.</summary>
    public float LocalAngle
    {
        get => AngleOf(localRotation);
        set => LocalRotation = RotationBy(value);
    }

    public Vector3 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? localRotation : Quaternion.Normalize(Parent.Rotation * localRotation);
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    public float Angle
    {
        get => AngleOf(Rotation);
        set => Rotation = RotationBy(value);
    }

    /// <summary>The scale as seen from the world; exact as long as nothing above is both turned and stretched.</summary>
    public Vector3 LossyScale => Parent is null ? localScale : Parent.LossyScale * localScale;

    /// <summary>The world direction of the local x axis.</summary>
    public Vector3 Right
    {
        get => Vector3.Transform(Vector3.UnitX, Rotation);
        set => Angle = float.RadiansToDegrees(MathF.Atan2(value.Y, value.X));
    }

    public Matrix4x4 ToWorld
    {
        get
        {
            if (!isStale) return toWorld;
            toWorld = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
            toWorld.Translation = LocalPosition;
            if (Parent is not null) toWorld *= Parent.ToWorld;
            isStale = false;
            return toWorld;
        }
    }

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, ToWorld);

    /// <summary>A world point in local units. On an axis scaled to nothing the answer is 0.</summary>
    public Vector3 InverseTransformPoint(Vector3 world)
    {
        if (Matrix4x4.Invert(ToWorld, out Matrix4x4 toLocal)) return Vector3.Transform(world, toLocal);
        Vector3 offset = Vector3.Transform(world - Position, Quaternion.Inverse(Rotation)), scale = LossyScale;
        return new(Divide(offset.X, scale.X), Divide(offset.Y, scale.Y), Divide(offset.Z, scale.Z));

        static float Divide(float value, float by) => by == 0 ? 0 : value / by;
    }

    /// <summary>Hangs the object under another, or at the top of its scene.</summary>
    public void SetParent(Transform parent, bool keepWorldPlacement = true)
    {
        if (parent == null) parent = null; // a destroyed one holds nothing
        if (ReferenceEquals(parent, Parent) && SceneObject.Scene != null) return;
        for (Transform above = parent; above is not null; above = above.Parent)
            if (ReferenceEquals(above, this)) throw new ArgumentException($"{Name} cannot hang under {parent.Name}, which hangs under it.");

        (Vector3 position, Quaternion rotation, Vector3 scale) = (Position, Rotation, LossyScale);
        if (Parent is not null) Parent.Disown(this);
        else SceneObject.Scene?.Remove(SceneObject);
        Parent = parent;
        if (parent is not null)
        {
            parent.children.Add(this);
            parent.ChildrenChanged();
            EnterScene(parent.SceneObject.Scene);
        }
        else if (!SceneObject.IsTemplate) (SceneObject.Scene ?? SceneManager.ActiveScene).Add(SceneObject);

        if (keepWorldPlacement)
        {
            Vector3 above = parent is null ? Vector3.One : parent.LossyScale;
            localScale = new(Ratio(scale.X, above.X), Ratio(scale.Y, above.Y), Ratio(scale.Z, above.Z));
            Rotation = rotation;
            Position = position;
        }
        MarkChanged();
        if (!SceneObject.IsTemplate) SceneObject.Refresh();

        static float Ratio(float value, float by) => by == 0 ? value : value / by;
    }

    public Transform GetChild(int index) => children[index];

    public int SiblingIndex
    {
        get => Parent is null ? SceneObject.Scene?.IndexOf(SceneObject) ?? 0 : Parent.children.IndexOf(this);
        set
        {
            if (Parent is null)
            {
                SceneObject.Scene?.Move(SceneObject, value);
                return;
            }
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Parent.ChildrenChanged();
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;
    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>The object below this one at a path such as "Panel/Buttons/Play", or null.</summary>
    public Transform Find(string path)
    {
        Transform found = this;
        foreach (string name in path.Split('/'))
        {
            found = found.children.Find(child => child.Name == name);
            if (found is null) return null;
        }
        return found;
    }

    /// <summary>The first object below this one with a name, at any depth, or null.</summary>
    public Transform FindDeep(string name)
    {
        foreach (Transform child in children)
        {
            if (child.Name == name) return child;
            if (child.FindDeep(name) is { } found) return found;
        }
        return null;
    }

    public static Quaternion RotationBy(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));

    /// <summary>Lets this and everything below be computed anew when next asked for.</summary>
    protected internal virtual void MarkChanged()
    {
        Version++;
        isStale = true;
        foreach (Transform child in children) child.MarkChanged();
    }

    /// <summary>Called when children came, went or changed their order.</summary>
    protected internal virtual void ChildrenChanged()
    {
    }

    /// <summary>Takes over another transform's local placement.</summary>
    protected internal virtual void CopyPlacement(Transform other)
    {
        localPosition = other.localPosition;
        localRotation = other.localRotation;
        localScale = other.localScale;
        isStale = true;
    }

    /// <summary>Takes a placement key of a content file; false if this kind of transform has no such key.</summary>
    protected internal virtual bool ReadPlacement(string key, ContentNode node, ContentReader reader)
    {
        switch (key)
        {
            case "position":
                LocalPosition = reader.Read<Vector3>(node);
                return true;
            case "rotation":
                LocalAngle = reader.Read<float>(node);
                return true;
            case "scale":
                LocalScale = node.Kind == NodeKind.Number ? new Vector3((float)node.Number) : reader.Read<Vector3>(node);
                return true;
            default:
                return false;
        }
    }

    internal void Disown(Transform child)
    {
        children.Remove(child);
        ChildrenChanged();
    }

    /// <summary>Links a child that is being built, without waking anything.</summary>
    internal void Link(Transform child)
    {
        child.Parent = this;
        children.Add(child);
    }

    private static float AngleOf(Quaternion rotation)
    {
        float angle = float.RadiansToDegrees(MathF.Atan2(
            2 * (rotation.W * rotation.Z + rotation.X * rotation.Y), 1 - 2 * (rotation.Y * rotation.Y + rotation.Z * rotation.Z)));
        return angle < 0 ? angle + 360 : angle;
    }

    internal void EnterScene(Scene scene)
    {
        SceneObject.Scene = scene;
        foreach (Transform child in children) child.EnterScene(scene);
    }
}
