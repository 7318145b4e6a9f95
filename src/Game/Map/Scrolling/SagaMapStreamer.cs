using Engine.Interface;
using Game.Map.Tours;

namespace Game.Map.Scrolling;

/// <summary>Keeps the slices around the view in the scene, and only those.</summary>
public sealed class SagaMapStreamer : Behaviour
{
    [Field] private LoadTourOperation loadTourOperation;
    [Field] private SagaMapScrollRect scrollRect;
    [Field] private UIRect slicesParent;
    /// <summary>How many slices are kept on each side beyond those in view.</summary>
    [Field] private int numSlicesToBuffer = 4;
    /// <summary>A slice is active while its middle lies within so many widths of the view from the view's middle.</summary>
    [Field] private float sliceCanvasDisableMargin = 1.1f;

    private readonly List<SagaMapSlice> slices = [];
    private int sliceWidth;

    public event Action<SagaMapSlice, bool> OnSliceActiveStatusChanged;

    /// <summary>How high the strip is drawn: as high as the first child of its slices.</summary>
    public float SliceHeightWorld { get; private set; }

    /// <summary>Makes room for all slices of the loaded tour. They come with the next <see cref="Stream"/>.</summary>
    public void Initialize(Tour tour)
    {
        sliceWidth = tour.SliceWidth;
        scrollRect.Content.Width = tour.TotalWidth;
        for (int index = 0; index < tour.NumberOfSlices; index++)
        {
            SceneObject template = loadTourOperation.GetSlice(index);
            if (template != null) SliceHeightWorld = ((UIRect)template.Transform.GetChild(0)).Height;
            UIRect place = (UIRect)SceneObject.CreateWith<UIRect>($"PositionRect{index}", slicesParent).Transform;
            place.AnchorMin = place.AnchorMax = place.Pivot = new(0, 0.5f);
            place.AnchoredPosition = new(index * sliceWidth, 0);
            slices.Add(new(index, template, place));
        }
    }

    public void Clear()
    {
        slices.Clear();
        while (slicesParent.ChildCount > 0) DestroyNow(slicesParent.GetChild(0).SceneObject);
    }

    public int GetSliceIndexAtCoordinate(float x) => Math.Clamp((int)(x / sliceWidth), 0, slices.Count - 1);

    /// <summary>Brings what is in view at once, however the view got there, and one more slice of those beside it.</summary>
    public void Stream()
    {
        if (slices.Count == 0) return;
        int first = GetSliceIndexAtCoordinate(scrollRect.ViewLeft), last = GetSliceIndexAtCoordinate(scrollRect.ViewRight);
        bool mayLoadAhead = true;
        foreach (SagaMapSlice slice in slices)
        {
            int distance = Math.Max(first - slice.Index, slice.Index - last);
            if (distance > numSlicesToBuffer) slice.Unload();
            else if (!slice.IsLoaded && (distance <= 0 || mayLoadAhead))
            {
                slice.Load();
                mayLoadAhead = false;
            }
            SetActive(slice, slice.IsLoaded && (distance <= 1 || IsNear(slice)));
        }
    }

    protected override void LateUpdate() => Stream();

    private bool IsNear(SagaMapSlice slice) =>
        Math.Abs((slice.Index + 0.5f) * sliceWidth - scrollRect.ViewCenter) < scrollRect.ViewWidth * sliceCanvasDisableMargin;

    private void SetActive(SagaMapSlice slice, bool isActive)
    {
        if (slice.IsActive == isActive) return;
        slice.IsActive = isActive;
        OnSliceActiveStatusChanged?.Invoke(slice, isActive);
    }
}
