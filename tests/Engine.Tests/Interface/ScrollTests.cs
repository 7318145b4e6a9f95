/*
 * Checks dragging a ScrollView and the reuse of row objects in a ListView. NumberList counts how
 * often rows are made and filled and names each row after its item, which lets Shown read the
 * visible items back from the object names. AddScroll builds the view and its content, and AddList
 * adds a row template and the item count on top of that. Drags and smooth scrolling need frames to
 * pass, while ResetItems and ScrollTo are checked straight after the call.
 */
using Engine.Interface;
using Engine.Objects;
using Xunit;

namespace Engine.Tests.Interface;

public sealed class ScrollTests : IDisposable
{
    private readonly InterfaceRun run = new();

    public void Dispose() => run.Dispose();

    public sealed class NumberList : ListView
    {
        public int Made { get; private set; }
        public int Filled { get; private set; }
        public Func<int, float> SizeOf { get; set; }

        protected override ViewsHolder CreateViewsHolder(int itemIndex)
        {
            Made++;
            return base.CreateViewsHolder(itemIndex);
        }

        protected override void UpdateViewsHolder(ViewsHolder holder)
        {
            Filled++;
            // Shown parses these names as numbers, so a row must carry nothing but its index here.
            holder.Root.SceneObject.Name = holder.ItemIndex.ToString();
        }

        protected override void CollectItemsSizes(Span<float> sizes)
        {
            // Without SizeOf the loop does not run and the sizes stay as the list passed them in.
            for (int i = 0; SizeOf != null && i < sizes.Length; i++) sizes[i] = SizeOf(i);
        }
    }

    [Fact]
    public void DragsGlidesAndComesBack()
    {
        ScrollView scroll = AddScroll<ScrollView>(300, contentHeight: 1000);
        scroll.NormalizedPosition = new(0, 1);
        run.Frame();
        float top = scroll.Content.AnchoredPosition.Y;

        run.Down(960, 500);
        run.Move(960, 520);
        run.Frame();
        run.Move(960, 600);
        run.Frame();
        // The move of 20 that starts the drag is not made up for: the content follows from 520 on,
        // so 600 gives 80 and not 100.
        Assert.Equal(top + 80, scroll.Content.AnchoredPosition.Y, 0.01f);
        run.Up(960, 600);
        run.Frames(120);
        // After the release the content glides on past the 80 it was dragged. It can go no further
        // than 1000 - 300 = 700, the content's height less the view's.
        Assert.InRange(scroll.Content.AnchoredPosition.Y, top + 90, top + 700);
        Assert.InRange(scroll.NormalizedPosition.Y, 0, 0.99f);

        // Past its edge the content gives way less and less, and returns when let go.
        scroll.NormalizedPosition = new(0, 1);
        run.Down(960, 600);
        run.Move(960, 580);
        run.Move(960, 300);
        run.Frame();
        // The pointer goes 280 further down from where the drag started, but the content is
        // already at its top edge and follows by no more than 150.
        Assert.InRange(scroll.Content.AnchoredPosition.Y, top - 150, top - 50);
        run.Up(960, 300);
        run.Frames(120);
        Assert.Equal(top, scroll.Content.AnchoredPosition.Y, 0.1f);
    }

    [Fact]
    public void ALongListHasObjectsForWhatIsSeenOnly()
    {
        NumberList list = AddList(5000);
        // A view of 350 shows three rows of 100 and half of a fourth.
        Assert.Equal(["0", "1", "2", "3"], Shown(list));

        list.ScrollTo(2500, 0.5f, 0.5f);
        Assert.Equal(["2498", "2499", "2500", "2501", "2502"], Shown(list));
        // Both halves given to ScrollTo put the middle of the item on the middle of the view,
        // which is the middle of the screen, 540.
        Assert.Equal(540, list.GetHolderIfVisible(2500).Root.Position.Y, 0.1f);
        for (int item = 0; item < 5000; item += 7) list.ScrollTo(item);
        // Over seven hundred jumps leave the count of rows made at eight or fewer, so rows are
        // reused rather than made anew.
        Assert.InRange(list.Made, 4, 8);
        Assert.Null(list.GetHolderIfVisible(0));

        int filled = list.Filled;
        list.ResetItems(5000, keepPosition: true);
        // Resetting fills each visible row exactly once, even though the item count and position
        // stay the same.
        Assert.Equal(filled + list.VisibleHolders.Count, list.Filled);
        list.ResetItems(2);
        Assert.Equal(["0", "1"], Shown(list));
        list.ResetItems(0);
        Assert.Empty(Shown(list));
    }

    [Fact]
    public void ScrollsOverTimeToItemsOfAnySize()
    {
        NumberList list = AddList(0);
        // Heights repeat as 50, 150, 250, so three items take 450.
        list.SizeOf = static item => 50 + item % 3 * 100;
        list.ResetItems(90);
        int done = 0;
        list.SmoothScrollTo(60, 0.5f, onDone: () => done++);
        run.Frames(10);
        // After 10 frames the scroll is under way: it has left item 0 and has not yet reached its
        // goal. By 40 frames it is over and onDone has been called once.
        Assert.InRange(list.VisibleHolders[0].ItemIndex, 1, 58);
        run.Frames(30);
        Assert.Equal((60, 1), (list.VisibleHolders[0].ItemIndex, done));
        // Sixty items lie above item 60, which is twenty groups of three at 450 each.
        Assert.Equal(20 * 450, list.Content.AnchoredPosition.Y, 0.1f);
    }

    [Fact]
    public void AGridHasSeveralItemsToALine()
    {
        NumberList list = AddList(0);
        list.ItemsPerLine = 3;
        list.Spacing = new(10, 0);
        list.ResetItems(100);
        // Four lines are at least partly visible in 350 units, with three items in each.
        Assert.Equal(12, list.VisibleHolders.Count);
        // A line is 3 * 100 + 2 * 10 = 320 wide and centred on 960, so it starts at 800 and the
        // first middle lies at 850. The fourth item begins the next line.
        Assert.Equal([850, 960, 1070, 850], list.VisibleHolders.Take(4).Select(static holder => holder.Root.Position.X));
    }

    private NumberList AddList(int count)
    {
        SceneObject row = InterfaceRun.Add(null, "Row").SceneObject;
        NumberList list = AddScroll<NumberList>(350, contentHeight: 0);
        // The template must be set before ResetItems, which makes rows from it at once.
        list.ItemTemplate = row;
        row.SetActive(false);
        list.ResetItems(count);
        return list;
    }

    private T AddScroll<T>(float height, float contentHeight) where T : ScrollView
    {
        UIRect view = run.Add(width: 400, height: height);
        view.SceneObject.AddComponent<PointerArea>();
        T scroll = view.SceneObject.AddComponent<T>();
        scroll.Content = InterfaceRun.Add(view, "Content", width: 400, height: contentHeight);
        scroll.Horizontal = false;
        return scroll;
    }

    /// <summary>
    /// Inactive children are left out, since they show no item. Sorting by number makes the result
    /// independent of the order in which rows were reused.
    /// </summary>
    private static string[] Shown(ListView list) =>
        [.. list.Content.Children.ToArray().Where(static child => child.SceneObject.IsActive).Select(static child => child.Name).OrderBy(int.Parse)];
}
