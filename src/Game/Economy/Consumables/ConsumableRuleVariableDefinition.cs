using Game.Variables;

namespace Game.Economy.Consumables;

/// <summary>What a match keeps of one of its helpers.</summary>
public sealed class ConsumableRuleVariableDefinition : DataAsset
{
    [Field] private IntVariable usageVariable;
    [Field] private LongVariable priceVariable;
    [Field] private WalletProductVariable walletVariable;
    [Field] private StringVariable transactionVariable;

    /// <summary>Uses in this match.</summary>
    public IntVariable UsageVariable => usageVariable;
    /// <summary>The coins that the next use costs; 0 for a player who owns some.</summary>
    public LongVariable PriceVariable => priceVariable;
    public WalletProductVariable WalletVariable => walletVariable;
    /// <summary>The transaction that would pay for the next use. It may be left out.</summary>
    public StringVariable TransactionVariable => transactionVariable;
}
