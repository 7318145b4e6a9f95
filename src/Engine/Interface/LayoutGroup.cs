using System.Numerics;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>Where children stand in the room that a group has left over.</summary>
public enum ChildAlignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

/// <summary>Arranges the rectangles directly below its own. Disabled, it leaves them as they stand.</summary>
public abstract class LayoutGroup : LayoutBehaviour
{
    [Field] private Vector4 padding;
    [Field] private ChildAlignment childAlignment;

    private readonly List<UIRect> items = [];
    private readonly (int Stamp, Extent Extent)[] measured = [(-1, default), (-1, default)];

    /// <summary>Room kept free at the edges: left, bottom, right, top.</summary>
    public Vector4 Padding { get => padding; set => Change(ref padding, value); }
    public ChildAlignment ChildAlignment { get => childAlignment; set => Change(ref childAlignment, value); }

    /// <summary>The children that take part, as of the last layout.</summary>
    protected IReadOnlyList<UIRect> Items => items;

    /// <summary>The room that all children together ask for.</summary>
    protected abstract Extent Measure(Axis axis);
    protected internal abstract void Arrange(Axis axis);

    internal Extent MeasureOnce(Axis axis)
    {
        ref (int Stamp, Extent Extent) last = ref measured[(int)axis];
        if (last.Stamp == Layout.Stamp) return last.Extent;
        CollectItems();
        last = (Layout.Stamp, Measure(axis));
        return last.Extent;
    }

    internal override void Connect()
    {
        UIRect.LayoutGroup = this;
        Layout.MarkDirty(UIRect);
    }

    internal override void Disconnect()
    {
        Layout.MarkDirty(UIRect.Above);
        if (UIRect.LayoutGroup == this) UIRect.LayoutGroup = null;
    }

    protected float PaddingBefore(Axis axis) => axis == Axis.X ? padding.X : padding.W;
    protected float PaddingOf(Axis axis) => axis == Axis.X ? padding.X + padding.Z : padding.Y + padding.W;

    /// <summary>The share of the free room that lies before the children: 0, a half or 1.</summary>
    protected float AlignmentOf(Axis axis) => (axis == Axis.X ? (int)childAlignment % 3 : (int)childAlignment / 3) * 0.5f;

    /// <summary>Puts a child at a distance from the left or the top, and remembers that it did.</summary>
    protected static void Place(UIRect item, Axis axis, float start, float length)
    {
        item.PlaceFromTopLeft(axis, start, length);
        item.ArrangedSize = item.Size;
    }

    private void CollectItems()
    {
        items.Clear();
        foreach (Transform child in UIRect.Children)
        {
            if (child is not UIRect item) continue;
            if (item.SceneObject.IsActive && item.LayoutElement is not { IgnoresLayout: true }) items.Add(item);
            else item.ArrangedSize = item.SceneObject.IsActive ? item.Size : Layout.Unarranged;
        }
    }
}
