/*
 * Overrides, one axis at a time, the extent that Layout.Measure gathers from a rectangle's group
 * and graphic. It takes effect through UIRect.LayoutElement, which is set while it is connected.
 */
using System.Numerics;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>Tells layout groups how much room an element takes, whatever stands on it. Negative values leave the say to others.</summary>
public sealed class LayoutElement : LayoutBehaviour
{
    private static readonly Vector2 unset = new(-1);

    [Field] private bool ignoresLayout;
    [Field] private Vector2 leastSize = unset;
    [Field] private Vector2 preferredSize = unset;
    [Field] private Vector2 flexibleSize = unset;

    /// <summary>Whether layout groups pass this element over.</summary>
    public bool IgnoresLayout { get => ignoresLayout; set => Change(ref ignoresLayout, value); }
    public Vector2 LeastSize { get => leastSize; set => Change(ref leastSize, value); }
    public Vector2 PreferredSize { get => preferredSize; set => Change(ref preferredSize, value); }
    public Vector2 FlexibleSize { get => flexibleSize; set => Change(ref flexibleSize, value); }

    internal Extent Apply(Extent extent, Axis axis)
    {
        int i = (int)axis;
        // Each value is replaced on its own: a preferred size of (200, -1) gives 200 across and
        // keeps the measured height. Zero counts as set.
        return new(
            leastSize[i] >= 0 ? leastSize[i] : extent.Least,
            preferredSize[i] >= 0 ? preferredSize[i] : extent.Preferred,
            flexibleSize[i] >= 0 ? flexibleSize[i] : extent.Flexible);
    }

    internal override void Connect()
    {
        UIRect.LayoutElement = this;
        // Marking starts at the parent, whose group is the one that reads these sizes.
        Layout.MarkDirty(UIRect.Above);
    }

    internal override void Disconnect()
    {
        // Clears the slot only while it still holds this element, so another that has taken it
        // stays.
        if (UIRect.LayoutElement == this) UIRect.LayoutElement = null;
        Layout.MarkDirty(UIRect.Above);
    }
}
