/*
 * Lays children out in a row or column by sharing the room along Direction and giving each child
 * the full breadth across it. Measure adds up or compares what MeasureItem reports, and Arrange
 * uses those totals to cut a slot for each child. PlaceInSlot then decides whether the child fills
 * its slot or only sits in it.
 */
using Engine.Objects;

namespace Engine.Interface;

/// <summary>Lines its children up side by side.</summary>
public sealed class HorizontalGroup : StackGroup
{
    protected override Axis Direction => Axis.X;
}

/// <summary>Lines its children up from top to bottom.</summary>
public sealed class VerticalGroup : StackGroup
{
    protected override Axis Direction => Axis.Y;
}

/// <summary>Lines its children up along one axis.</summary>
public abstract class StackGroup : LayoutGroup
{
    [Field] private float spacing;
    [Field] private bool controlWidth;
    [Field] private bool controlHeight;
    [Field] private bool expandWidth;
    [Field] private bool expandHeight;

    public float Spacing { get => spacing; set => Change(ref spacing, value); }
    /// <summary>Whether children get the width they ask for. Otherwise they keep their own.</summary>
    public bool ControlWidth { get => controlWidth; set => Change(ref controlWidth, value); }
    public bool ControlHeight { get => controlHeight; set => Change(ref controlHeight, value); }
    /// <summary>Whether the children share out all the width there is.</summary>
    public bool ExpandWidth { get => expandWidth; set => Change(ref expandWidth, value); }
    public bool ExpandHeight { get => expandHeight; set => Change(ref expandHeight, value); }

    protected abstract Axis Direction { get; }

    protected override Extent Measure(Axis axis)
    {
        Extent all = default;
        foreach (UIRect item in Items)
        {
            Extent one = MeasureItem(item, axis);
            // Along the line the wishes add up; across it the most demanding child decides.
            all = axis == Direction
                ? new(all.Least + one.Least, all.Preferred + one.Preferred, all.Flexible + one.Flexible)
                : Extent.Max(all, one);
        }
        // Padding and gaps are needed at every size, so they count as both least and preferred. An
        // empty group must not get a negative gap.
        float fixedRoom = PaddingOf(axis) + (axis == Direction ? spacing * Math.Max(0, Items.Count - 1) : 0);
        return all with { Least = all.Least + fixedRoom, Preferred = all.Preferred + fixedRoom };
    }

    protected internal override void Arrange(Axis axis)
    {
        Extent all = MeasureOnce(axis);
        float room = UIRect.Size[(int)axis];
        // The totals already contain the padding, so the line gets the whole room, while the
        // children across are measured alone and get it without.
        if (axis == Direction) ArrangeInLine(axis, all, room);
        else ArrangeAcross(axis, room - PaddingOf(axis));
    }

    private void ArrangeInLine(Axis axis, Extent all, float room)
    {
        float surplus = room - all.Preferred;
        float perShare = surplus > 0 && all.Flexible > 0 ? surplus / all.Flexible : 0;
        // Between least and preferred, children grow in step: two that want 50 to 100 each in a
        // room of 150 give an ease of 0.5 and slots of 75.
        float ease = all.Preferred > all.Least ? Math.Clamp((room - all.Least) / (all.Preferred - all.Least), 0, 1) : 1;
        // Flexible children use up the whole room, which leaves alignment nothing to shift.
        // Without them, a room of 300 and a preferred 200 leave 100 to be shared by alignment.
        float taken = perShare > 0 ? room : Math.Max(all.Least, Math.Min(room, all.Preferred));
        float start = PaddingBefore(axis) + (room - taken) * AlignmentOf(axis);
        foreach (UIRect item in Items)
        {
            Extent one = MeasureItem(item, axis);
            float slot = one.Least + (one.Preferred - one.Least) * ease + one.Flexible * perShare;
            PlaceInSlot(item, axis, start, slot);
            start += slot + spacing;
        }
    }

    private void ArrangeAcross(Axis axis, float room)
    {
        foreach (UIRect item in Items)
        {
            Extent one = MeasureItem(item, axis);
            // In a room of 200, a child that wants 50 to 120 gets 120, or all 200 if it is
            // flexible. Its least size holds even where the room is smaller.
            float slot = one.Flexible > 0 ? Math.Max(room, one.Least) : Math.Clamp(room, one.Least, Math.Max(one.Least, one.Preferred));
            PlaceInSlot(item, axis, PaddingBefore(axis) + (room - slot) * AlignmentOf(axis), slot);
        }
    }

    private void PlaceInSlot(UIRect item, Axis axis, float start, float slot)
    {
        // A child whose length is not controlled keeps it and is aligned in the slot: 60 long in a
        // slot of 100, centred, it starts 20 in.
        float length = Controls(axis) ? slot : item.Size[(int)axis];
        Place(item, axis, start + (slot - length) * AlignmentOf(axis), length);
    }

    private Extent MeasureItem(UIRect item, Axis axis)
    {
        float own = item.Size[(int)axis];
        Extent extent = Controls(axis) ? Layout.Measure(item, axis) : new(own, own);
        // Arranging adds a part of preferred minus least, which must not be negative.
        extent = extent with { Preferred = Math.Max(extent.Least, extent.Preferred) };
        // Expanding gives a child at least one share of the surplus; a larger wish of its own is
        // kept.
        return Expands(axis) ? extent with { Flexible = Math.Max(1, extent.Flexible) } : extent;
    }

    private bool Controls(Axis axis) => axis == Axis.X ? controlWidth : controlHeight;
    private bool Expands(Axis axis) => axis == Axis.X ? expandWidth : expandHeight;
}
