using Game.Configuration;
using Game.Configuration.Tables;
using Game.Economy;
using Game.Matches.Rules.Rewards;
using Game.Progression.Boxes;
using Game.Variables;

namespace Game.Progression.DailyBonus;

/// <summary>Fills the box of a day. Whoever failed often of late finds more of what helps.</summary>
public sealed class DailyBonusRewardHandler : DataAsset
{
    [Field] private IntVariable consecutiveDailyBonusCollectVariable;
    [Field] private IntVariable failsCounterVariable;
    [Field] private FailsCounterSettingsEntityObserver failsCounterSettingsEntityObserver;
    [Field] private TransactionContext dailyBonusContext;

    /// <summary>The chances as they stood at the last daily box. The boxes on the road are filled by them too.</summary>
    private RewardProbabilityHelper.RewardChanceEntry[] rewardChanceEntries;

    /// <summary>Whether the tables say what is in a box.</summary>
    public static bool CanFillBoxes => ConfigurationService.Get<DailyBonusBoxes>().Count > 1 && ConfigurationService.Get<DailyBonusCoinPrizes>().Count > 0;

    /// <summary>The two kinds of box take turns: 0 on the odd days of a streak, 1 on the even ones.</summary>
    public static int GetBoxIndex(int streak) => streak % 2 == 0 ? 1 : 0;

    public static string GetBoxName(int streak) => GetBox(streak).Key;

    public static long GetCoinReward()
    {
        DailyBonusCoinPrizes prizes = ConfigurationService.Get<DailyBonusCoinPrizes>();
        return prizes.GetAt(RandomNumbers.Range(0, prizes.Count)).Value.CoinsReward;
    }

    /// <summary>A new box for the day of the streak that the player is on.</summary>
    public RewardBoxData GetReward()
    {
        rewardChanceEntries = null;
        DailyBonusBoxe kind = GetBox(consecutiveDailyBonusCollectVariable.Value);
        bool hasCoins = RandomNumbers.Value <= kind.FirstPrizeCoinChance;
        RewardBoxData box = new(BoxRewardType.Random, dailyBonusContext) { BoxName = kind.Key, Coins = hasCoins ? GetCoinReward() : 0 };
        box.AddConsumables(GetRandomConsumables(hasCoins ? kind.NumPrizes - 1 : kind.NumPrizes));
        return box;
    }

    /// <summary>Draws products, each anew. If the table gives none a chance, there are none.</summary>
    public string[] GetRandomConsumables(int amount)
    {
        rewardChanceEntries ??= ProcessRewardProbabilities();
        if (rewardChanceEntries is not [.., { MaximumChance: > 0 } last]) return [];

        // The shares may add up to a hair less than 1.
        return [.. Enumerable.Range(0, Math.Max(0, amount))
            .Select(_ => RewardProbabilityHelper.Draw(rewardChanceEntries, RandomNumbers.Value) ?? last.RewardId)];
    }

    private static DailyBonusBoxe GetBox(int streak) => ConfigurationService.Get<DailyBonusBoxes>().GetAt(GetBoxIndex(streak)).Value;

    private RewardProbabilityHelper.RewardChanceEntry[] ProcessRewardProbabilities()
    {
        int fails = Math.Clamp(failsCounterVariable.Value + 1, 0, failsCounterSettingsEntityObserver.Entity.Max);
        IEnumerable<DailyBonusWeight> weights = ConfigurationService.Get<DailyBonusWeights>().Values;
        return RewardProbabilityHelper.ProcessRewardProbabilities(
            [.. weights.Select(static row => new RewardProbabilityHelper.RewardWeight(row.Key, row.FixedChanceRate, row.VariableChanceRate))], fails);
    }
}
