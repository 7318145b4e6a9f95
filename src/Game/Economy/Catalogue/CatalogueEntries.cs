using Game.Economy.Wallets;

namespace Game.Economy.Catalogue;

/// <summary>An entry of the catalogue. The game knows it by its text id, such as "coin".</summary>
public interface IBaseEntity : IEquatable<IBaseEntity>
{
    int Id { get; }
    string TextId { get; }
}

/// <summary>Something that a wallet can hold.</summary>
public interface IProduct : IBaseEntity
{
    /// <summary>"currency", "consumable", "cue" and the like.</summary>
    string Type { get; }
    string AnalyticsTag { get; }
}

/// <summary>Products that are given together.</summary>
public interface IBundle : IBaseEntity
{
    IReadOnlyList<ProductAmount> ProductAmounts { get; }

    /// <summary>How much of a product the bundle holds; 0 if it holds none.</summary>
    long GetAmount(IProduct product);
}

/// <summary>What a transaction costs: an <see cref="IProductCost"/> or an <see cref="IInAppPurchaseCost"/>.</summary>
public interface ICost : IBaseEntity;

/// <summary>A cost that is paid from the wallet. Without any products it is free.</summary>
public interface IProductCost : ICost
{
    IReadOnlyList<ProductAmount> ProductAmounts { get; }
}

/// <summary>A cost that is paid with real money, in the store.</summary>
public interface IInAppPurchaseCost : ICost
{
    /// <summary>The store's own id of what it sells.</summary>
    string InAppPurchaseId { get; }
    InAppPurchaseType? Type { get; }

    /// <summary>The price in dollars, for when the store does not tell its own.</summary>
    double? GetAmount();
}

public enum InAppPurchaseType { Consumable = 0, NonConsumable = 1, Subscription = 2 }

/// <summary>A bundle, and what it costs.</summary>
public interface ITransaction : IBaseEntity
{
    IBundle Bundle { get; }
    ICost Cost { get; }
    string AnalyticsTag { get; }
}
