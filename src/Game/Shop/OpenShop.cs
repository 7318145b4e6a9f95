/*
 * Opens the shop at once if the products are registered, and otherwise runs Connect, which
 * registers them behind a connection state and then decides between shop and failure popup. The
 * isConnecting flag keeps a second press from starting another registration.
 */
using System.Collections;
using Game.Core;
using Game.Economy;
using Game.Promotions;
using Game.States;
using Game.UI.Popups;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Shop;

/// <summary>Opens the shop once the store has told its prices, or says that the store cannot be reached.</summary>
public sealed class OpenShop : Command
{
    [Field] private KRXShopSettings shopSettings;
    [Field] private StateIdentifier tryShopConnectionState;
    [Field] private Popup shopConnectionFailedPopup;
    [Field] private PromoTransactionContext promoTransactionContext;
    [Field] private TransactionContext shopTransactionContext;

    /// <summary>Another title is for one try, whatever comes of it.</summary>
    [Field] private BoolVariable showAlternativeShopName;

    private bool isConnecting;

    public override void Execute()
    {
        if (isConnecting) return;
        promoTransactionContext.Value = shopTransactionContext;
        if (EconomyWrapper.AreProductsRegistered) shopSettings.LoadShop();
        else CoroutineSurrogate.StartCoroutine(Connect());
    }

    private IEnumerator Connect()
    {
        isConnecting = true;
        tryShopConnectionState.Enter();
        Task registration = EconomyWrapper.RegisterInAppPurchases();
        yield return registration;
        // The fault is logged rather than thrown, so that the steps below still run; otherwise
        // isConnecting would stay true and block later tries. Whether the shop opens depends on
        // AreProductsRegistered, not on the fault.
        if (registration.Exception is { } fault) Log.Exception(fault.GetBaseException());
        isConnecting = false;

        tryShopConnectionState.Exit();
        if (EconomyWrapper.AreProductsRegistered) shopSettings.LoadShop();
        else
        {
            // ShopPopup clears its flag when it begins, but it does not open on this path.
            showAlternativeShopName.Value = false;
            Popup.Open(shopConnectionFailedPopup);
        }
    }
}
