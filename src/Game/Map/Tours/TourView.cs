using System.Collections;
using Engine.Colliders;
using Game.Levels;
using Game.Map.Cities;
using Game.Map.Scrolling;

namespace Game.Map.Tours;

/// <summary>Puts one tour on the map in place of another: its strip, its levels, its cities and its two ends.</summary>
public sealed class TourView : Behaviour
{
    [Field] private LoadTourOperation loadTourOperation;
    [Field] private TourVariable currentTour;
    [Field] private TourLayoutVariable visibleTourLayout;
    [Field] private SagaMapEventDelegate eventDelegate;
    [Field] private SagaMapScrollRect scrollRect;
    [Field] private SagaMapStreamer mapStreamer;
    [Field] private SagaMapVerticalMovement verticalMovement;
    [Field] private LevelSlots slots;
    [Field] private CityTitle title;
    [Field] private TourEnd start, end;
    /// <summary>Holds the tour's path and its cities' bounds.</summary>
    [Field] private Transform ground;

    public TourLayout Layout => visibleTourLayout.Value;
    public TourEnd Start => start;
    public TourEnd End => end;

    /// <summary>Steps of a routine that load a tour and show it. If it cannot be loaded, all stays as it is.</summary>
    /// <param name="layout">The tour to show.</param>
    /// <param name="levelNumber">The level to look at. One of another tour leads to the end that is nearer to it.</param>
    /// <param name="onShown">Called if it worked.</param>
    public IEnumerator Show(TourLayout layout, int levelNumber, Action onShown)
    {
        yield return loadTourOperation.Load(layout);
        if (!loadTourOperation.IsLoaded(layout)) yield break;
        Clear();
        visibleTourLayout.Value = layout;
        Build(currentTour.Value);
        scrollRect.ScrollInstantlyTo(slots.PlaceOf(levelNumber));
        mapStreamer.Stream();
        onShown();
        eventDelegate.MapLoaded();
    }

    private void Clear()
    {
        slots.Clear();
        mapStreamer.Clear();
        while (ground.ChildCount > 0) DestroyNow(ground.GetChild(0).SceneObject);
    }

    private void Build(Tour tour)
    {
        WorldLayoutData world = WorldLayoutService.Instance.WorldLayoutData;
        mapStreamer.Initialize(tour);
        EdgeCollider path = Instantiate(tour.ScrollPath, ground);
        verticalMovement.SetPath(path, mapStreamer.SliceHeightWorld);
        title.Show(Layout, Instantiate(tour.CityBounds, ground).GetComponentsInChildren<CityBounds>());

        int last = tour.NumberOfSlices - 1;
        start.Show(world.GetPreviousTour(Layout), loadTourOperation.GetSlice(0), new(0, verticalMovement.StartPosY));
        end.Show(world.GetNextTour(Layout), loadTourOperation.GetSlice(last), new(last * tour.SliceWidth, verticalMovement.EndPosY));

        slots.Build(Layout, path.Transform);
        eventDelegate.LevelLaunchersInitialized(slots.All, tour.TotalWidth);
    }
}
