using Game.Core;
using Game.Economy;
using Game.States;
using Game.Variables;

namespace Game.Promotions;

/// <summary>Where offers and the shop meet.</summary>
public sealed class KRXShopSettings : SingletonAsset<KRXShopSettings>
{
    [Field] private StateIdentifier stateIdentifier;

    public event Action OnShopClosedEvent;

    /// <summary>The popup in which an offer is shown or waits to be; nothing if there is none.</summary>
    public StateIdentifier OfferPopup { private get; set; }

    /// <summary>Whether a lack of coins leads to the shop: not if an offer helps at once. One that waits behind another popup does not.</summary>
    public bool ShouldEnterShop => OfferPopup == null || OfferPopup != StateMachine.Instance.FocusedState && !OfferPopup.MayEnter;

    public void LoadShop() => stateIdentifier.Enter();

    public void InvokeOnShopClosedEvent() => Guard.CallEach(OnShopClosedEvent);
}

/// <summary>Where the purchase of an offer and the popup that tells what it gave meet.</summary>
public sealed class KRXPurchaseCompleteSettings : SingletonAsset<KRXPurchaseCompleteSettings>
{
    [Field] private StateIdentifier stateIdentifier;

    public event Action OnShopTransactionCompletedEvent;

    /// <summary>What was bought last.</summary>
    public string TransactionId { get; private set; } = "";

    public void LoadPurchaseComplete(string transactionId)
    {
        TransactionId = transactionId;
        stateIdentifier.Enter();
    }

    public void InvokeOnShopTransactionCompletedEvent() => Guard.CallEach(OnShopTransactionCompletedEvent);
}

/// <summary>Whether an offer is being bought in the shop or in a popup.</summary>
public sealed class PromoTransactionContext : Variable<TransactionContext>;
