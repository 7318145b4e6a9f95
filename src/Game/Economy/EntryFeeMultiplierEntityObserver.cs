using Game.Configuration;
using Game.Configuration.Tables;
using Game.Economy.Wallets;

namespace Game.Economy;

/// <summary>Reckons what levels cost while their fees are changed.</summary>
public sealed class EntryFeeMultiplierEntityObserver : EntityObserver<EntryFeeMultiplier, EntryFeeMultiplierEntity, string>
{
    private float Factor => Entity.Value switch
    {
        "Multiplier1" => Entity.Multiplier1,
        "Multiplier2" => Entity.Multiplier2,
        _ => 1,
    };

    public int GetMultipliedValue(int baseValue) => (int)(Factor * baseValue);
    public int GetMultipliedValue(long baseValue) => GetMultipliedValue((int)baseValue);

    /// <summary>What the player saves.</summary>
    public int GetDifference(int baseValue) => baseValue - GetMultipliedValue(baseValue);

    /// <summary>The coins that these transactions cost in the catalogue.</summary>
    public long GetOriginalCost(IEnumerable<string> transactionIds) =>
        EconomyWrapper.GetTransactions(transactionIds).Sum(static transaction => Math.Max(0, EconomyWrapper.CoinPrice(transaction)));

    public bool CanAfford(long coins) => EconomyWrapper.GetProductAmountInWallet(EconomyWrapper.CoinProduct()) >= coins;

    /// <summary>Gives coins, or takes them when the amount is below zero.</summary>
    public void Compensate(long amount)
    {
        if (WalletServiceProvider.Implementation is not IChangeableWallet wallet) return;
        ProductAmount coins = new(EconomyWrapper.CoinProduct(), Math.Abs(amount));
        if (amount < 0) wallet.Debit([coins]);
        else wallet.Credit([coins]);
    }

    /// <summary>Settles the difference between the catalogue's fee and the changed one, if the player can pay the latter.</summary>
    public void CheckIfNeedCompensation(IEnumerable<string> transactionIds)
    {
        int fee = (int)GetOriginalCost(transactionIds);
        if (CanAfford(GetMultipliedValue(fee))) Compensate(GetDifference(fee));
    }
}
