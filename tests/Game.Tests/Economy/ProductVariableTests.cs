/*
 * Checks that product variables mirror the wallet, that undo history works through them, and that
 * labels show their amounts and prices. The tests load the same small asset list, in which the
 * variables hang on one WalletChangeNotifier. Open then installs a catalogue with a wallet and
 * registers that wallet with the notifier. Until this is done a variable has no amount to show, so
 * the order of assets first and wallet second matters.
 */
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Engine.Tests;
using Game.Economy;
using Game.Economy.Wallets;
using Game.Variables;
using Game.Variables.History;
using Xunit;
using static Game.Tests.Economy.TestCatalogue;

namespace Game.Tests.Economy;

public class ProductVariableTests
{
    private const string Assets = """
        [
          { "type": "WalletChangeNotifier", "name": "Notifier" },
          { "type": "WalletProductVariable", "name": "Coins", "productId": "coin", "notifier": "@Notifier" },
          { "type": "WalletProductVariable", "name": "Undos", "productId": "cons:Undo", "notifier": "@Notifier" },
          { "type": "WalletProductVariable", "name": "Unknown", "productId": "tea", "notifier": "@Notifier" },
          { "type": "LongVariable", "name": "Price" }
        ]
        """;

    private static WalletProductVariable Coins => Library.Get<WalletProductVariable>("Coins");

    /// <summary>
    /// The assets must be loaded before this call, because the notifier is looked up in the
    /// Library. The extra table makes one use of cons:Undo cost 5 units.
    /// </summary>
    private static IChangeableWallet Open()
    {
        IChangeableWallet wallet = Install(("productUsageMultiplier", """[ { "eclProductId": "cons:Undo", "usageMultiplier": 5 } ]"""));
        Library.Get<WalletChangeNotifier>("Notifier").RegisterWallet(wallet);
        return wallet;
    }

    [Fact]
    public void AVariableShowsWhatIsInTheWallet()
    {
        using TestRun run = new(("assets/products.json", Assets));
        List<long> told = [];
        Coins.OnValueChanged += amount => told.Add(amount.Value);
        // Without a registered wallet the value reads -1 and a credit is refused.
        Assert.Equal((-1, false), (Coins.Value, Coins.Credit(5, null)));

        IChangeableWallet wallet = Open();
        wallet.Credit([Amount("coin", 5), Amount("cons:Undo", 1)]);
        Assert.True(Coins.Debit(2));
        Assert.False(Coins.Debit(4));
        Coins.Value = 1000;
        // Assigning 1000 has no effect on the amount: 5 credited less 2 debited stays 3, and only
        // Credit and Debit move it.
        Assert.Equal(3, Coins.Value);
        // The first 0 comes from registering the wallet, then follow the credit and the debit. The
        // second 3 shows that listeners may be told an amount that has not changed.
        Assert.Equal([0, 5, 3, 3], told);
        Assert.False(Library.Get<WalletProductVariable>("Unknown").Credit(1, null));
    }

    /// <summary>The wallet holds some, a shot changes it, something is spent for good, and the shot is taken back.</summary>
    [Theory]
    [InlineData(1, 3, 0, 1)]
    [InlineData(60, -50, 0, 60)]
    [InlineData(10, 50, -20, 0)] // more was spent than there was
    public void AnUndoGoesThroughTheWallet(long before, long change, long spent, long afterwards)
    {
        using TestRun run = new(("assets/products.json", Assets));
        Open().Credit([Amount("coin", before)]);
        IHistoryElement history = Coins.GetHistoryElement();
        history.SaveMemento();
        // Debit takes a positive amount, so a negative change is turned round: -50 becomes a debit
        // of 50, and 60 coins become 10.
        if (change > 0) Coins.Credit(change, null);
        else Coins.Debit(-change);
        // What is spent for good must also leave the saved memento, or the undo would give it
        // back. With 10, 50 and -20 the wallet goes to 60 and then 40, while the memento falls
        // from 10 to -10. Loading it leaves 0, not a debt.
        Coins.Debit(-spent);
        ((WalletProductVariableHistoryElement)history).CurrentMemento.Value += spent;
        // The second save makes the corrected memento the previous one, which is what the next
        // call returns to.
        history.SaveMemento();
        history.LoadPreviousMemento();
        Assert.Equal(afterwards, Coins.Value);
    }

    [Fact]
    public void LabelsTellUsesAndPrices()
    {
        using TestRun run = new(("assets/products.json", Assets), ("templates/Helper.json", """
            { "size": [100, 50], "children": [
              { "name": "Count", "Label": {}, "UIInventoryCounterVariableLogger": { "variable": "@Undos", "label": "#Count",
                "objectToEnableOnZeroInventory": "#More" } },
              { "name": "More" },
              { "name": "Cost", "Label": {}, "UIConsumableVariableLogger": {
                "variable": "@Price", "label": "#Cost", "inventory": "@Undos", "freeString": { "key": "free" }, "kiloFormat": true, "suffix": " coins" } }
            ] }
            """));
        IChangeableWallet wallet = Open();
        Library.Get<LongVariable>("Price").Value = 1500;
        SceneObject helper = EngineObject.Instantiate(Templates.Get("Helper"));
        run.Frame();
        // With no undos the count is blank and the extra object is shown. The price is told
        // instead: 1500 in thousands, with its suffix.
        Assert.Equal(("", true, "1.5K coins"), Describe());
        wallet.Credit([Amount("cons:Undo", 12)]);
        // 12 units at 5 for a use make 2 whole uses, and the remainder is not shown. As the
        // inventory is no longer empty, the price gives way to the free text.
        Assert.Equal(("2", false, "free"), Describe());

        (string, bool, string) Describe() =>
            (TextOf("Count"), helper.Transform.Find("More").SceneObject.IsActive, TextOf("Cost"));
        string TextOf(string name) => helper.Transform.Find(name).GetComponent<Label>().Text;
    }
}
