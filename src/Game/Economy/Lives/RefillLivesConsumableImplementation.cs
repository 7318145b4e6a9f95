/*
 * Keeps the player's refills as an amount in the wallet and trades one for a full set of lives.
 * Purchase and Add put refills in, Use takes one out, and the count is read from the wallet
 * variable at each call, so nothing is cached here. Initialize enters the object in the debug
 * menu, whose actions go through the same members as the game.
 */
using Game.Debug;
using Game.Economy.Consumables;
using Game.Variables.Commands;

namespace Game.Economy.Lives;

/// <summary>The product that brings all lives back.</summary>
[Fields]
[DebuggableClass("Refill Lives Consumable")]
public sealed class RefillLivesConsumableImplementation
{
    [Field] private RefillLivesWalletProductVariable refillLivesWalletProductVariable;
    [Field] private string refillTransactionId = "";
    [Field] private ConsumableSeller seller;
    [Field] private Command notEnoughCoinsCommand;

    /// <summary>
    /// -1 while the variable has no wallet, which is why HasInventory asks for more than 0 and not
    /// for anything but 0.
    /// </summary>
    public int Count => (int)refillLivesWalletProductVariable.Value;
    public bool HasInventory => Count > 0;
    public bool CanUse => HasInventory && !LivesService.Instance.IsFull;
    public long Cost => EconomyWrapper.CoinPrice(refillTransactionId);

    public void Initialize() => DebugMenu.RegisterDebuggableObject(this);

    /// <summary>Buys one for coins.</summary>
    public void Purchase(TransactionContext context, Action onSuccess) =>
        seller.Sell(refillLivesWalletProductVariable, refillTransactionId, context, onSuccess, notEnoughCoinsCommand.Execute);

    public void Add(TransactionContext context, int amount) => refillLivesWalletProductVariable.Credit(amount, context);

    public void Use()
    {
        // Must come before the refill: once the lives are full, CanUse is false. The return is
        // silent, so a caller that wants the reason asks beforehand, as UseOne does.
        if (!CanUse) return;
        LivesService.Instance.RefillLives();
        refillLivesWalletProductVariable.Debit(1);
    }

    [DebuggableAction("Add 1")]
    public void AddOne()
    {
        // True makes the context if no asset has this name, so the action works without one.
        Add(TransactionContextService.Instance.GetTransactionContextByName("debug_menu_add_life_refill_consumable", true), 1);
        PrintInventory();
    }

    [DebuggableAction("Remove 1")]
    public void RemoveOne()
    {
        // A variable that allows negative amounts would otherwise go from 0 to -1.
        if (HasInventory) refillLivesWalletProductVariable.Debit(1);
        PrintInventory();
    }

    [DebuggableAction("Use 1")]
    public void UseOne()
    {
        if (CanUse) Use();
        else Log.Info(HasInventory ? "Can't use, Already full" : "Can't use, no inventory");
        PrintInventory();
    }

    [DebuggableAction("PrintInventory")]
    public void PrintInventory() => DebugMenu.Log($"Life Refill amount = {Count}");
}
