using Game.Core;
using Game.Core.Bootstrap;
using Game.Economy.Wallets;
using Game.Players;
using Game.Variables;

namespace Game.Accounts.Sync;

/// <summary>
/// Tells of a change that is to reach the cloud at once: a prize of the star road. Boxes, a city's coins and the welcome ask for their own sync.
/// </summary>
public sealed class VaultraCriticalDataObserver : PreloadedAsset
{
    private const string Coin = "coin", Cue = "cue";

    [Field] private PlayerData playerData;
    [Field] private IntVariable totalStars;
    [Field] private IntVariable maxUnlockedLevel;

    private readonly Dictionary<int, string> cues = [];
    private int lastTotalStars, lastMaxUnlockedLevel;
    private long lastCoins;

    public event Action OnCriticalDataDirtyEvent;

    public override void Initialize()
    {
        WalletServiceProvider.Implementation.OnChanged += OnWalletChanged;
        totalStars.Subscribe(this, stars => lastTotalStars = stars);
        maxUnlockedLevel.Subscribe(this, level => lastMaxUnlockedLevel = level);
        playerData.StarRoadData.OnPrizeCollectedEvent += OnPrizeCollected;
    }

    /// <summary>Forgets what it has seen change. That belongs to a save which has given way to another.</summary>
    public void Reset()
    {
        (lastTotalStars, lastMaxUnlockedLevel, lastCoins) = (0, 0, 0);
        cues.Clear();
    }

    private void OnPrizeCollected(int prize)
    {
        Log.Info($"Prize {prize} goes to the cloud at once. The last changes: level {lastMaxUnlockedLevel}, {lastTotalStars} stars, {lastCoins} coins, "
            + $"cues {string.Join(", ", cues.Values)}");
        // Not inside the call: the prize is to be in the wallet before a snapshot says that it was collected.
        EngineThreadDispatcher.Invoke(() => OnCriticalDataDirtyEvent?.Invoke(), runImmediately: false);
    }

    private void OnWalletChanged(IWallet wallet, IReadOnlyCollection<ProductAmountChange> changes)
    {
        foreach (ProductAmountChange change in changes)
        {
            if (change.Product.TextId == Coin) lastCoins = change.ToAmount;
            if (change.Product.Type == Cue) cues.TryAdd(change.Product.Id, change.Product.TextId);
        }
    }
}
