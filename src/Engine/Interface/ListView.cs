using System.Numerics;
using Engine.Animation;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>
/// A scrolling list that has objects only for the items in view and hands them on as it moves, so that thousands
/// of items cost as much as a few. With several items to a line it is a grid.
/// </summary>
public class ListView : ScrollView
{
    [Field(Optional = true)] private SceneObject itemTemplate;
    [Field] private Axis direction = Axis.Y;
    [Field] private float defaultItemSize;
    [Field] private Vector2 spacing;
    [Field] private Vector4 padding;
    [Field] private int itemsPerLine = 1;

    private readonly List<ViewsHolder> visible = [], idle = [];
    private float[] sizes = [], lineStarts = [0];
    private Tween scrolling;
    private UIRect watchedView;

    /// <summary>What the items are copies of, unless <see cref="CreateViewsHolder"/> says otherwise.</summary>
    public SceneObject ItemTemplate { get => itemTemplate; set => itemTemplate = value; }
    /// <summary>The way in which the list scrolls.</summary>
    public Axis Direction { get => direction; set => direction = value; }
    public Vector2 Spacing { get => spacing; set => spacing = value; }
    /// <summary>Room before, beside and after the items: left, bottom, right, top.</summary>
    public Vector4 Padding { get => padding; set => padding = value; }
    /// <summary>More than 1 makes a grid.</summary>
    public int ItemsPerLine { get => itemsPerLine; set => itemsPerLine = Math.Max(1, value); }

    /// <summary>The length of an item along the list; the template's own unless set.</summary>
    public float DefaultItemSize
    {
        get => defaultItemSize > 0 ? defaultItemSize : itemTemplate != null ? ((UIRect)itemTemplate.Transform).SizeDelta[(int)direction] : 100;
        set => defaultItemSize = value;
    }

    public int ItemCount { get; private set; }
    /// <summary>Whether the list has been given its items.</summary>
    public bool IsReady { get; private set; }
    /// <summary>What shows the items in view, in their order.</summary>
    public IReadOnlyList<ViewsHolder> VisibleHolders => visible;

    /// <summary>Shows so many items and fills every visible one anew, also when their number stays the same.</summary>
    public void ResetItems(int count, bool keepPosition = false)
    {
        StopScrolling();
        StopMovement();
        ItemCount = Math.Max(0, count);
        IsReady = true;
        MeasureLines();
        PrepareContent();
        SetOffset(keepPosition ? Offset : 0);
        for (int i = visible.Count - 1; i >= 0; i--) Recycle(i);
        ShowVisible();
    }

    /// <summary>Fills the items in view again.</summary>
    public void Refresh()
    {
        foreach (ViewsHolder holder in visible) UpdateViewsHolder(holder);
    }

    /// <summary>What shows an item, or null while the item is out of view.</summary>
    public ViewsHolder GetHolderIfVisible(int itemIndex) => visible.Find(holder => holder.ItemIndex == itemIndex);

    /// <summary>Brings a point of an item to a point of the view; both run from 0, the start, to 1.</summary>
    public void ScrollTo(int itemIndex, float viewportPosition = 0, float itemPosition = 0)
    {
        StopScrolling();
        StopMovement();
        SetOffset(OffsetFor(itemIndex, viewportPosition, itemPosition));
        ShowVisible();
    }

    /// <summary>Does what <see cref="ScrollTo"/> does, but takes its time.</summary>
    public void SmoothScrollTo(int itemIndex, float seconds, float viewportPosition = 0, float itemPosition = 0, Action onDone = null)
    {
        StopScrolling();
        StopMovement();
        scrolling = Tween.Value(Offset, OffsetFor(itemIndex, viewportPosition, itemPosition), seconds, SetOffset)
            .WithEase(Ease.SineInOut).OwnedBy(this).OnComplete(onDone);
    }

    /// <summary>Makes what shows an item. Called when no idle one fits.</summary>
    protected virtual ViewsHolder CreateViewsHolder(int itemIndex)
    {
        ViewsHolder holder = new();
        holder.Init(itemTemplate, Content, itemIndex);
        return holder;
    }

    /// <summary>Fills a holder for the item that its index names.</summary>
    protected virtual void UpdateViewsHolder(ViewsHolder holder)
    {
    }

    /// <summary>Whether a holder that showed another item can show this one.</summary>
    protected virtual bool IsRecyclable(ViewsHolder holder, int itemIndex) => true;

    /// <summary>Sets the lengths of items that differ from the default, which they come filled with.</summary>
    protected virtual void CollectItemsSizes(Span<float> sizes)
    {
    }

    public override void OnPotentialDrag(PointerEvent pointer)
    {
        StopScrolling();
        base.OnPotentialDrag(pointer);
    }

    public override void OnScroll(PointerEvent pointer)
    {
        StopScrolling();
        base.OnScroll(pointer);
    }

    protected override void OnScrolled() => ShowVisible();

    internal override void Connect()
    {
        Horizontal = direction == Axis.X;
        Vertical = direction == Axis.Y;
        if (itemTemplate != null && !itemTemplate.IsTemplate) itemTemplate.SetActive(false);
        watchedView = Viewport;
        watchedView.Resized += ShowVisible;
        PrepareContent();
        base.Connect();
    }

