using Game.Economy.Wallets;

namespace Game.Economy;

/// <summary>The coins. Whatever changes them does so for good, but for what a shot wins and its undo takes back.</summary>
public sealed class CoinsWalletProductVariable : WalletProductVariable
{
    [Field] private PermanentCoinMovementEvent permanentCoinMovementEvent;

    private bool isPartOfShot;

    /// <summary>Runs what credits or debits coins as part of a shot or of its undo.</summary>
    public void ChangeWithShot(Action change)
    {
        isPartOfShot = true;
        try
        {
            change();
        }
        finally
        {
            isPartOfShot = false;
        }
    }

    internal override void OnProductChange(ProductAmountChange change)
    {
        if (!isPartOfShot) permanentCoinMovementEvent.PermanentCoinMovement(change.DeltaAmount);
        base.OnProductChange(change);
    }
}

/// <summary>Raised with every amount of coins that comes or goes for good, coins spent below zero. An undo leaves that money alone.</summary>
public sealed class PermanentCoinMovementEvent : DataAsset
{
    public event Action<long> OnPermanentCoinMovementEvent;

    public void PermanentCoinMovement(long amount) => OnPermanentCoinMovementEvent?.Invoke(amount);
}
