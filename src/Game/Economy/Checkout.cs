using Game.Economy.Catalogue;

namespace Game.Economy;

/// <summary>The transactions that are being paid in the store. Their prices rest until its answer is there, so that nobody pays twice.</summary>
public static class Checkout
{
    private static readonly PerRun<List<string>> underWay = new(static () => []);
    private static readonly PerRun<Action> changed = new();

    /// <summary>A purchase has begun or ended.</summary>
    public static event Action Changed
    {
        add => changed.Value += value;
        remove => changed.Value -= value;
    }

    /// <summary>Whether the player is just buying something, perhaps in the store's own window.</summary>
    public static bool IsOpen => underWay.Value.Count > 0;

    public static bool IsUnderWay(string transactionId) => underWay.Value.Contains(transactionId);

    internal static async Task<TransactionResult> Pay(ITransaction transaction)
    {
        underWay.Value.Add(transaction.TextId);
        Guard.CallEach(changed.Value);
        try
        {
            return await EclServiceProvider.Implementation.StartTransaction(transaction);
        }
        finally
        {
            underWay.Value.Remove(transaction.TextId);
            Guard.CallEach(changed.Value);
        }
    }
}
