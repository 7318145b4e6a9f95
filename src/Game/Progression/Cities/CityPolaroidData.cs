using Game.Levels;

namespace Game.Progression.Cities;

/// <summary>How far the player has come in a city.</summary>
/// <param name="Index">Its place among all cities of the world.</param>
/// <param name="Count">Its stars once it is conquered; before that, its levels that have any.</param>
/// <param name="Total">How many of those there can be; 0 while it is out of reach.</param>
/// <param name="Conquered">Whether all its levels lie behind the player.</param>
public sealed record CityPolaroidData(int Index, CityLayout Layout, TourLayout Tour, int Count, int Total, bool Conquered)
{
    public bool IsLocked => Total == 0;
    public bool HasAllStars => Conquered && Count == Total;
    public string Progress => IsLocked ? "" : $"{Count}/{Total}";

    public static List<CityPolaroidData> ListCities(WorldLayoutData world, ToursData results, int maximumUnlockedLevel)
    {
        List<CityPolaroidData> cities = [];
        foreach (TourLayout tour in world.Tours)
        {
            foreach (CityLayout city in tour.Cities)
            {
                int[] stars = [.. city.Levels.Select(level => results.GetStars(tour.Name, level.LevelNumber))];
                if (!world.HasReachedCity(maximumUnlockedLevel, city)) cities.Add(new(cities.Count, city, tour, 0, 0, false));
                else if (city.Levels[^1].LevelNumber < maximumUnlockedLevel) cities.Add(new(cities.Count, city, tour, stars.Sum(), 3 * stars.Length, true));
                else cities.Add(new(cities.Count, city, tour, stars.Count(static won => won > 0), stars.Length, false));
            }
        }
        return cities;
    }
}
