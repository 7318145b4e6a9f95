using Game.Economy;
using Game.Economy.Lives;

namespace Game.Map.Cities;

/// <summary>What waits above the gate of a city: full lives, and the coins that the album pays for the city before.</summary>
public sealed class CityPrize : Behaviour
{
    /// <summary>Giving it twice does no harm.</summary>
    public static void Give() => LivesService.Instance.RefillLives(TransactionsContextKeys.WORLD_TOUR_CITY_COMPLETED);
}