    internal override void Disconnect()
    {
        if (watchedView is not null) watchedView.Resized -= ShowVisible;
        base.Disconnect();
    }

    /// <summary>How far the list is scrolled from its start.</summary>
    private float Offset => direction == Axis.Y ? Content.AnchoredPosition.Y : -Content.AnchoredPosition.X;

    private float ViewLength => Viewport.Size[(int)direction];
    private int LineCount => lineStarts.Length - 1;

    private void SetOffset(float offset)
    {
        float most = Math.Max(0, lineStarts[^1] - ViewLength);
        offset = Math.Clamp(offset, 0, most);
        Content.AnchoredPosition = direction == Axis.Y ? new(Content.AnchoredPosition.X, offset) : new(-offset, Content.AnchoredPosition.Y);
    }

    private float OffsetFor(int itemIndex, float viewportPosition, float itemPosition)
    {
        if (ItemCount == 0) return 0;
        itemIndex = Math.Clamp(itemIndex, 0, ItemCount - 1);
        return lineStarts[itemIndex / itemsPerLine] + sizes[itemIndex] * itemPosition - ViewLength * viewportPosition;
    }

    private void StopScrolling()
    {
        scrolling?.Kill();
        scrolling = null;
    }

    /// <summary>Works out where each line of items begins; the last entry is the length of the whole list.</summary>
    private void MeasureLines()
    {
        sizes = new float[ItemCount];
        sizes.AsSpan().Fill(DefaultItemSize);
        CollectItemsSizes(sizes);
        int lines = (ItemCount + itemsPerLine - 1) / itemsPerLine;
        lineStarts = new float[lines + 1];
        float start = direction == Axis.X ? padding.X : padding.W, end = direction == Axis.X ? padding.Z : padding.Y;
        for (int line = 0; line < lines; line++)
        {
            lineStarts[line] = start;
            float length = 0;
            for (int item = line * itemsPerLine; item < Math.Min(ItemCount, (line + 1) * itemsPerLine); item++) length = Math.Max(length, sizes[item]);
            start += length + (line < lines - 1 ? spacing[(int)direction] : 0);
        }
        lineStarts[lines] = start + end;
    }

    private void PrepareContent()
    {
        if (Content == null) return;
        Content.MovesByWholePixels = true;
        Vector2 min = Content.AnchorMin, max = Content.AnchorMax, pivot = Content.Pivot, size = Content.SizeDelta;
        int i = (int)direction;
        min[i] = max[i] = pivot[i] = direction == Axis.Y ? 1 : 0;
        size[i] = lineStarts[^1];
        (Content.AnchorMin, Content.AnchorMax, Content.Pivot, Content.SizeDelta) = (min, max, pivot, size);
    }

    /// <summary>Gives every item in view a holder and takes back the others.</summary>
    private void ShowVisible()
    {
        if (!IsReady || Content == null) return;
        float start = Offset;
        int firstLine = LineAt(start), lastLine = LineAt(start + ViewLength);
        int first = firstLine * itemsPerLine, end = LineCount == 0 ? 0 : Math.Min(ItemCount, (lastLine + 1) * itemsPerLine);
        for (int i = visible.Count - 1; i >= 0; i--)
            if (visible[i].ItemIndex < first || visible[i].ItemIndex >= end) Recycle(i);
        for (int item = first, place = 0; item < end; item++, place++)
        {
            if (place >= visible.Count || visible[place].ItemIndex != item) visible.Insert(place, Obtain(item));
            else if (itemsPerLine > 1) PlaceItem(visible[place].Root, item); // the view may have become wider
        }
        foreach (ViewsHolder unused in idle) unused.Root.SceneObject.SetActive(false);
    }

    private ViewsHolder Obtain(int item)
    {
        ViewsHolder holder = null;
        for (int i = idle.Count - 1; i >= 0 && holder == null; i--)
        {
            if (!IsRecyclable(idle[i], item)) continue;
            holder = idle[i];
            idle.RemoveAt(i);
        }
        holder ??= CreateViewsHolder(item);
        holder.ItemIndex = item;
        holder.Root.SceneObject.SetActive(true);
        PlaceItem(holder.Root, item);
        UpdateViewsHolder(holder);
        return holder;
    }

    private void Recycle(int place)
    {
        idle.Add(visible[place]);
        visible.RemoveAt(place);
    }

    private void PlaceItem(UIRect root, int item)
    {
        root.PlaceFromTopLeft(direction, lineStarts[item / itemsPerLine], sizes[item]);
        if (itemsPerLine == 1) return;
        // Lines of a grid stand in the middle.
        Axis across = direction == Axis.X ? Axis.Y : Axis.X;
        float length = root.Size[(int)across], gap = spacing[(int)across];
        float line = itemsPerLine * length + (itemsPerLine - 1) * gap;
        root.PlaceFromTopLeft(across, (Content.Size[(int)across] - line) / 2 + item % itemsPerLine * (length + gap), length);
    }

    /// <summary>The line at, or the nearest to, a distance from the start.</summary>
    private int LineAt(float offset)
    {
        int place = Array.BinarySearch(lineStarts, 0, LineCount, offset);
        if (place < 0) place = ~place - 1;
        return Math.Clamp(place, 0, Math.Max(0, LineCount - 1));
    }
}
