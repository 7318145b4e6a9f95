using System.Globalization;
using Game.Economy.Catalogue;
using Game.Economy.Events;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Economy.Consumables;

/// <summary>One use of a product: it is taken from the wallet, or else bought, and then has its effect.</summary>
public class ConsumableProductCommand : Command
{
    [Field] private WalletProductVariable product;
    [Field] private ConsumableSeller seller;
    [Field] private UsedConsumablesImplementation usedConsumablesImplementation;
    [Field] private TransactionContext transactionContext;
    /// <summary>The effect.</summary>
    [Field(Optional = true)] private Command successCommand;
    /// <summary>What follows when it cannot be paid.</summary>
    [Field(Optional = true)] private Command failureCommand;
    /// <summary>Counts the uses.</summary>
    [Field] private IntVariable consumableUsage;
    /// <summary>The transaction that sells one use. It also says how much of the product one use takes.</summary>
    [Field(Optional = true)] private StringVariable consumableTransaction;
    /// <summary>The bundle that says so where there is no transaction.</summary>
    [Field(Optional = true)] private StringVariable consumableBundle;
    [Field] private BoolVariable canUseConsumables;
    [Field] private bool tryDebitFromProductFirst = true;
    [Field] private long debitAmount = 1;

    public WalletProductVariable Product => product;
    public TransactionContext TransactionContext { get => transactionContext; set => transactionContext = value; }
    public StringVariable ConsumableTransaction => consumableTransaction;
    public StringVariable ConsumableBundle => consumableBundle;

    /// <summary>A use that could have no effect costs nothing.</summary>
    public override bool CanExecute => CanUse && (successCommand == null || successCommand.CanExecute);

    protected long DebitAmount => debitAmount;
    protected virtual bool CanUse => canUseConsumables.Value;
    /// <summary>One use, as analytics tell it.</summary>
    protected virtual string UsedAmount => debitAmount.ToString(CultureInfo.InvariantCulture);

    public override void Execute() => Execute(consumableTransaction == null ? null : consumableTransaction.Value);

    /// <summary>One use, sold by another transaction than the usual one.</summary>
    public void Execute(string transactionId)
    {
        if (!CanExecute) return;
        debitAmount = SizeOfUse(transactionId);
        if (tryDebitFromProductFirst && product.Value > 0 && product.Debit(debitAmount)) OnAuthorizedUsage();
        else seller.Charge(product, transactionId ?? "", OnPaid, ExecuteFailCommand);
    }

    /// <summary>How much of the product one use takes: as much as a transaction sells, unless the tables lack its contents.</summary>
    public long SizeOfUse(string transactionId)
    {
        long sold = EconomyWrapper.GetTransactionProductAmount(product.ProductId, transactionId);
        if (sold > 0) return sold;
        bool hasBundle = consumableBundle != null && !string.IsNullOrEmpty(consumableBundle.Value);
        return hasBundle && EconomyWrapper.GetBundle(consumableBundle.Value) is { } bundle ? bundle.GetAmount(product.Product) : debitAmount;
    }

    public void ExecuteFailCommand()
    {
        if (failureCommand != null) failureCommand.Execute();
    }

    protected virtual void ExecuteSuccessCommand()
    {
        if (successCommand != null) successCommand.Execute();
    }

    // The price is a permanent coin movement, which the coins' variable has told.
    private void OnPaid(ITransaction transaction)
    {
        if (product.Debit(debitAmount)) OnAuthorizedUsage();
        else ExecuteFailCommand();
    }

    private void OnAuthorizedUsage()
    {
        consumableUsage.Value++;
        ExecuteSuccessCommand();
        if (product.Product == null) Log.Error("Trying to report used_consumables event with a null product!");
        else usedConsumablesImplementation.QueueWithProduct(product.Product, (int)product.Value, UsedAmount);
    }
}

/// <summary>A consumable that lasts for a turn: while it is active, using it again is free.</summary>
public sealed class ActiveConsumableProductCommand : ConsumableProductCommand
{
    [Field] private BoolVariable isConsumableActive;

    public override void Execute()
    {
        if (isConsumableActive.Value) ExecuteSuccessCommand();
        else base.Execute();
    }
}
