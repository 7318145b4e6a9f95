using Game.Persistence;

namespace Game.Purchases;

/// <summary>What has to be known of purchases after a restart. Callable from every thread.</summary>
internal sealed class PurchaseRecords
{
    private const string Domain = OwnedDomains.Purchases;
    private const string ByTransaction = "TransactionUserData", ByProduct = "productUserData";
    private const string Unreported = "UnreportedPurchases", Reported = "ReportedPurchases";

    private readonly Lock dataLock = new();

    /// <summary>Keeps the caller's data until the store delivers the product. None drops what was kept.</summary>
    public void Expect(string productId, string userData) => Exchange(ByProduct, productId, userData);

    /// <summary>Gives up on a product, and tells the data that was kept for it.</summary>
    public string Forget(string productId) => Exchange(ByProduct, productId, null);

    /// <summary>The purchase with its caller's data, which is its own from now on, however often it is delivered.</summary>
    public Transaction AttachUserData(Transaction purchase)
    {
        lock (dataLock)
        {
            Dictionary<string, string> known = Read(ByTransaction);
            string userData = known.GetValueOrDefault(purchase.TransactionId)
                ?? (purchase is AppleTransaction { OriginalTransactionId: { } original } ? known.GetValueOrDefault(original) : null)
                ?? Forget(purchase.ProductId);
            Exchange(ByTransaction, purchase.TransactionId, userData);
            return purchase with { UserData = userData };
        }
    }

    /// <summary>The store never delivers a finished purchase again. So it is noted whole from before that until the game has heard of it.</summary>
    /// <returns>Whether the note is on disk. If not, the purchase has to stay with the store.</returns>
    public bool MarkUnreported(Transaction purchase)
    {
        Exchange(Unreported, purchase.TransactionId, purchase.ProductId);
        if (purchase is GooglePlayTransaction whole)
        {
            Dictionary<string, object> fields = new(TransactionFields.ConvertToJavaTransaction(whole));
            PersistenceService.Set(purchase.TransactionId, fields, Domain, PersistenceScope.Device);
        }
        if (PersistenceService.WriteNow()) return true;
        Exchange(Unreported, purchase.TransactionId, null);
        return false;
    }

    /// <summary>False if the game has heard of it before.</summary>
    public bool MarkReported(Transaction purchase)
    {
        Exchange(Unreported, purchase.TransactionId, null);
        PersistenceService.Delete(purchase.TransactionId, Domain, PersistenceScope.Device);
        return Exchange(Reported, purchase.TransactionId, purchase.ProductId) == null;
    }

    public IReadOnlyList<Transaction> FindUnreported() =>
        [.. from noted in Read(Unreported)
            let whole = TransactionFields.ConvertToTransaction(Get<Dictionary<string, object>>(noted.Key)) // older notes have none
            let purchase = whole ?? new Transaction(noted.Value, false, null) { TransactionId = noted.Key }
            select purchase with { UserData = Read(ByTransaction).GetValueOrDefault(noted.Key) }];

    private static Dictionary<string, string> Read(string key) => Get<Dictionary<string, string>>(key) ?? [];

    private static T Get<T>(string key) => PersistenceService.Get<T>(key, Domain, PersistenceScope.Device);

    /// <summary>Sets or removes an entry of a stored map, and gives what it was.</summary>
    private string Exchange(string key, string id, string value)
    {
        lock (dataLock)
        {
            Dictionary<string, string> map = Read(key);
            map.Remove(id, out string former);
            if (value != null) map[id] = value;
            if (value != former) PersistenceService.Set(key, map, Domain, PersistenceScope.Device);
            return former;
        }
    }
}
