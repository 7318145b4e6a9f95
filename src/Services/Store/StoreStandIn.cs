using System.Collections.Concurrent;
using Engine.Running;
using Game.Core;
using Game.Purchases;
using Services.StandIns;

namespace Services.Store;

/// <summary>The store's plug-in, without money. It keeps what was paid for until the game has finished it, also across a kill.</summary>
public sealed class StoreStandIn : StandIn, IPluginObject
{
    private const int FailedCode = 6;

    private readonly ConcurrentDictionary<string, StoreProduct> registered = [];
    private readonly Lock fileLock = new();
    private IPluginObject game;
    private bool hasCaughtUp;

    private static string PurchasesFile => $"{DeviceInfo.UniqueId}.json";

    public object Call(string method, params object[] arguments) => (method, arguments) switch
    {
        ("new", [_, IPluginObject providerDelegate]) => game = providerDelegate,
        ("new", []) => new Dictionary<string, object>(),
        ("registerProvider", _) => true,
        ("registerProducts", [string[] lasting, string[] consumable, string[] subscriptions]) => Register([.. lasting, .. consumable, .. subscriptions]),
        ("performPurchase", [string productId, _]) => (int)Offer(productId),
        ("finishTransaction", [string token, string payload]) => Answer(() => Finish(token, payload)),
        ("finishTransaction", [IDictionary<string, object> purchase, string payload]) => Answer(() => Finish((string)purchase["_token"], payload)),
        ("isProductInHistory", [string productId]) => ReadPurchases().Exists(kept => kept.ProductId == productId),
        ("restorePurchases", []) => Answer(Restore),
        ("forceUpdate", []) => Answer(DeliverUnfinished),
        ("getPrice", [string productId]) => registered.GetValueOrDefault(productId)?.Price ?? 0,
        ("getCurrencyCode", [string productId]) => registered.GetValueOrDefault(productId)?.Currency ?? "",
        ("getPriceString", [string productId]) => registered.GetValueOrDefault(productId)?.PriceText ?? "",
        _ => throw new MissingMethodException(Name, method),
    };

    protected override void Connect()
    {
        Plugins.Register(InAppPurchasesBindings.InAppPurchasesClass, this);
        Plugins.Register(InAppPurchasesBindings.GoogleProviderClass, this);
        Plugins.Register(InAppPurchasesBindings.TransactionClass, this);
    }

    private object Answer(Action answer)
    {
        Later(answer);
        return null;
    }

    private bool Register(string[] productIds)
    {
        if (Condition == Condition.Offline) return false;
        Later(() =>
        {
            if (Condition == Condition.Failing)
            {
                game.Call("registerProductsFailed", string.Join(InAppPurchasesBindings.FLAT_LIST_SEPARATOR, productIds));
                return;
            }
            foreach (string id in productIds)
                if (StoreProduct.Find(id, Setting("currency") ?? "USD") is { } known) registered[id] = known;
            if (!hasCaughtUp) DeliverUnfinished(); // before anything can be bought, or it might be paid again
            hasCaughtUp = true;
            game.Call("registerProductsComplete", string.Join(InAppPurchasesBindings.FLAT_LIST_SEPARATOR, productIds.Where(registered.ContainsKey)));
        });
        return true;
    }

    private PurchaseRequestResult Offer(string productId)
    {
        if (!registered.TryGetValue(productId, out StoreProduct product)) return PurchaseRequestResult.Invalid;
        if (Condition == Condition.Offline) return PurchaseRequestResult.Error;
        MainThread.Post(() => StandInSheet.Open<StoreSheet>("StoreSheet").Show(product, choice => Conclude(product, choice)));
        return PurchaseRequestResult.OK;
    }

    private void Conclude(StoreProduct product, StoreChoice choice)
    {
        if (choice == StoreChoice.Cancel) Later(() => game.Call("purchaseCancelled", product.Id));
        else if (choice == StoreChoice.Fail || Condition is Condition.Failing or Condition.Offline)
            Later(() => game.Call("purchaseFailed", product.Id, FailedCode, "The test store failed, as it was told to."));
        else
        {
            Purchase purchase = new(Guid.NewGuid().ToString("N"), product.Id, product.IsConsumable, (Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds);
            Task<string> paying = Task.Run(() => Change(purchases => purchases.Add(purchase))); // at once, however slow the answer is
            Later(() =>
            {
                if (paying.Result is { } fault) game.Call("purchaseFailed", product.Id, FailedCode, fault);
                else game.Call("purchaseComplete", purchase.ToFields(isRestore: false));
            });
        }
    }

    private void Finish(string token, string payload)
    {
        if (ReadPurchases().Find(purchase => purchase.Token == token) is not { } paid) return;
        string fault = Change(purchases =>
        {
            purchases.Remove(paid);
            if (!paid.IsConsumable) purchases.Add(paid with { IsFinished = true });
        });
        if (fault == null) game.Call("finishPurchaseComplete", paid.ProductId, payload);
        else game.Call("finishPurchaseFailed", paid.ProductId, fault);
    }

    private void Restore()
    {
        if (Condition is Condition.Failing or Condition.Offline)
        {
            game.Call("restorePurchasesFailed", "The test store cannot be reached.");
            return;
        }
        foreach (Purchase owned in ReadPurchases().Where(static purchase => purchase.IsFinished))
            game.Call("purchaseRestored", owned.ToFields(isRestore: true));
        game.Call("restorePurchasesComplete");
    }

    private void DeliverUnfinished()
    {
        foreach (Purchase paid in ReadPurchases().Where(static purchase => !purchase.IsFinished))
            game.Call("purchaseComplete", paid.ToFields(isRestore: false));
    }

    private List<Purchase> ReadPurchases()
    {
        lock (fileLock) return Recall<List<Purchase>>(PurchasesFile, []);
    }

    /// <returns>Why the disk does not take it, or null.</returns>
    private string Change(Action<List<Purchase>> change)
    {
        lock (fileLock)
        {
            List<Purchase> purchases = ReadPurchases();
            change(purchases);
            try
            {
                Remember(PurchasesFile, purchases);
                return null;
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
            {
                return fault.Message;
            }
        }
    }

    private sealed record Purchase(string Token, string ProductId, bool IsConsumable, double Date, bool IsFinished = false)
    {
        public Dictionary<string, object> ToFields(bool isRestore) => new()
        {
            ["_token"] = Token,
            ["_productId"] = ProductId,
            ["_receiptData"] = $$"""{"productId":"{{ProductId}}","purchaseToken":"{{Token}}"}""",
            ["_signature"] = "test-store",
            ["_orderId"] = $"TEST.{Token[..12]}",
            ["_purchaseDate"] = Date,
            ["_subscriptionExpirationDate"] = -1.0,
            ["_isRestore"] = isRestore,
            ["_isPendingPayment"] = false,
        };
    }
}
