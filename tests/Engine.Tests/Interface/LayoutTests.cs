/*
 * Checks how layout groups and size fitters place and size child rectangles: each test builds a
 * small tree in an InterfaceRun, lets a frame pass and reads the numbers back. Layout is asserted
 * after run.Frame(), so a new step that changes a child, a group or a parent needs a frame before
 * its assertion. xUnit makes a new instance for each test case, so no run is shared and Dispose
 * ends it. Ask states a child's size wishes, and Lefts turns positions into distances from the
 * group's left edge.
 */
using System.Numerics;
using Engine.Interface;
using Engine.Objects;
using Xunit;

namespace Engine.Tests.Interface;

public sealed class LayoutTests : IDisposable
{
    private readonly InterfaceRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void LinesUpItsChildren()
    {
        UIRect row = run.Add(width: 500, height: 100);
        HorizontalGroup group = row.SceneObject.AddComponent<HorizontalGroup>();
        group.Spacing = 10;
        group.Padding = new(20, 0, 0, 0);
        UIRect first = InterfaceRun.Add(row, width: 50), second = InterfaceRun.Add(row, width: 70), third = InterfaceRun.Add(row, width: 90);
        run.Frame();
        // The left padding of 20 comes first, then widths and gaps: 20 + 50 + 10 = 80, and 80 + 70
        // + 10 = 160.
        Assert.Equal([20, 80, 160], Lefts(row, first, second, third));

        // Whatever a child does to its size, order or presence shows in the next frame.
        first.Width = 100;
        second.SceneObject.SetActive(false);
        run.Frame();
        // An inactive child takes up neither width nor a gap, so third follows first directly at
        // 20 + 100 + 10 = 130.
        Assert.Equal([20, 130], Lefts(row, first, third));
        second.SceneObject.SetActive(true);
        third.SetAsFirstSibling();
        run.Frame();
        // Sibling order decides the place, not the order of creation: 90 wide third leads, so
        // first starts at 20 + 90 + 10 = 120 and second at 120 + 100 + 10 = 230.
        Assert.Equal([20, 120, 230], Lefts(row, third, first, second));
        EngineObject.Destroy(third.SceneObject);
        run.Frames(2);
        Assert.Equal([20, 130], Lefts(row, first, second));

        // A group that is switched off leaves its children alone.
        group.Enabled = false;
        first.AnchoredPosition = new(300, -50);
        second.Width = 10;
        run.Frame();
        // The child keeps the left-edge anchor the group gave it, so its pivot lies 300 from that
        // edge and its left side half its width of 100 before that, at 250.
        Assert.Equal(250, Lefts(row, first)[0]);
    }

    [Theory]
    [InlineData(600, 100, 200, 300)] // what is left goes to the flexible one
    [InlineData(300, 100, 200, 0)]
    [InlineData(180, 60, 120, 0)] // between least and preferred all give way alike
    [InlineData(20, 20, 40, 0)] // less than the least they never take
    public void SharesOutTheRoom(float room, float first, float second, float third)
    {
        // The least heights add up to 60 and the preferred ones to 300. A room of 180 lies halfway
        // between, so the first gets 20 + 80 / 2 = 60 and the second 40 + 160 / 2 = 120; a room of
        // 20 is overrun, as the children still get 20 and 40.
        UIRect column = run.Add(width: 100, height: room);
        VerticalGroup group = column.SceneObject.AddComponent<VerticalGroup>();
        group.ControlHeight = true;
        UIRect[] items = [InterfaceRun.Add(column), InterfaceRun.Add(column), InterfaceRun.Add(column)];
        Ask(items[0], new(0, 20), new(0, 100), default);
        Ask(items[1], new(0, 40), new(0, 200), default);
        Ask(items[2], default, default, new(0, 1));
        run.Frame();
        Assert.Equal([first, second, third], items.Select(static item => item.Height));
    }

