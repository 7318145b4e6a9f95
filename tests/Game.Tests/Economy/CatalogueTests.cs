/*
 * Runs transactions of the test catalogue through EconomyWrapper and checks the wallet, the events
 * told and the prices. Each test needs a TestRun, and Install puts the catalogue in place; the
 * last test leaves Install out to see that the economy then answers with nothing instead of
 * throwing.
 */
using System.Globalization;
using Engine.Tests;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Wallets;
using Xunit;
using static Game.Tests.Economy.TestCatalogue;

namespace Game.Tests.Economy;

public class CatalogueTests
{
    [Theory]
    [InlineData("buy_undos", true, 70, 3)]
    [InlineData("gift", true, 350, 0)]
    [InlineData("sell_cue", false, 100, 0)] // there is none to sell
    [InlineData("shop_purse", false, 100, 0)] // costs money, though it has a price in coins as well
    [InlineData("unknown", false, 100, 0)]
    public async Task ATransactionTakesItsCostAndGivesItsBundle(string transaction, bool succeeds, long coins, long undos)
    {
        using TestRun run = new();
        // From 100 coins, buy_undos takes 30 and leaves 70 with 3 undos, gift costs no coins and
        // adds 250, and a failed transaction leaves the 100 untouched.
        Install().Credit([Amount("coin", 100)]);
        List<TransactionEvent> told = [];
        EclServiceProvider.Implementation.OnTransactionEvent += told.Add;

        TransactionResult result = await EconomyWrapper.PerformTransaction(transaction);

        Assert.Equal(
            (succeeds, coins, undos), (result.Success, EconomyWrapper.GetProductAmountInWallet("coin"), EconomyWrapper.GetProductAmountInWallet("cons:Undo")));
        Assert.Equal(succeeds ? [transaction] : [], told.Select(static made => made.Transaction.TextId));
        if (succeeds) Assert.Equal(EconomyWrapper.GetProductAmountChanges(result.Transaction).Last(), told[0].Changes.Last());
    }

    [Fact]
    public async Task TheFirstTransactionThatCanBePaidIsMade()
    {
        using TestRun run = new();
        Install();
        // There is no transaction called unknown, and without coins buy_undos cannot be paid, so
        // gift is made. It brings a cue, but sell_cue is not reached any more.
        Assert.Equal(("gift", true), await Perform("unknown", "buy_undos", "gift", "sell_cue"));
        Assert.True(EconomyWrapper.HasProduct("cue:classic"));
        // If none can be made, the result still names a transaction and has Success false.
        Assert.Equal(("shop_purse", false), await Perform("shop_purse"));

        static async Task<(string, bool)> Perform(params string[] transactions)
        {
            TransactionResult result = await EconomyWrapper.PerformTransactionsUntilSuccess(transactions);
            return (result.Transaction.TextId, result.Success);
        }
    }

    [Fact]
    public void PricesAreInCoinsOrMoney()
    {
        using TestRun run = new();
        Install();
        CultureInfo usual = CultureInfo.CurrentCulture;
        // The price text follows the current culture, whose decimal point gives 4.99; the former
        // culture is put back after the check.
        CultureInfo.CurrentCulture = new("en-GB");
        // -1 says that a transaction has no coin price, which goes for shop_purse too, as it is
        // paid with money.
        Assert.Equal([-1, 30, -1, -1], EclServiceProvider.Implementation.Transactions.Select(EconomyWrapper.CoinPrice));
        Assert.Equal(["", "", "4.99$", ""], EclServiceProvider.Implementation.Transactions.Select(EconomyWrapper.GetPriceForTransaction));
        CultureInfo.CurrentCulture = usual;
        IInAppPurchaseCost cost = (IInAppPurchaseCost)EconomyWrapper.GetTransaction("shop_purse").Cost;
        Assert.Equal(("store.purse", InAppPurchaseType.Subscription), (cost.InAppPurchaseId, cost.Type));
    }

    [Fact]
    public async Task BeforeTheTablesAreReadThereIsNothingToHave()
    {
        using TestRun run = new();
        Assert.Null(EconomyWrapper.CoinProduct());
        Assert.False((await EconomyWrapper.PerformTransaction("gift")).Success);
        Assert.False(EconomyWrapper.AwardBundle("purse", null));
        Assert.Empty(WalletServiceProvider.Implementation.GetAllAmounts());
    }
}
