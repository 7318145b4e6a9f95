using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Core;
using Game.Core.Pools;
using Game.Levels;
using Game.Map.Cities;
using Game.Map.Scrolling;
using Game.Map.Sequences;
using Game.Players;

namespace Game.Map;

/// <summary>The places of the shown tour's levels. Each has a launcher while its slice is active.</summary>
public sealed class LevelSlots : Behaviour
{
    [Field] private LevelLauncher levelLauncherTemplate;
    [Field] private int poolSize = 20;
    [Field] private PlayerData playerData;
    [Field] private SagaMapStreamer mapStreamer;
    [Field] private SagaMapAnimationsManager animationsManager;

    private List<LevelLauncherData> slots = [];
    private TourLayout tour;

    public event Action<LevelLauncherData> Shown, Hidden;
    public event Action<int> Clicked;

    public IReadOnlyList<LevelLauncherData> All => slots;

    /// <summary>
    /// Gives each level of a tour the place of one child of its path. A path from before some levels were added has too few; then the
    /// levels of each city spread along its part, so that its gate stays under the arch of the strip.
    /// </summary>
    public void Build(TourLayout layout, Transform path, List<CityBounds> cities)
    {
        tour = layout;
        LevelSettings[] levels = [.. layout.Cities.SelectMany(static city => city.Levels)];
        UIRect[] places = [.. path.Children.ToArray().Cast<UIRect>()];
        Curve spread = null;
        if (places.Length < levels.Length)
        {
            Log.Warning($"The path of {layout.Name} has places for {places.Length} of its {levels.Length} levels.");
            spread = Curve.Through([(0, 0), .. cities.Skip(1).Select(FindGate), (levels.Length - 1, places.Length - 1)]);
        }
        slots = places.Length == 0 ? [] : [.. levels.Select((level, index) => new LevelLauncherData(level, Along(places, spread?.Evaluate(index) ?? index)))];

        (float Level, float Place) FindGate(CityBounds city) =>
            (Array.IndexOf(levels, city.CityLayout.Levels.FirstOrDefault()), places.Count(place => place.Position.X < city.Left));
    }

    public void Clear()
    {
        slots.ForEach(Despawn);
        slots = [];
    }

    /// <summary>Null if the level is not on this tour.</summary>
    public LevelLauncherData Find(int levelNumber)
    {
        foreach (LevelLauncherData slot in slots)
            if (slot.LevelSettings.LevelNumber == levelNumber) return slot;
        return null;
    }

    /// <summary>How far along the strip a level lies. Those of other tours lie beyond its ends.</summary>
    public float PlaceOf(int levelNumber) =>
        Find(levelNumber)?.Position.X ?? (slots.Count > 0 && levelNumber > slots[^1].LevelSettings.LevelNumber ? float.MaxValue : 0);

    /// <summary>The launcher of a level, also of one far from the view; null if the level is not on this tour.</summary>
    public LevelLauncher GetLevel(int levelNumber) => Find(levelNumber) is { } slot ? Spawn(slot) : null;

    /// <summary>What a level's launcher shows while no sequence plays.</summary>
    public LevelLauncher.States StateOf(int levelNumber)
    {
        int stars = playerData.ToursData.GetStars(tour.Name, levelNumber), reached = playerData.MaximumUnlockedLevel.Value;
        if (levelNumber > reached && !DevelopmentSettings.UnlockAllLevels) return LevelLauncher.States.Locked;
        return levelNumber == reached && stars == 0 ? LevelLauncher.States.Star0Pulsing : LevelLauncher.StateWith(stars);
    }

    protected override void Initialize()
    {
        SimplePool.Preload(levelLauncherTemplate, poolSize, SceneObject.Scene, allowDestroying: true);
        mapStreamer.OnSliceActiveStatusChanged += OnSliceActiveStatusChanged;
    }

    /// <param name="places">The points of a way.</param>
    /// <param name="index">Between two of them it is a fraction.</param>
    private static Vector2 Along(UIRect[] places, float index) =>
        Vector2.Lerp(places[(int)index].AnchoredPosition, places[Math.Min((int)index + 1, places.Length - 1)].AnchoredPosition, index % 1);

    private void OnSliceActiveStatusChanged(SagaMapSlice slice, bool isActive)
    {
        foreach (LevelLauncherData slot in slots)
        {
            if (mapStreamer.GetSliceIndexAtCoordinate(slot.Position.X) != slice.Index) continue;
            if (isActive) Spawn(slot);
            else if (!animationsManager.IsPlaying) Despawn(slot); // a sequence keeps those that it plays with
        }
    }

    private LevelLauncher Spawn(LevelLauncherData slot)
    {
        if (slot.LevelLauncher != null) return slot.LevelLauncher;
        int levelNumber = slot.LevelSettings.LevelNumber;
        LevelLauncher launcher = slot.LevelLauncher = SimplePool.Spawn(levelLauncherTemplate, Transform);
        launcher.UIRect.AnchoredPosition = slot.Position;
        launcher.Initialize(levelNumber, Clicked);
        launcher.State = StateOf(levelNumber);
        launcher.CityPrizeController.Initialize(slot.LevelSettings);
        Guard.CallEach(Shown, slot);
        return launcher;
    }

    private void Despawn(LevelLauncherData slot)
    {
        if (slot.LevelLauncher == null) return;
        Guard.CallEach(Hidden, slot);
        SimplePool.Despawn(slot.LevelLauncher);
        slot.LevelLauncher = null;
    }
}
