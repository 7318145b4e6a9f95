using Game.Variables;

namespace Game.Economy;

/// <summary>How much of a product the player owns.</summary>
public sealed class WalletProductVariable : LongVariable;
