/*
 * Fills a text with one value that the product info delegate gives for a product or a transaction.
 * PromoLayout and PromoSetComponent store ids here and then call ReloadComponent, which reads
 * Value, builds the text and hands it to SetComponentText. Setting an id alone changes nothing on
 * screen. A subclass decides what is shown through Value and where it is written through
 * SetComponentText.
 */
using Engine.Interface;
using Game.Promotions.Delegates;

namespace Game.Promotions.Layouts;

public enum ProductInfoOperation
{
    /// <summary>
    /// At -1 it leaves 0 to GetPrice, so an operation that is never set asks for the price; None
    /// gets the empty text in Ask.
    /// </summary>
    None = -1,
    GetPrice,
    GetTransactionDescription,
    GetProductDescription,
    GetAmount,
    GetUndiscountedPrice,
    GetDiscountPercentage,
}

/// <summary>Shows something about a product or a transaction, alone or in the gap of a sentence.</summary>
public abstract class ProductText : ReloadableComponent, IProductComponent
{
    [Field] private string originalString = "";
    [Field] private bool localizeString;
    [Field] private string productId = "";
    [Field] private string transactionId = "";

    /// <summary>The sentence, with {0} for the value; or its key, if <see cref="LocalizeString"/>.</summary>
    public string OriginalString { get => originalString; set => originalString = value; }

    public bool LocalizeString { get => localizeString; set => localizeString = value; }

    protected string ProductId => productId;
    protected string TransactionId => transactionId;

    protected abstract string Value { get; }

    public void SetProductId(string id) => productId = id;

    public void SetTransactionId(string id) => transactionId = id;

    public override void ReloadComponent()
    {
        ILocalizationDelegate words = PromoManager.Instance.LocalizationDelegate;
        string sentence = localizeString ? words.GetLocalizedString(originalString) : originalString, value = Value ?? "";
        // An empty value empties the whole text, so no sentence appears with its gap unfilled; an
        // empty sentence leaves the value alone. "Only {0}" with "5" becomes "Only 5".
        SetComponentText(string.IsNullOrEmpty(sentence) || value == "" ? value : words.ReplaceString(sentence, value));
        IsReady = true;
    }

    protected abstract void SetComponentText(string text);

    /// <summary>
    /// Only GetAmount needs both ids. GetProductDescription uses the product alone and the others
    /// the transaction alone, so a price can be shown while the product id is empty.
    /// </summary>
    protected string Ask(ProductInfoOperation operation)
    {
        IProductInfoDelegate info = PromoManager.Instance.ProductInfoDelegate;
        return operation switch
        {
            ProductInfoOperation.GetPrice => info.GetPrice(transactionId),
            ProductInfoOperation.GetTransactionDescription => info.GetTransactionDescription(transactionId),
            ProductInfoOperation.GetProductDescription => info.GetProductDescription(productId),
            ProductInfoOperation.GetAmount => info.GetAmount(productId, transactionId),
            ProductInfoOperation.GetUndiscountedPrice => info.GetUndiscountedPrice(transactionId),
            ProductInfoOperation.GetDiscountPercentage => info.GetDiscountPercentage(transactionId),
            _ => "",
        };
    }
}

/// <summary>Shows what any <see cref="IProductInfoDelegate"/> can tell.</summary>
public abstract class ProductTextComponent : ProductText
{
    [Field] private ProductInfoOperation operation;

    public ProductInfoOperation Operation { get => operation; set => operation = value; }

    protected override string Value => Ask(operation);
}

/// <summary>Writes into the label beside it.</summary>
public sealed class ProductEngineTextComponent : ProductTextComponent
{
    protected override void SetComponentText(string text) => GetComponent<Label>().Text = text;
}
