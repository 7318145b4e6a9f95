using Game.Accounts.Sync;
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
    [Field] private GameSession gameSession;

    public bool IsFirstCollected(CityPolaroidData city) => collectedCitiesRewards.Contains(city.Index);

    public bool AreBothCollected(CityPolaroidData city) => IsFirstCollected(city) && collectedCitiesStarsRewards.Contains(city.Index);

    /// <summary>A gift that the tables do not know waits until they do.</summary>
    public bool IsWaiting(CityPolaroidData city) =>
        city.Conquered && (!IsFirstCollected(city) || city.HasAllStars && !AreBothCollected(city)) && FindGift(IsFirstCollected(city)) != null;

    /// <summary>The coins of the city's next gift.</summary>
    public int GetCoins(CityPolaroidData city) => FindGift(IsFirstCollected(city))?.Coins ?? 0;

    /// <summary>Gives the gift that waits, and answers whether there was one.</summary>
    public bool CreditCoins(CityPolaroidData city)
    {
        if (!IsWaiting(city) || !coinsWallet.Credit(GetCoins(city), TransactionsContextKeys.WORLD_TOUR_CITY_COMPLETED)) return false;
        (IsFirstCollected(city) ? collectedCitiesStarsRewards : collectedCitiesRewards).Add(city.Index);
        playerData.Save();
        gameSession.SyncAfterFrame();
        return true;
    }

    /// <summary>One of the two gifts, or null if the tables do not know it, or not even coins.</summary>
    public static WorldTourSetting FindGift(bool isForAllStars) => EconomyWrapper.CoinProduct() == null
        ? null : ConfigurationService.Get<WorldTourSettings>().GetValueOrDefault(isForAllStars ? "completeCityStarsReward" : "completeCityReward");
}
