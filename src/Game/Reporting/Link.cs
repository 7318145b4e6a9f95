/*
 * Subscribes once to the economy's transactions and to user property events. A transaction becomes
 * either one purchase event or a set of consumable events, and a user property whose name is that
 * of an A/B test sets the player's group in it.
 */
using Game.Analytics;
using Game.Configuration.ABTests;
using Game.Core;
using Game.Economy.Catalogue;
using Game.Economy.Events;
using Game.Economy.Wallets;
using Game.Users;

namespace Game.Reporting;

/// <summary>Joins analytics to the game in both directions: transactions become events, and user properties become A/B groups.</summary>
public sealed class Link : DataAsset, IInitializable
{
    [Field] private InAppPurchaseImplementation inAppPurchaseEvent;
    [Field] private UsedConsumablesImplementation usedConsumableEvent;
    [Field] private string[] virtualCurrencies = ["coin"];

    public void Initialize()
    {
        EclServiceProvider.Implementation.OnTransactionEvent += done => EngineThreadDispatcher.Invoke(() => OnTransactionEvent(done), runImmediately: true);
        EventDispatcher.GlobalInstance.AddSubscriber(UserProperty.EventName, static (_, arguments) => OnUserProperty((UserProperty)arguments[0]), this);
    }

    private void OnTransactionEvent(TransactionEvent done)
    {
        // Returning here keeps the products that a purchase brings from being reported as
        // consumables too.
        if (done is InAppPurchaseTransactionEvent purchase)
        {
            inAppPurchaseEvent.QueueEvent(purchase);
            return;
        }
        // With the default currencies, a transaction that changes coin and one other product
        // queues a single event, for the other product.
        foreach (ProductAmountChange change in done.Changes)
            if (!virtualCurrencies.Contains(change.Product.TextId)) usedConsumableEvent.QueueEvent(change);
    }

    private static void OnUserProperty(UserProperty property)
    {
        // The names must match exactly, including case.
        if (ABTestService.AllTests.Any(test => test.TestName == property.Name)) ABTestService.SetUserGroups((property.Name, property.Value));
    }
}
