namespace Game.Purchases;

/// <summary>A purchase that the store has delivered.</summary>
public record Transaction(string ProductId, bool IsRestore, string UserData)
{
    public string TransactionId { get; init; }
    public Receipt Receipt { get; init; } = new StubReceipt();
    public DateTime? PurchaseDate { get; init; }
    public DateTime? SubscriptionExpirationDate { get; init; }

    /// <summary>Neither token nor receipt belongs in a log.</summary>
    public sealed override string ToString() => ProductId;
}

public sealed record GooglePlayTransaction(string ProductId, bool IsRestore, string OrderId, bool IsPendingPayment) : Transaction(ProductId, IsRestore, null);

/// <param name="OriginalTransactionId">The first purchase of a product that was renewed or restored.</param>
public sealed record AppleTransaction(string ProductId, bool IsRestore, string OriginalTransactionId) : Transaction(ProductId, IsRestore, null);

/// <summary>The store's proof of a purchase.</summary>
public interface Receipt;

public sealed record GooglePlayReceipt(string Data, string Signature) : Receipt;

public sealed record AppleReceipt(byte[] Data) : Receipt;

/// <summary>Stands where a purchase has no receipt.</summary>
public sealed class StubReceipt : Receipt
{
    public const string Data = "stub_receipt", Signature = "stub_signature";
}
