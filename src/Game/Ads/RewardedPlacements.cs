using Game.Economy;
using Game.Economy.Lives;

namespace Game.Ads;

/// <summary>A film for a life, while one is missing.</summary>
public sealed class FreeLifeRewardVideoAdPlacement : RewardVideoAdPlacement
{
    public override bool IsMeetingAdSpecificRequirements() => !LivesService.Instance.IsFull;

    public override string RequirementsToString() => base.RequirementsToString() + $"Lifes not full :{IsMeetingAdSpecificRequirements()}\n";
}

/// <summary>A film for one more shot, for a player who owns none.</summary>
public sealed class OutOfTurnsRewardedVideoAdPlacement : RewardVideoAdPlacement
{
    [Field] private WalletProductVariable extraShotsConsumables;

    public override bool IsMeetingAdSpecificRequirements() => extraShotsConsumables.Value <= 0;

    public override string RequirementsToString() => base.RequirementsToString() + $"No extra shots: {IsMeetingAdSpecificRequirements()}\n";
}

/// <summary>A film that is always on offer, so that designers need not qualify for it.</summary>
public sealed class RewardVideoAdPlacementTest : RewardVideoAdPlacement
{
    public override bool IsMeetingAllRequirements() => true;
}
