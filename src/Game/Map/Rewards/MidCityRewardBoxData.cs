using Game.Economy;
using Game.Progression.Boxes;

namespace Game.Map.Rewards;

/// <summary>What is in a box on the road.</summary>
public sealed class MidCityRewardBoxData : RewardBoxData
{
    public MidCityRewardBoxData(BoxRewardType rewardType, TransactionContext context, int levelNumber) : base(rewardType, context)
    {
        BoxName = $"{rewardType.ToString().ToLowerInvariant()}Reward";
        LevelNumber = levelNumber;
    }

    /// <summary>Counted from 1.</summary>
    public int LevelNumber { get; }

    /// <summary>The time for which it stands on the map.</summary>
    public Lifetime Stay { get; } = new();
}
