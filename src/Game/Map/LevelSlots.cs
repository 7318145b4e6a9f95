using System.Numerics;
using Engine.Interface;
using Game.Core;
using Game.Core.Pools;
using Game.Levels;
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
    /// Gives each level of a tour the place of one child of its path. A path from before some levels were added at the end has too few;
    /// then the levels from the last city on share what is left of the path.
    /// </summary>
    public void Build(TourLayout layout, Transform path)
    {
        tour = layout;
        LevelSettings[] levels = [.. layout.Cities.SelectMany(static city => city.Levels)];
        Vector2[] places = [.. path.Children.ToArray().Select(static spot => ((UIRect)spot).AnchoredPosition).DefaultIfEmpty()];
        if (places.Length < levels.Length)
        {
            Log.Warning($"The path of {layout.Name} has places for {places.Length} of its {levels.Length} levels.");
            CityLayout last = layout.FindCity(levels[Math.Max(0, places.Length - 2)]); // whose levels have at least two places
            places = [.. MakeRoom(places, Array.IndexOf(levels, last.Levels[0]), levels.Length)];
        }
        slots = [.. levels.Zip(places, static (level, place) => new LevelLauncherData(level, place))];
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

    /// <summary>Spreads more places along a way. Those up to the first stay where they are.</summary>
    private static IEnumerable<Vector2> MakeRoom(Vector2[] places, int first, int count)
    {
        float step = (places.Length - 1f - first) / (count - 1 - first);
        for (int i = 0; i < count; i++)
        {
            float place = i <= first ? i : first + (i - first) * step;
            yield return Vector2.Lerp(places[(int)place], places[Math.Min((int)place + 1, places.Length - 1)], place % 1);
        }
    }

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
