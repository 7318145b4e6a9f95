using Engine.Drawing;
using Game.Accounts.Sync;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Core.Bootstrap;
using Game.Cues;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Consumables;
using Game.Economy.Events;
using Game.Economy.Lives;
using Game.Localization;

namespace Game.Progression.Boxes;

/// <summary>Gives the player what is in a box, puts that on cards, and knows which cues the boxes on the road hold.</summary>
public sealed class BoxRewardService : BootstrapServiceBase<BoxRewardService>
{
    /// <summary>One for each product that a box may hold.</summary>
    [Field] private WalletProductVariable[] wallets = [];
    [Field] private ConsumableVisuals consumableVisuals;
    [Field] private ChangeCueCommand changeCueCommand;
    [Field] private InfiniteLivesConsumableProductCommand infiniteLivesCommand;
    [Field] private BoxInteractionImplementation boxInteraction;
    [Field] private GameSession gameSession;

    public override void Initialize() { }

    /// <summary>Credits a box, unless that was done. A cue is taken in hand, and endless lives begin at once.</summary>
    public void AddRewardToPlayer(RewardBoxData box)
    {
        if (box.Consumed) return;
        box.SetAsConsumed();

        if (box.Coins > 0 && TryGetWallet("coin", out WalletProductVariable coins)) coins.Credit(box.Coins, box.Context);
        foreach (string id in box.Consumables)
            CreditConsumable(id, box.Context);
        foreach (string key in box.BundleKeys)
        {
            EconomyWrapper.AwardBundle(key, box.Context);
            if (box.RewardType == BoxRewardType.Cue && CuesService.TryGetCueDataByBundleKey(key, out CueData cue)) changeCueCommand.Execute(cue);
        }
        boxInteraction.QueueWithProductIdAndContext(box.BoxName, box.Context);
        gameSession.SyncAfterFrame();
    }

    /// <summary>A card for the coins, one for each consumable, and one for each cue.</summary>
    public IEnumerable<BoxCard> GenerateCards(RewardBoxData box)
    {
        if (box.Coins > 0) yield return new(LocalizationKeys.COINS_LABEL.Localize()) { SubTitle = $"{box.Coins}", Sprite = SpriteOf("coins") };

        foreach (string id in box.Consumables)
        {
            string nameKey = ConfigurationService.Get<ProductsLocalization>().GetValueOrDefault(id)?.LocalizationTag ?? id;
            yield return new(LocalizationService.GetLocalizedText(nameKey)) { Count = 1, IconText = GetIconTextForConsumable(id), Sprite = SpriteOf(id) };
        }

        foreach (string id in box.BundleKeys.SelectMany(CuesService.GetCueProductIds))
        {
            if (CuesService.TryGetCueDataByProductId(id, out CueData cue)) yield return new(cue.LocalizedName) { CueIdentifier = id };
            else Log.Error("Cannot find cue with ID " + id);
        }
    }

    public bool IsRewardableCue(CueData cue) => GetCueUnlockLevel(cue) > 0;

    /// <summary>The level, counted from 1, whose box holds a cue; 0 if none does.</summary>
    public int GetCueUnlockLevel(CueData cue) => ConfigurationService.Get<MidCityRewardLevels>()?.Values
        .FirstOrDefault(level => CuesService.GetCueProductIds(level.EclBundleKey).Contains(cue.CueProductId))?.LevelNumber ?? 0;

    private void CreditConsumable(string id, TransactionContext context)
    {
        if (!TryGetWallet(id, out WalletProductVariable wallet)) return;

        IBundle bundle = GetBundleForBoxConsumable(id);
        if (bundle != null) EconomyWrapper.AwardBundle(bundle, context);
        else wallet.Credit(ConfigurationService.Get<ProductUsageMultiplier>()?.GetValueOrDefault(id)?.UsageMultiplier ?? 1, context);
        if (wallet == infiniteLivesCommand.Product) infiniteLivesCommand.StartGift(bundle?.TextId ?? "", context);
    }

    private bool TryGetWallet(string id, out WalletProductVariable wallet)
    {
        wallet = Array.Find(wallets, candidate => candidate.ProductId == id);
        if (wallet == null) Log.Error("Missing Wallet for product ID " + id);
        return wallet != null;
    }

    /// <summary>What is given in place of the plain product, or null.</summary>
    private static IBundle GetBundleForBoxConsumable(string id) =>
        ConfigurationService.Get<DailyBonusWeights>()?.GetValueOrDefault(id)?.EclBundleKey is { Length: > 0 } key ? EconomyWrapper.GetBundle(key) : null;

    private string GetIconTextForConsumable(string id) => id == infiniteLivesCommand.Product.ProductId
        ? LivesService.GetInfiniteLivesDurationText(GetBundleForBoxConsumable(id)?.GetAmount(infiniteLivesCommand.Product.Product) ?? 0)
        : "";

    private Sprite SpriteOf(string name) => consumableVisuals.GetVisualForConsumableByName(name)?.Sprite;
}
