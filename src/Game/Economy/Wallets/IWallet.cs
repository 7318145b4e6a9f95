using Game.Economy.Catalogue;

namespace Game.Economy.Wallets;

/// <summary>How much the player owns of each product.</summary>
public interface IWallet
{
    /// <summary>Raised on the main thread after every change.</summary>
    event Action<IWallet, IReadOnlyCollection<ProductAmountChange>> OnChanged;

    /// <summary>0 for a product that the wallet never held.</summary>
    long GetAmount(IProduct product);

    IReadOnlyCollection<ProductAmount> GetAllAmounts();
}

public interface IChangeableWallet : IWallet
{
    /// <summary>Takes and gives, or does nothing and answers false: when an amount is below zero, or the wallet holds too little.</summary>
    bool DebitAndCredit(IEnumerable<ProductAmount> debits, IEnumerable<ProductAmount> credits, out IReadOnlyCollection<ProductAmountChange> changes);

    bool Debit(IEnumerable<ProductAmount> debits) => DebitAndCredit(debits, [], out _);
    bool Credit(IEnumerable<ProductAmount> credits) => DebitAndCredit([], credits, out _);

    /// <summary>From now on a debit may take more of this product than there is.</summary>
    void AllowNegativeAmount(IProduct product);
}

public sealed record ProductAmount(IProduct Product, long Amount);

public sealed record ProductAmountChange(IProduct Product, long FromAmount, long ToAmount)
{
    public long DeltaAmount => ToAmount - FromAmount;
}
