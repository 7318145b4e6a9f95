/*
 * Lays items out row by row in equal cells, with the column and row counts worked out anew from
 * the item count, the constraint and, if there is none, the current width. Measure and Arrange
 * share those counts, so the height asked for is right only once the width is settled.
 */
using System.Numerics;
using Engine.Objects;

namespace Engine.Interface;

public enum GridConstraint { None, Columns, Rows }

/// <summary>Arranges its children in rows of cells of one size.</summary>
public sealed class GridGroup : LayoutGroup
{
    [Field] private Vector2 cellSize = new(100, 100);
    [Field] private Vector2 spacing;
    [Field] private GridConstraint constraint;
    [Field] private int constraintCount = 2;

    public Vector2 CellSize { get => cellSize; set => Change(ref cellSize, value); }
    public Vector2 Spacing { get => spacing; set => Change(ref spacing, value); }
    /// <summary>Whether the number of columns or of rows is fixed. Otherwise as many columns stand as fit.</summary>
    public GridConstraint Constraint { get => constraint; set => Change(ref constraint, value); }

    public int ConstraintCount
    {
        get => constraintCount;
        // At least 1, because the column count is divided by this when rows are fixed.
        set => Change(ref constraintCount, Math.Max(1, value));
    }

    protected override Extent Measure(Axis axis)
    {
        int cells = axis == Axis.X ? Columns : Rows;
        float room = Length(axis, cells);
        // Without a fixed number of columns one of them is enough, however many would be nice.
        float least = axis == Axis.X && constraint == GridConstraint.None ? Length(axis, Math.Min(1, Items.Count)) : room;
        return new(least, room);
    }

    protected internal override void Arrange(Axis axis)
    {
        MeasureOnce(axis);
        int columns = Columns, i = (int)axis;
        int cells = axis == Axis.X ? Math.Min(columns, Items.Count) : Rows;
        // Aligns the block of cells as a whole: without padding, 320 units of cells in 500 leave
        // 180, so an alignment of 0.5 starts at 90.
        float start = PaddingBefore(axis) + (UIRect.Size[i] - Length(axis, cells)) * AlignmentOf(axis);
        for (int item = 0; item < Items.Count; item++)
        {
            // With 3 columns, item 7 stands in column 1 of row 2, counted from 0.
            int cell = axis == Axis.X ? item % columns : item / columns;
            Place(Items[item], axis, start + cell * (cellSize[i] + spacing[i]), cellSize[i]);
        }
    }

    /// <summary>
    /// Fixed rows round up: 7 items in 3 rows need 3 columns. Otherwise one spacing is added to the
    /// width, since the last cell has none after it: 320 fits three cells of 100 spaced by 10.
    /// </summary>
    private int Columns => constraint switch
    {
        GridConstraint.Columns => constraintCount,
        GridConstraint.Rows => Math.Max(1, (Items.Count + constraintCount - 1) / constraintCount),
        _ => Math.Max(1, (int)Math.Min(10_000, (UIRect.Width - PaddingOf(Axis.X) + spacing.X + 0.001f) / Math.Max(0.001f, cellSize.X + spacing.X))),
    };

    private int Rows => (Items.Count + Columns - 1) / Columns;

    private float Length(Axis axis, int cells) => PaddingOf(axis) + cells * cellSize[(int)axis] + Math.Max(0, cells - 1) * spacing[(int)axis];
}
