namespace Game.Economy;

/// <summary>The occasion on which something was bought, given or used.</summary>
public sealed class TransactionContext : DataAsset;
