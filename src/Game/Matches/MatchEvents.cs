namespace Game.Matches;

/// <summary>Raised when a shot is to be taken back without charge for the undo, though its turn is spent.</summary>
public sealed class ResetOnPottedCueBallEvent : DataAsset
{
    public event Action OnResetOnPottedCueBallEvent;

    public void ResetOnPottedCueBall() => OnResetOnPottedCueBallEvent?.Invoke();
}

/// <summary>Raised when the player has got new turns after the last was played.</summary>
public sealed class ExtraShotsEventDelegate : DataAsset
{
    public event Action OnExtraShotsPurchasedOnOutOfTurnsEvent;

    public void ExtraShotsPurchasedOnOutOfTurns() => OnExtraShotsPurchasedOnOutOfTurnsEvent?.Invoke();
}
