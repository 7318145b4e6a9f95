using Game.Economy;
using Game.Economy.Lives;

namespace Game.Ads;

/// <summary>Gives the life that a film promised, also if the popup that offered it has gone meanwhile.</summary>
public sealed class FreeLifeReward : DataAsset
{
    [Field] private RewardVideoAdPlacement freeLifeAdPlacement;

    protected override void OnAssetEnabled() =>
        freeLifeAdPlacement.OnRewarded += static () => LivesService.Instance.AddLife(TransactionsContextKeys.REWARDED_VIDEO);
}
