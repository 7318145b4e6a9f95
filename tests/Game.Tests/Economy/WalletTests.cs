/*
 * Tests the local wallet: changes made whole or not at all, events told on the main thread,
 * storage between runs, snapshots for the cloud and the change of user. Install gives each test
 * its wallet over the small catalogue. Several tests then create a second LocalWallet, which shows
 * what was really stored rather than what the first one holds in memory. ToVaultra and FromVaultra
 * carry the stored amounts out and in, so comparing their results compares the saved bytes.
 */
using Engine.Objects;
using Engine.Running;
using Engine.Tests;
using Game.Economy;
using Game.Economy.Wallets;
using Game.Persistence;
using Game.Users;
using Xunit;

using static Game.Tests.Economy.TestCatalogue;

namespace Game.Tests.Economy;

public class WalletTests
{
    /// <param name="debits">Coins to take, one debit each.</param>
    [Theory]
    [InlineData(new long[] { 10 }, new long[] { }, false, 0L)]
    [InlineData(new long[] { 11 }, new long[] { }, false, null)]
    [InlineData(new long[] { 6, 5 }, new long[] { }, false, null)]
    [InlineData(new long[] { 11 }, new long[] { }, true, -1L)]
    [InlineData(new long[] { 4 }, new long[] { 5 }, false, 11L)]
    [InlineData(new long[] { 4, -1 }, new long[] { 5 }, false, null)]
    [InlineData(new long[] { 4 }, new long[] { 5, -1 }, false, null)]
    [InlineData(new long[] { }, new[] { long.MaxValue }, false, null)]
    public void AChangeIsMadeWholeOrNotAtAll(long[] debits, long[] credits, bool mayOwe, long? expected)
    {
        using TestRun run = new();
        // The wallet starts with 10 coins. Debits of 6 and 5 would each fit but fail together,
        // while 4 out and 5 in give 11. Negative amounts are refused on either side, and so is a
        // credit of long.MaxValue, as the sum would overflow.
        IChangeableWallet wallet = Install();
        wallet.Credit([Amount("coin", 10)]);
        if (mayOwe) wallet.AllowNegativeAmount(EconomyWrapper.CoinProduct());
        int told = 0;
        wallet.OnChanged += (_, _) => told++;

        bool isDone = wallet.DebitAndCredit(
            [Amount("cons:Undo", 0), .. debits.Select(static coins => Amount("coin", coins))],
            credits.Select(static coins => Amount("coin", coins)), out var changes);

        // A refused change leaves the 10 coins and tells nobody. A successful one raises a single
        // event however many amounts it holds.
        Assert.Equal((expected != null, expected ?? 10, expected != null ? 1 : 0), (isDone, EconomyWrapper.GetProductAmountInWallet("coin"), told));
        // Changes are listed by product, with debits and credits of coins merged into one. The
        // zero amount of undos is reported too, as 0 to 0.
        if (isDone) Assert.Equal([(0, 0), (10, expected.Value)], changes.Select(static change => (change.FromAmount, change.ToAmount)));
    }

    [Fact]
    public void ChangesFromOtherThreadsAreToldOnTheMainOne()
    {
        using TestRun run = new();
        // Taken before the wallet is installed, to show that a listener on the earlier object
        // still hears changes of the later one.
        IWallet early = WalletServiceProvider.Implementation;
        int toldOn = 0;
        early.OnChanged += (_, _) => toldOn = Environment.CurrentManagedThreadId;
        IChangeableWallet wallet = Install();
        Thread[] others = [.. Enumerable.Range(0, 4).Select(_ => new Thread(() =>
        {
            // Four threads with 25 credits each must reach exactly 100, so no credit may be lost
            // to another.
            for (int i = 0; i < 25; i++) wallet.Credit([Amount("coin", 1)]);
        }))];
        foreach (Thread other in others) other.Start();
        foreach (Thread other in others) other.Join();
        // The events wait for the main thread, which handles them in this frame.
        run.Frame();
        Assert.Equal((100, Environment.CurrentManagedThreadId), (wallet.GetAmount(EconomyWrapper.CoinProduct()), toldOn));
    }

