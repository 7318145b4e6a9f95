using Game.Analytics.Sessions;
using Game.Configuration.Tables;
using Game.Core.Bootstrap;
using Game.Variables;

namespace Game.Levels;

/// <summary>Knows the world that is played in and where in it the player is.</summary>
public sealed class WorldLayoutService : BootstrapServiceBase<WorldLayoutService>
{
    [Field] private WorldLayoutData defaultWorldLayout;
    [Field] private SagaMapSettingsEntityObserver worldAddress;
    [Field] private WorldLayoutVariable currentWorldLayout;
    [Field] private StringVariable currentTourIdentifier;
    [Field] private TourLayoutVariable currentTourLayout;
    /// <summary>The tour that the map shows, which may be another one.</summary>
    [Field] private TourLayoutVariable visibleTourLayout;
    [Field] private IntVariable maximumUnlockedLevelVariable;
    [Field] private VariableBasedTallyonBusinessLayer tallyonBusinessLayer;
    [Field] private StringVariable worldUserPlayingAt;

    private WorldLayoutData cachedWorldLayoutData;

    /// <summary>The world that the configuration names, or the usual one.</summary>
    public WorldLayoutData WorldLayoutData => cachedWorldLayoutData != null ? cachedWorldLayoutData : defaultWorldLayout;

    /// <summary>The furthest level the player may play, if there is one.</summary>
    public LevelSettings CurrentLevel => TryGetLevelByNumber(maximumUnlockedLevelVariable.Value, out LevelSettings level) ? level : null;
    public LevelSettings NextLevel => TryGetLevelByNumber(maximumUnlockedLevelVariable.Value + 1, out LevelSettings level) ? level : null;

    public override void Initialize() { }

    /// <summary>Takes up the configured world, if it is open to players, and finds the player's tour in it.</summary>
    public void LoadWorldLayout()
    {
        string configuredName = worldAddress.Entity?.WorldLayout;
        cachedWorldLayoutData = Loaded.All<WorldLayoutData>().FirstOrDefault(world => world.IsAvailable && world.Name == configuredName);
        WorldLayoutData world = WorldLayoutData;
        world.AssignLevelNumbers();

        TourLayout tour = world.FindTour(currentTourIdentifier.Value);
        if (tour == null) tour = world.Tours[0];
        currentTourIdentifier.Value = tour.Name;
        currentWorldLayout.Value = world;
        currentTourLayout.Value = visibleTourLayout.Value = tour;

        worldUserPlayingAt.Value = world.Name;
        tallyonBusinessLayer.ReportLevelSetEvent();
    }

    public bool TryGetLevelByNumber(int levelNumber, out LevelSettings level)
    {
        level = null;
        return currentWorldLayout.Value != null && currentWorldLayout.Value.TryGetLevel(levelNumber, out level);
    }

    public int GetCityId(CityLayout city) => WorldLayoutData.GetCityId(city);
    public bool IsFirstCityLevel(int levelNumber) => WorldLayoutData.IsFirstCityLevel(levelNumber, out _);
}
