using Game.Configuration;
using Game.Configuration.Tables;
using Game.Economy;
using Game.Players;

namespace Game.Progression.Cities;

/// <summary>The two gifts of coins that each city has: one when it is conquered, and after that one for all its stars.</summary>
public sealed class CityRewards : DataAsset
{
    [Field] private PlayerData playerData;
    [Field] private CollectedCitiesRewards collectedCitiesRewards, collectedCitiesStarsRewards;
    [Field] private WalletProductVariable coinsWallet;

    public bool IsFirstCollected(CityPolaroidData city) => collectedCitiesRewards.Contains(city.Index);

    public bool AreBothCollected(CityPolaroidData city) => IsFirstCollected(city) && collectedCitiesStarsRewards.Contains(city.Index);

    /// <summary>A gift that the tables do not know waits until they do.</summary>
    public bool IsWaiting(CityPolaroidData city) =>
        city.Conquered && (!IsFirstCollected(city) || city.HasAllStars && !AreBothCollected(city)) && FindNextGift(city) != null;

    /// <summary>The coins of the city's next gift.</summary>
    public int GetCoins(CityPolaroidData city) => FindNextGift(city)?.Coins ?? 0;

    /// <summary>Gives the gift that waits, and answers whether there was one.</summary>
    public bool CreditCoins(CityPolaroidData city)
    {
        if (!IsWaiting(city) || !coinsWallet.Credit(GetCoins(city), TransactionsContextKeys.WORLD_TOUR_CITY_COMPLETED)) return false;
        (IsFirstCollected(city) ? collectedCitiesStarsRewards : collectedCitiesRewards).Add(city.Index);
        playerData.Save();
        return true;
    }

    private WorldTourSetting FindNextGift(CityPolaroidData city) =>
        ConfigurationService.Get<WorldTourSettings>().GetValueOrDefault(IsFirstCollected(city) ? "completeCityStarsReward" : "completeCityReward");
}
