using Game.Players;
using Game.Variables;

namespace Game.Levels;

/// <summary>All levels of the game: tours of cities of levels, each level with its number in the whole world.</summary>
public sealed class WorldLayoutData : DataAsset
{
    [Field] private bool isAvailable = true;
    [Field(Least = 1)] private TourLayout[] tours = [];

    public bool IsAvailable => isAvailable;
    public IReadOnlyList<TourLayout> Tours => tours;
    public int LastLevelNumber { get; private set; }

    private IEnumerable<CityLayout> Cities => tours.SelectMany(tour => tour.Cities);
    private IEnumerable<LevelSettings> Levels => Cities.SelectMany(city => city.Levels);

    /// <summary>Numbers the levels from 0, tour by tour.</summary>
    public void AssignLevelNumbers()
    {
        int number = 0;
        foreach (LevelSettings level in Levels) level.LevelNumber = number++;
        LastLevelNumber = number - 1;
    }

    /// <summary>How many levels lie before a tour. A tour of another world lies behind all.</summary>
    public int CalculateFirstLevelNumber(TourLayout tour) =>
        tours.TakeWhile(other => other != tour).Sum(before => before.Cities.Sum(city => city.Levels.Count));

    /// <summary>Whether a city begins with this level, and on which tour.</summary>
    public bool IsFirstCityLevel(int levelNumber, out TourLayout tour)
    {
        tour = Array.Find(tours, candidate => candidate.Cities.Any(city => city.Levels.Count > 0 && city.Levels[0].LevelNumber == levelNumber));
        return tour != null;
    }

    /// <summary>How many cities lie wholly behind the player.</summary>
    public int CalculateNumberOfCitiesCompleted(int maxUnlockedLevel)
    {
        int levels = 0;
        return Cities.TakeWhile(city => (levels += city.Levels.Count) <= maxUnlockedLevel).Count();
    }

    public bool HasReachedCity(int maxUnlockedLevel, CityLayout city) =>
        city != null && city.Levels.Count > 0 && maxUnlockedLevel >= city.Levels[0].LevelNumber;

    /// <summary>Where the first city of a tour begins that the player has not reached, or -1.</summary>
    public int GetFirstLevelLockedCity(int maxUnlockedLevel, TourLayout tour)
    {
        foreach (CityLayout city in tour.Cities)
            if (city.Levels.Count > 0 && !HasReachedCity(maxUnlockedLevel, city)) return city.Levels[0].LevelNumber;
        return -1;
    }

    /// <summary>The level with a number, or the last one of the world.</summary>
    public LevelSettings GetLevel(int levelNumber) => TryGetLevel(levelNumber, out LevelSettings level) ? level : Levels.LastOrDefault();

    public bool TryGetLevel(int levelNumber, out LevelSettings level)
    {
        level = Levels.FirstOrDefault(candidate => candidate.LevelNumber == levelNumber);
        return level != null;
    }

    public CityLayout FindCity(LevelSettings level) => tours.Select(tour => tour.FindCity(level)).FirstOrDefault(city => city != null);
    /// <summary>The place of a city among all cities of the world, or -1.</summary>
    public int GetCityId(CityLayout city) => Cities.ToList().IndexOf(city);
    /// <summary>The place of a tour among all tours of the world, or -1.</summary>
    public int GetTourId(TourLayout tour) => Array.IndexOf(tours, tour);

    public TourLayout FindTour(CityLayout city) => Array.Find(tours, tour => tour.Cities.Contains(city));
    public TourLayout FindTour(string tourName) => Array.Find(tours, tour => tour.Name == tourName);
    public TourLayout GetNextTour(TourLayout tour) => GetNeighbour(tour, 1);
    public TourLayout GetPreviousTour(TourLayout tour) => GetNeighbour(tour, -1);

    /// <summary>The tour on which a level is played. What follows the last level belongs to the last tour.</summary>
    public bool TryFindTourWithLevel(int levelNumber, out TourLayout tour)
    {
        tour = FindTour(FindCity(GetLevel(levelNumber)));
        return tour != null;
    }

    /// <summary>How many cities, up to where the player is, have every star.</summary>
    public int CalculateNumberOfCitiesAllStarCompleted(PlayerData player) => CitiesWithAllStars(player).Count();

    /// <summary>The cities, up to where the player is, that have every star. Others may lie between them.</summary>
    public IEnumerable<CityLayout> CitiesWithAllStars(PlayerData player) => Cities
        .TakeWhile(city => HasReachedCity(player.MaximumUnlockedLevel.Value, city))
        .Where(city => city.Levels.All(level => player.ToursData.GetStars(FindTour(city).Name, level.LevelNumber) == 3));

    private TourLayout GetNeighbour(TourLayout tour, int step)
    {
        int index = Array.IndexOf(tours, tour);
        return index < 0 ? null : tours.ElementAtOrDefault(index + step);
    }
}

public sealed class WorldLayoutVariable : Variable<WorldLayoutData>;
