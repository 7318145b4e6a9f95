using Game.Configuration.Tables;

namespace Game.Matches.Rules.Rewards;

/// <summary>A weighted draw whose weights grow with the player's failures.</summary>
public static class RewardProbabilityHelper
{
    public readonly record struct RewardWeight(string Key, float FixedChanceRate, float VariableChanceRate);

    /// <param name="MaximumChance">The upper end of the reward's share of 0 to 1.</param>
    public readonly record struct RewardChanceEntry(string RewardId, float MaximumChance);

    public static RewardChanceEntry[] ProcessRewardProbabilities(IEnumerable<PocketRewardsWeight> weights, int failsCounter) =>
        ProcessRewardProbabilities(
            [.. weights.Select(weight => new RewardWeight(weight.Key, weight.FixedChanceRate, weight.VariableChanceRate))], failsCounter);

    public static RewardChanceEntry[] ProcessRewardProbabilities(IReadOnlyList<RewardWeight> weights, int failsCounter)
    {
        float Weigh(RewardWeight weight) => weight.FixedChanceRate + weight.VariableChanceRate * failsCounter;
        float all = weights.Sum(Weigh), sum = 0;
        return [.. weights.Select(weight => new RewardChanceEntry(weight.Key, all == 0 ? 0 : (sum += Weigh(weight)) / all))];
    }

    /// <summary>The reward whose share holds a number from 0 to 1, or null. A reward without weight is never drawn.</summary>
    public static string Draw(RewardChanceEntry[] entries, float value)
    {
        float from = 0;
        foreach (RewardChanceEntry entry in entries)
        {
            if (entry.MaximumChance > from && value <= entry.MaximumChance) return entry.RewardId;
            from = entry.MaximumChance;
        }
        return null;
    }
}
