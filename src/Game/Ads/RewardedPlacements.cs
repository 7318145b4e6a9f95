using Game.Economy;

namespace Game.Ads;

/// <summary>A film for one more shot, for a player who owns none.</summary>
public sealed class OutOfTurnsRewardedVideoAdPlacement : RewardVideoAdPlacement
{
    [Field] private WalletProductVariable extraShotsConsumables;

    public override bool IsMeetingAdSpecificRequirements() => extraShotsConsumables.Value <= 0;

    public override string RequirementsToString() => base.RequirementsToString() + $"No extra shots: {IsMeetingAdSpecificRequirements()}\n";
}
