using Game.Variables;

namespace Game.Economy;

/// <summary>How much of a product the player owns. Until there is a wallet, it is kept here.</summary>
public sealed class WalletProductVariable : LongVariable
{
    public bool Credit(long amount, TransactionContext context)
    {
        Value += amount;
        return true;
    }

    /// <summary>Answers whether there was enough.</summary>
    public bool Debit(long amount)
    {
        if (Value < amount) return false;
        Value -= amount;
        return true;
    }
}
