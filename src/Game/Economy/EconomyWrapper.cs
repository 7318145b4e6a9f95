namespace Game.Economy;

/// <summary>Prices and purchases. Until there is a catalogue, nothing has a price.</summary>
public static class EconomyWrapper
{
    /// <summary>The coins that a transaction costs, or -1 if there is no such transaction.</summary>
    public static long CoinPrice(string transactionId) => -1;
}
