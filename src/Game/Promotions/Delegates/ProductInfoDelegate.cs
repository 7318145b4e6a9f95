/*
 * Answers what layouts ask about products and transactions. The default knows no shop: its text
 * methods return the same bracketed word for every id, null included, and its product list is
 * empty rather than null, so that callers can loop over it.
 */
namespace Game.Promotions.Delegates;

/// <summary>What layouts say about products and transactions. What is not known is answered with a word in brackets.</summary>
public interface IProductInfoDelegate
{
    string GetPrice(string transactionId);

    string GetTransactionDescription(string transactionId);

    string GetProductDescription(string productId);

    string GetAmount(string productId, string transactionId);

    string GetUndiscountedPrice(string transactionId);

    string GetDiscountPercentage(string transactionId);

    IReadOnlyList<string> GetTransactionProductIds(string transactionId);
}

public class DefaultProductInfoDelegate : IProductInfoDelegate
{
    public virtual string GetPrice(string transactionId) => "[Price]";

    public virtual string GetTransactionDescription(string transactionId) => "[TransactionDesc]";

    public virtual string GetProductDescription(string productId) => "[ProductDesc]";

    public virtual string GetAmount(string productId, string transactionId) => "[Amount]";

    /// <summary>
    /// Unlike the methods above, this one and the next are not virtual; a subclass changes them for
    /// callers of the interface only by implementing that interface again.
    /// </summary>
    public string GetUndiscountedPrice(string transactionId) => "[UndiscountedPrice]";

    public string GetDiscountPercentage(string transactionId) => "[DiscountPercentage]";

    public virtual IReadOnlyList<string> GetTransactionProductIds(string transactionId) => [];
}
