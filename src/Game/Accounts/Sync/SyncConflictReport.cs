/*
 * Turns the choice between two saves into analytics events, as if the player had gained or spent
 * the difference. SendAnalyticsEvents sorts the saves into kept and discarded, then gives Report
 * one change for each catalogue product. Report picks the event by the product's type and the sign
 * of the change. Stars are compared separately, after the products.
 */
using Game.Analytics.Events;
using Game.Analytics.Sessions;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Events;
using Game.Economy.Wallets;
using Game.Players;
using Game.Variables;

namespace Game.Accounts.Sync;

/// <summary>Tells analytics what a player gained and lost by keeping one save and not the other.</summary>
public sealed class SyncConflictReport : DataAsset
{
    [Field] private VariableBasedTallyonBusinessLayer businessLayer;
    [Field] private StringVariable tallyonUserId;
    [Field] private TransactionContext conflictResolutionContext;
    [Field] private VirtualCurrencyObtainedImplementation virtualCurrencyObtainedImplementation;
    [Field] private VirtualCurrencyPurchaseImplementation virtualCurrencyPurchaseImplementation;
    [Field] private ProductsObtainedImplementation productsObtainedImplementation;
    [Field] private UsedConsumablesImplementation usedConsumablesImplementation;
    [Field] private StarRoadProgressImplementation starRoadProgressImplementation;
    [Field] private FlowType sourceFlowType;
    [Field] private FlowType sinkFlowType;

    public void SendAnalyticsEvents(TransientPlayerData device, TransientPlayerData cloud, bool isCloudKept)
    {
        businessLayer.ReportSessionChangeDueToConflictResolution(cloud.GetTallyonUserId());
        // Only a kept cloud save brings its user id along; otherwise the variable stays as it is.
        if (isCloudKept) tallyonUserId.Value = cloud.GetTallyonUserId();

        (TransientPlayerData kept, TransientPlayerData discarded) = isCloudKept ? (cloud, device) : (device, cloud);
        // The discarded amount goes in first and the kept one second: a currency at 100 in the
        // discarded save and 250 in the kept one is reported as obtained.
        foreach (IProduct product in EclServiceProvider.Implementation.Products)
            Report(new(product, discarded.GetWalletProductValue(product.TextId), kept.GetWalletProductValue(product.TextId)));
        // Equal stars queue nothing.
        if (kept.GetStars() != discarded.GetStars())
            starRoadProgressImplementation.Queue(conflictResolutionContext, kept.GetStars() > discarded.GetStars() ? sourceFlowType : sinkFlowType);
    }

    private void Report(ProductAmountChange change)
    {
        string context = conflictResolutionContext.Name;
        // A pair without a case sends nothing: a delta of 0, a cue amount that fell, or a type not
        // named here.
        switch (change.Product.Type, change.DeltaAmount)
        {
            case ("currency", > 0):
                virtualCurrencyObtainedImplementation.QueueEvent(change, context);
                break;
            case ("currency", < 0):
                virtualCurrencyPurchaseImplementation.QueueEvent(change.Product.TextId, change.Product.AnalyticsTag, change, context);
                break;
            case ("consumable" or "cue", > 0):
                productsObtainedImplementation.QueueEvent(change, context);
                break;
            case ("consumable", < 0):
                usedConsumablesImplementation.QueueEventConflictResolution(change, context);
                break;
        }
    }
}
