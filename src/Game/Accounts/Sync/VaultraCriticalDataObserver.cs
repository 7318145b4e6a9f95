using Game.Core;
using Game.Core.Bootstrap;
using Game.Players;

namespace Game.Accounts.Sync;

/// <summary>Tells of a change that is to reach the cloud at once: a prize of the star road. All else waits for the next sync.</summary>
public sealed class VaultraCriticalDataObserver : PreloadedAsset
{
    [Field] private PlayerData playerData;

    public event Action OnCriticalDataDirtyEvent;

    // Not inside the call: the prize is to be in the wallet before a snapshot says that it was collected.
    public override void Initialize() =>
        playerData.StarRoadData.OnPrizeCollectedEvent += _ => EngineThreadDispatcher.Invoke(() => OnCriticalDataDirtyEvent?.Invoke(), runImmediately: false);
}
