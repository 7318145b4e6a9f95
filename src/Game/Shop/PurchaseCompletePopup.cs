/*
 * Shows the popup on activation and, when it begins, hands the id of the completed transaction to
 * the text and to the product list.
 */
using Game.Promotions;
using Game.Promotions.Wiring;
using Game.UI.Popups;

namespace Game.Shop;

/// <summary>Tells what the offer that was just bought has given.</summary>
public sealed class PurchaseCompletePopup : Popup
{
    [Field] private KRXProductTextComponent transactionComponent;
    [Field] private PurchaseCompleteListAdapter listAdapter;

    protected override bool UseCustomExit => false;

    protected override void Activate()
    {
        base.Activate();
        ShowPopup();
    }

    protected override void Begin()
    {
        // Read once, so the settings must hold the id before the popup begins.
        string transactionId = KRXPurchaseCompleteSettings.Instance.TransactionId;
        transactionComponent.SetTransactionId(transactionId);
        transactionComponent.ReloadComponent();
        listAdapter.Show(transactionId);
    }
}
