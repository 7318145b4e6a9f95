using Game.Core.Bootstrap;

namespace Game.Economy;

/// <summary>Finds the occasions of transactions by name.</summary>
public sealed class TransactionContextService : BootstrapServiceBase<TransactionContextService>
{
    [Field] private TransactionContext[] availableContexts = [];

    private readonly Dictionary<string, TransactionContext> keyToTransaction = [];

    public override void Initialize() { }

    /// <summary>The context with this name. A missing one is made if wanted; otherwise it is told, and the answer is null.</summary>
    public TransactionContext GetTransactionContextByName(string targetName, bool createNewIfDontExist)
    {
        if (keyToTransaction.TryGetValue(targetName, out TransactionContext found)) return found;
        found = Array.Find(availableContexts, context => context.Name == targetName);
        if (found == null && createNewIfDontExist) found = Create<TransactionContext>(targetName);
        if (found == null) Log.Error("Missing Transaction Context with name " + targetName);
        else keyToTransaction.Add(targetName, found);
        return found;
    }
}
