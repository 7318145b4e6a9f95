using Game.Accounts.Sync;
using Game.Configuration.Tables;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Players;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Accounts.Prompts;

/// <summary>Gives the welcome for connecting, once. A login that had an account already has had it there.</summary>
public sealed class AwardFBRewardCommand : Command
{
    [Field] private BundleRewardsEntityObserver loginRewardBundle;
    [Field] private BoolVariable hasAwardedFBLoginReward;
    [Field] private BoolVariable hasLinkConflict;
    [Field] private PlayerData playerData;
    [Field] private TransactionContext transactionContextFB;
    [Field] private GameSession gameSession;

    public IBundle GetRewardBundle() => loginRewardBundle.Entity is { } row ? EconomyWrapper.GetBundle(row.BundleId) : null;

    /// <summary>The coins in it.</summary>
    public long GetRewardAmount() => GetRewardBundle()?.GetAmount(EconomyWrapper.CoinProduct()) ?? 0;

    public override void Execute() => Execute(null, null);

    public void Execute(Action onSuccess, Action onFailure) => (TryAward() ? onSuccess : onFailure)?.Invoke();

    private bool TryAward()
    {
        if (hasLinkConflict.Value) hasAwardedFBLoginReward.Value = true;
        if (hasAwardedFBLoginReward.Value) return false;
        IBundle bundle = GetRewardBundle();
        if (bundle == null) Log.Error("Invalid Bundle for Facebook Login reward");
        if (!EconomyWrapper.AwardBundle(bundle, transactionContextFB)) return false;
        hasAwardedFBLoginReward.Value = true;
        playerData.Save();
        gameSession.Sync(forceSync: true); // the next thing that many do is to connect their other device
        return true;
    }
}