    [Fact]
    public void AGridGrowsRowByRowAndItsFitterFollows()
    {
        UIRect grid = run.Add(width: 330, height: 0);
        GridGroup group = grid.SceneObject.AddComponent<GridGroup>();
        group.Spacing = new(10, 20);
        grid.SceneObject.AddComponent<ContentSizeFitter>().Vertical = ContentFit.Preferred;
        for (int i = 0; i < 7; i++) InterfaceRun.Add(grid);
        run.Frame();
        // Three cells of 100 with two gaps of 10 need 320 of the 330 units, so seven children make
        // three rows: 3 * 100 + 2 * 20 = 340.
        Assert.Equal(340, grid.Height);
        Assert.Equal([0, 110, 220, 0, 110, 220, 0], Lefts(grid, [.. grid.Children.ToArray().Cast<UIRect>()]));
        group.Constraint = GridConstraint.Columns;
        group.ConstraintCount = 7;
        run.Frame();
        // Seven fixed columns put the children in one row, even though that is wider than the
        // grid.
        Assert.Equal(100, grid.Height);
    }

    [Fact]
    public void NestedGroupsSettleWithinOneFrame()
    {
        UIRect outer = run.Add(width: 400, height: 400);
        VerticalGroup column = outer.SceneObject.AddComponent<VerticalGroup>();
        column.ControlWidth = column.ControlHeight = column.ExpandWidth = true;
        UIRect inner = InterfaceRun.Add(outer);
        HorizontalGroup row = inner.SceneObject.AddComponent<HorizontalGroup>();
        row.ControlWidth = row.ExpandWidth = true;
        UIRect a = InterfaceRun.Add(inner, height: 30), b = InterfaceRun.Add(inner, height: 60);
        // Between two groups stands a plain rectangle; the lower group still follows the upper one.
        UIRect plain = InterfaceRun.Add(a);
        plain.Stretch();
        HorizontalGroup deep = plain.SceneObject.AddComponent<HorizontalGroup>();
        deep.ControlWidth = deep.ExpandWidth = true;
        UIRect leaf = InterfaceRun.Add(plain);
        run.Frame();
        // The width comes down from the outer group and the height comes up from the children:
        // inner is as high as its taller child, 60, and does not fill the 400 because ExpandHeight
        // is not set.
        Assert.Equal(new Vector2(400, 60), inner.Size);
        Assert.Equal((200, 200, 200), (a.Width, b.Width, leaf.Width));
        outer.Width = 600;
        run.Frame();
        Assert.Equal((300, 300), (b.Width, leaf.Width));
    }

    [Theory]
    [InlineData(AspectMode.FitInParent, 150, 100)]
    [InlineData(AspectMode.CoverParent, 300, 200)]
    [InlineData(AspectMode.HeightGivesWidth, 75, 50)]
    public void KeepsProportions(AspectMode mode, float width, float height)
    {
        UIRect frame = run.Add(width: 300, height: 100), rect = InterfaceRun.Add(frame, width: 50, height: 50);
        AspectRatioFitter fitter = rect.SceneObject.AddComponent<AspectRatioFitter>();
        fitter.Mode = mode;
        fitter.Ratio = 1.5f;
        run.Frame();
        // With a ratio of 1.5 in a frame of 300 by 100, fitting is bound by the height (100 * 1.5
        // = 150), covering by the width (300 / 1.5 = 200), and the last mode keeps the rect's own
        // height of 50 and makes it 75 wide.
        Assert.Equal(new(width, height), rect.Size);
    }

    private static void Ask(UIRect rect, Vector2 least, Vector2 preferred, Vector2 flexible)
    {
        LayoutElement element = rect.SceneObject.AddComponent<LayoutElement>();
        (element.LeastSize, element.PreferredSize, element.FlexibleSize) = (least, preferred, flexible);
    }

    /// <summary>
    /// LocalPosition runs from the group's pivot to the item's pivot, and Rect.Left from a pivot to
    /// its own left side, so the sum is independent of both pivots. It holds for direct, unscaled
    /// children of the group.
    /// </summary>
    private static float[] Lefts(UIRect group, params UIRect[] items) =>
        [.. items.Select(item => item.LocalPosition.X + item.Rect.Left - group.Rect.Left)];
}
