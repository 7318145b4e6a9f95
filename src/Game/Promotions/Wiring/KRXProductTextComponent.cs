using Game.Promotions.Layouts;

namespace Game.Promotions.Wiring;

/// <summary>Those of <see cref="ProductInfoOperation"/>, by the same numbers, and how long endless lives last.</summary>
public enum KRXProductInfoOperation
{
    None = -1,
    GetPrice,
    GetTransactionDescription,
    GetProductDescription,
    GetAmount,
    GetUndiscountedPrice,
    GetDiscountPercentage,
    GetDuration,
}

/// <summary>Shows what the <see cref="KRXPromoProductDelegate"/> can tell.</summary>
public abstract class KRXProductTextComponent : ProductText
{
    [Field] private KRXProductInfoOperation operation;

    protected override string Value => operation == KRXProductInfoOperation.GetDuration
        ? ((KRXPromoProductDelegate)PromoManager.Instance.ProductInfoDelegate).GetDuration(ProductId, TransactionId)
        : Ask((ProductInfoOperation)operation);
}
