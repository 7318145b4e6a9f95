using Game.Core.Encryption;
using Game.Economy.Catalogue;
using Game.Economy.Wallets;
using Game.Localization;
using Game.Variables;
using Game.Variables.History;

namespace Game.Economy;

/// <summary>How much of one product is in the wallet. It can be followed like any variable, but only credits and debits change it.</summary>
public class WalletProductVariable : EncryptedLongVariable
{
    [Field] private string productId = "";
    [Field] private WalletChangeNotifier notifier;
    /// <summary>The occasion told when an undo gives something back.</summary>
    [Field] private TransactionContext refundContext;
    /// <summary>Whether a debit may take more than there is.</summary>
    [Field] private bool allowNegativeValue;

    private IChangeableWallet wallet;

    public string ProductId => productId;
    public IProduct Product { get; private set; }

    /// <summary>-1 until there is a wallet. Assigning changes nothing.</summary>
    public override long Value
    {
        get => wallet == null ? -1 : wallet.GetAmount(Product);
        set => ResetVariable();
    }

    public void RegisterWallet(IWallet newWallet)
    {
        wallet = newWallet as IChangeableWallet;
        Product = EclServiceProvider.Implementation.GetProduct(productId);
        if (allowNegativeValue) wallet?.AllowNegativeAmount(Product);
        ResetVariable();
    }

    /// <summary>Puts some into the wallet, and reports on what occasion.</summary>
    public bool Credit(long amount, TransactionContext context) => Product != null && EconomyWrapper.Award(wallet, [new(Product, amount)], context);

    /// <summary>Gives back what was taken before.</summary>
    public bool CreditRefund(long amount) => Credit(amount, refundContext);

    /// <summary>Takes some out of the wallet, if there is enough.</summary>
    public bool Debit(long amount) => wallet != null && Product != null && wallet.Debit([new ProductAmount(Product, amount)]);

    /// <summary>Tells everybody who follows the variable what is in the wallet now.</summary>
    public override void ResetVariable()
    {
        if (wallet != null) EncryptedValue = new EncryptedLong(Value, 3);
    }

    public override string ValuesAsString() => Value.ToString("N0", Numbers.InThrees);

    /// <summary>Something has come into the wallet, or left it.</summary>
    internal virtual void OnProductChange(ProductAmountChange change) => ResetVariable();

    protected override IHistoryElement EncryptedGetHistoryElement() => historyElement ??= new WalletProductVariableHistoryElement(this);

    protected override EncryptedLong GetInitialValue() => new(-1, 3);

    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        notifier.RegisterProductVariable(this);
    }

    protected override void OnAssetDisabled() => notifier.UnregisterProductVariable(this);
}

public sealed class WalletProductVariableHistoryElement(WalletProductVariable target)
    : HistoryElement<WalletProductVariableMemento, WalletProductVariable>(target)
{
    protected override WalletProductVariableMemento CreateMemento() => new(Target);
}

public sealed class WalletProductVariableMemento(WalletProductVariable target) : Memento<WalletProductVariable>(target)
{
    private EncryptedLong encryptedValue = new(target.Value, 3);

    /// <summary>What the wallet will hold again. It can be put right when something happens that is not to be undone.</summary>
    public long Value
    {
        get => encryptedValue.Value;
        set => encryptedValue = new EncryptedLong(value, 3);
    }

    public override void LoadToTarget()
    {
        long missing = Value - Target.Value;
        if (missing > 0) Target.CreditRefund(missing);
        else if (missing < 0) Target.Debit(Math.Min(-missing, Target.Value)); // what is spent for good cannot be taken
    }
}
