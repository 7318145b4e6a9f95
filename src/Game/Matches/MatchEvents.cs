namespace Game.Matches;

/// <summary>Raised when a shot is to be taken back without charge for the undo, though its turn is spent.</summary>
public sealed class ResetOnPottedCueBallEvent : DataAsset
{
    public event Action OnResetOnPottedCueBallEvent;

    public void ResetOnPottedCueBall() => OnResetOnPottedCueBallEvent?.Invoke();
}

/// <summary>
/// Raised with every amount of coins that comes or goes for good while a match runs, coins spent below zero. An undo then
/// leaves that money alone. Transactions of the catalogue count by themselves.
/// </summary>
public sealed class PermanentCoinMovementEvent : DataAsset
{
    public event Action<long> OnPermanentCoinMovementEvent;

    public void PermanentCoinMovement(long amount) => OnPermanentCoinMovementEvent?.Invoke(amount);
}

/// <summary>Raised when the player has got new turns after the last was played.</summary>
public sealed class ExtraShotsEventDelegate : DataAsset
{
    public event Action OnExtraShotsPurchasedOnOutOfTurnsEvent;

    public void ExtraShotsPurchasedOnOutOfTurns() => OnExtraShotsPurchasedOnOutOfTurnsEvent?.Invoke();
}