    /// <summary>Each run scrambles amounts differently, yet an untouched wallet must not look changed to the cloud.</summary>
    [Fact]
    public void AWalletComesBackWithTheVeryBytesThatWereSaved()
    {
        string folder = Directory.CreateTempSubdirectory("wallet-").FullName;
        Dictionary<string, object> sent;
        using (PlayedGame game = new(folder))
        {
            Install().Credit([Amount("coin", 300), Amount("cue:classic", 1)]);
            // Taken while the first game still runs, as the form the cloud would have received.
            sent = ((LocalWallet)WalletServiceProvider.Implementation).ToVaultra();
        }
        using (PlayedGame game = new(folder))
        {
            IChangeableWallet wallet = Install();
            // Reading and sending must not encode the amounts again, or an untouched wallet would
            // differ after a restart.
            Assert.Equal(sent, ((LocalWallet)wallet).ToVaultra());
            Assert.Equal(300, EconomyWrapper.GetProductAmountInWallet("coin"));
            wallet.Debit([Amount("coin", 1)]);
            // Only a real change of the amount gives its entry new bytes.
            Assert.NotEqual(sent["coin"], ((LocalWallet)wallet).ToVaultra()["coin"]);
        }
        Directory.Delete(folder, true);
    }

    /// <summary>Players have such a file since the first version.</summary>
    [Fact]
    public void TheSampleIsReadAndKeptByteForByte()
    {
        using TestRun run = new();
        string folder = Directory.CreateDirectory(Path.Combine(Application.DataFolder, "cv1", "Wallet")).FullName;
        // The sample has to be in place before Install, because the wallet takes over what is
        // stored.
        File.Copy(Samples.PathOf("wallet"), Path.Combine(folder, "u@s"));
        LocalWallet wallet = (LocalWallet)Install();
        Assert.Equal((200, 5), (EconomyWrapper.GetProductAmountInWallet("coin"), EconomyWrapper.GetProductAmountInWallet("cons:Undo")));

        Dictionary<string, byte[]> stored = PersistenceService.Get<Dictionary<string, byte[]>>("ProductAmountList", "Wallet", userId: "@");
        // The entries sent to the cloud are the stored bytes as Base64, so equality shows that
        // reading did not rewrite them.
        Assert.Equal(stored.ToDictionary(static entry => entry.Key, static entry => (object)Convert.ToBase64String(entry.Value)), wallet.ToVaultra());
    }

    [Fact]
    public void ASnapshotIsTakenOverWholeOrNotAtAll()
    {
        using TestRun run = new();
        LocalWallet wallet = (LocalWallet)Install();
        ((IChangeableWallet)wallet).Credit([Amount("coin", 300)]);
        Dictionary<string, object> sent = wallet.ToVaultra();
        ((IChangeableWallet)wallet).Credit([Amount("coin", 1), Amount("cons:Undo", 1)]);

        // The coin entry is valid and the undo entry cannot be read. The failure must not leave
        // the 300 coins applied, so the wallet still holds 301.
        Assert.ThrowsAny<Exception>(() => wallet.FromVaultra(new(sent) { ["cons:Undo"] = "no amount!" }, 1));
        Assert.Equal(301L, wallet.VaultraSummary(["coin"])["coin"]);

        // A product this catalogue does not know borrows a readable amount, so that only its name
        // is strange.
        sent["cons:FromLaterVersions"] = sent["coin"];
        wallet.FromVaultra(sent, 1);
        // A new wallet reads what was stored. The undo is gone because the snapshot did not hold
        // it, and the unknown product is not listed although it is kept.
        Assert.Equal(("coin", 300), Assert.Single(new LocalWallet().GetAllAmounts().Select(static owned => (owned.Product.TextId, owned.Amount))));
        Assert.Equal(sent, new LocalWallet().ToVaultra()); // what this version does not know is not lost
    }

    [Fact]
    public void WhoeverLogsInTakesTheWalletAlong()
    {
        using TestRun run = new();
        IChangeableWallet wallet = Install();
        wallet.Credit([Amount("coin", 5)]);
        UserService.User = new Visitor("ann");
        wallet.Credit([Amount("coin", 2)]);
        // A fresh persistence service makes the next wallet read ann's stored amount: the 5 coins
        // from before the login plus 2.
        PersistenceService.Implementation = DataAsset.Create<LocalPersistenceService>();
        Assert.Equal(7, new LocalWallet().GetAmount(EconomyWrapper.CoinProduct()));
        UserService.User = null;
        // Back without a user, the same wallet shows the 5 coins from before. What ann gained
        // stays with her.
        Assert.Equal(5, wallet.GetAmount(EconomyWrapper.CoinProduct()));
    }
}
