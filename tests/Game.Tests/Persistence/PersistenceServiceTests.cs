/*
 * Checks that values saved by key, domain, scope and user come back, from memory and from disk.
 * Each test opens a TestRun and saves through the static PersistenceService or through a
 * LocalPersistenceService directly. Where the disk matters, a second service from Restart reads
 * what the first one wrote; the files below "cv1" in the data folder are the link between the two,
 * so the write has to be finished before Restart is asked. Write failures are provoked by putting
 * a file or folder in the way, and what the service reports is collected in run.Errors.
 */
using Engine.Objects;
using Engine.Running;
using Engine.Tests;
using Game.Persistence;
using Game.Users;
using Game.Variables;
using Xunit;

namespace Game.Tests.Persistence;

public class PersistenceServiceTests
{
    private static readonly PersistenceScope device = PersistenceScope.Device;

    /// <summary>
    /// Makes a further service that has not seen the values set so far, so what it returns must
    /// come from the files. It does not take the place of PersistenceService.Implementation.
    /// </summary>
    private static LocalPersistenceService Restart() => DataAsset.Create<LocalPersistenceService>();

    [Fact]
    public void EachUserHasTheirOwnValues()
    {
        using TestRun run = new();
        // Saved before a user is set, so it goes to the user listed as "_" below and must stay
        // hidden from "ann", who gets the default of -1.
        PersistenceService.Set("Stars", 1);
        UserService.User = new Visitor("ann");
        Assert.Equal(-1, PersistenceService.Get("Stars", defaultValue: -1));
        PersistenceService.Set("Stars", 2, "");
        Assert.Equal(2, PersistenceService.Get<int>("Stars", "_", userId: "ann"));
        Assert.Equal(1, PersistenceService.Get<int>("Stars", userId: ""));
        // The device scope is a store of its own: nothing was saved there, so the result is the
        // default of int.
        Assert.Equal(0, PersistenceService.Get<int>("Stars", scope: device));

        LocalPersistenceService local = (LocalPersistenceService)PersistenceService.Implementation;
        Assert.Equal(["_", "ann"], local.GetPersistedUserIds().Order());
    }

    [Fact]
    public void WhatCannotBeReadOrStoredChangesNothing()
    {
        using TestRun run = new();
        PersistenceService.Set("Name", "Ann");
        // A string read as an int gives the caller's default and one logged error; it does not
        // throw, and the string stays saved.
        Assert.Equal(4, PersistenceService.Get("Name", defaultValue: 4));
        Assert.StartsWith("The saved value \"Name\" of", Assert.Single(run.Errors));
        // A delegate cannot be stored. Set throws before it touches the old value, which the next
        // line still finds.
        Assert.ThrowsAny<Exception>(() => PersistenceService.Set("Name", new Action(() => { })));
        Assert.Equal("Ann", PersistenceService.Get<string>("Name"));
        // Setting null amounts to deleting: afterwards each type gets its default, even bool,
        // which could not have read the earlier string.
        PersistenceService.Set<string>("Name", null);
        Assert.Equal("nobody", PersistenceService.Get("Name", defaultValue: "nobody"));
        Assert.Equal(false, PersistenceService.GetNullableValue("Name", defaultValue: false));
    }

    [Fact]
    public void ChangesAreWrittenBehindAndAtOnceWhenTheGamePauses()
    {
        using TestRun run = new();
        LocalPersistenceService local = (LocalPersistenceService)PersistenceService.Implementation;
        local.SyncPeriod = TimeSpan.FromMilliseconds(100);
        // The path is the domain "_", then "u", the user "_" and "s" for the save. Changing the
        // last letter turns "u_s" into "u_b", the old file kept during a write.
        string save = Path.Combine(Application.DataFolder, "cv1/_/u_s"), backup = save[..^1] + "b";
        // The background writer has to wait for this lock, so the file cannot appear between Set
        // and the check, even if that takes longer than the 100 ms period.
        lock (MainThread.FrameLock) // however long this frame takes
        {
            local.Set("Stars", 1);
            Assert.False(File.Exists(save));
        }
        // The save alone does not prove that the write is over; it is once the backup has gone as
        // well.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(save) && !File.Exists(backup), 5000));
        Assert.Equal(1, Restart().Get<int>("Stars"));

        // With a minute to wait, the periodic write cannot be what saves the 2, so the pause must
        // have done it.
        local.SyncPeriod = TimeSpan.FromMinutes(1);
        local.Set("Stars", 2);
        run.SetPaused(true);
        Assert.Equal(2, Restart().Get<int>("Stars"));

        // What is saved while the game is torn down is written last of all.
        Application.Quitting += () => local.Set("Stars", 3);
        // Closing raises Quitting, whose handler sets 3, so the last write has to come after the
        // handlers.
        run.Close();
        Assert.Equal(3, Restart().Get<int>("Stars"));
    }

    [Fact]
    public void ADomainThatCannotBeWrittenHoldsUpNoOther()
    {
        using TestRun run = new();
        LocalPersistenceService local = (LocalPersistenceService)PersistenceService.Implementation;
        // A file in the place of the domain's folder makes every write to that domain fail until
        // it is deleted.
        string obstacle = Path.Combine(Application.DataFolder, "cv1", "Blocked");
        Directory.CreateDirectory(Path.GetDirectoryName(obstacle));
        File.WriteAllText(obstacle, "a file where a folder should be");
        local.Set("Stars", 1, "Blocked");
        local.Set("Stars", 2, "Free");
        local.SyncPendingChanges();
        Assert.Equal(2, Restart().Get<int>("Stars", "Free"));
        Assert.Contains("Blocked/u_", Assert.Single(run.Errors));

        // Nothing is set again here: the failed change must still be pending, so that the next
        // sync writes it.
        File.Delete(obstacle);
        local.SyncPendingChanges();
        Assert.Equal(1, Restart().Get<int>("Stars", "Blocked"));
    }

    /// <summary>What is marked as given must not be on disk before what was given, however often the rest changes meanwhile.</summary>
    [Theory]
    [InlineData("Wallet", false)]
    [InlineData("Corvane_Caromia", false)]
    [InlineData("KVInAppPurchases", false)]
    [InlineData("FacebookFriendsServiceDomain", true)]
    public void WhatThePlayerOwnsIsWrittenTogetherWhateverElseIsBlocked(string blocked, bool isWritten)
    {
        // The first three domains stand or fall together and hold back the fourth; the fourth
        // holds back none of them. WriteNow and IsFailing therefore do not count a failure of the
        // fourth alone.
        string[] domains = ["Corvane_Caromia", "Wallet", "KVInAppPurchases", "FacebookFriendsServiceDomain"];
        using TestRun run = new();
        LocalPersistenceService local = (LocalPersistenceService)PersistenceService.Implementation;
        SetAll(1);
        // Puts a 1 on disk for each domain. Without these old files there would be nothing to move
        // aside, and the obstacle would block nothing.
        Assert.True(local.WriteNow());

        string obstacle = Directory.CreateDirectory(Path.Combine(Application.DataFolder, "cv1", blocked, "u_b")).FullName; // where the old file has to go
        SetAll(2);
        Assert.Equal(isWritten, local.WriteNow());
        // The blocked domain keeps its pending 2 while the others move on to 3, which shows that a
        // later change does not slip past the block.
        foreach (string domain in domains.Where(domain => domain != blocked)) local.Set("n", 3, domain);
        Assert.Equal(isWritten, local.WriteNow());
        Assert.Equal(!isWritten, local.IsFailing);
        LocalPersistenceService restarted = Restart();
        // With "Wallet" blocked all four stay at 1. With the friends domain blocked the other
        // three reach 3 and it alone stays at 1.
        Assert.All(domains, domain => Assert.Equal(isWritten && domain != blocked ? 3 : 1, restarted.Get<int>("n", domain)));
        Assert.All(run.Errors, error => Assert.Contains(blocked, error));

        Directory.Delete(obstacle);
        Assert.True(local.WriteNow());
        Assert.False(local.IsFailing);
        restarted = Restart();
        // Once the way is free, each domain is written with its latest value: 2 for the one that
        // was blocked, 3 for the others.
        Assert.All(domains, domain => Assert.Equal(domain == blocked ? 2 : 3, restarted.Get<int>("n", domain)));

        void SetAll(int value)
        {
            foreach (string domain in domains) local.Set("n", value, domain);
        }
    }

    [Fact]
    public void AFileThatAnotherProgramHoldsForAMomentIsWrittenAllTheSame()
    {
        using TestRun run = new();
        PersistenceService.Set("n", 1);
        Assert.True(PersistenceService.WriteNow());
        string obstacle = Directory.CreateDirectory(Path.Combine(Application.DataFolder, "cv1", "_", "u_b")).FullName;
        PersistenceService.Set("n", 2);
        // The obstacle goes after about 60 ms, on the thread pool, because WriteNow keeps this
        // thread busy meanwhile. It must retry for that long and log nothing.
        Task.Delay(60).ContinueWith(_ => Directory.Delete(obstacle), TaskScheduler.Default);
        Assert.True(PersistenceService.WriteNow());
        Assert.Equal(2, Restart().Get<int>("n"));
        Assert.Empty(run.Errors);
    }

    [Fact]
    public void AFaultThatIsNoneOfTheDiskIsToldAndCostsNothingElse()
    {
        using TestRun run = new();
        LocalPersistenceService local = Restart();
        local.SyncPeriod = local.RetryPeriod = TimeSpan.FromDays(1); // or it would try again during other tests
        // This name climbs out of the data folder. The fault is logged when the changes are
        // written, and "n" must be saved regardless.
        local.DeleteDomain("../../elsewhere", device, null);
        local.Set("n", 1);
        local.WriteNow();
        Assert.Equal(1, Restart().Get<int>("n"));
        Assert.Contains("leads out of the folder", Assert.Single(run.Errors));
    }

    [Fact]
    public void DomainsAreKnownBeforeAndAfterTheyAreWritten()
    {
        using TestRun run = new();
        LocalPersistenceService first = Restart();
        first.Set("a", 1, "Old", device);
        first.Set("a", 1, "Deep/Inside", device);
        first.Set("a", 1, "Gone", device);
        first.SyncPendingChanges();

        // Starts with three domains known from disk, then adds "New" and removes "Gone" in memory,
        // so the list has to merge both sources before anything is written.
        LocalPersistenceService local = Restart();
        local.Set("a", 1, "New", device);
        local.DeleteDomain("Gone", device, null);
        Assert.Equal(["Deep/Inside", "New", "Old"], local.GetDomains(device, null).Order());
        // "a" was the only key in "Old", and a domain without keys drops out of the list.
        local.Delete("a", "Old", device);
        local.Set("b", 1, "New", device);
        Assert.Equal(["Deep/Inside", "New"], local.GetDomains(device, null).Order());
        Assert.Equal(["a", "b"], local.GetDomainKeys("New", device, null));
        local.SyncPendingChanges();
        Assert.Equal(["Deep/Inside", "New"], Restart().GetDomains(device, null).Order());
    }

    [Fact]
    public void ManyThreadsMayUseItWhileItWrites()
    {
        using TestRun run = new();
        LocalPersistenceService local = Restart();
        // No delay between writes, so that writing and setting overlap as much as possible.
        local.SyncPeriod = TimeSpan.Zero;
        Parallel.For(0, 4, thread =>
        {
            for (int i = 0; i <= 500; i++)
            {
                // Each thread has a key of its own and can expect to read back its own value, but
                // all four share the domains "0" to "2" and so contend for the same files.
                local.Set($"{thread}", i, $"{i % 3}");
                Assert.Equal(i, local.Get<int>($"{thread}", $"{i % 3}"));
            }
        });
        local.SyncPendingChanges();
        LocalPersistenceService restarted = Restart();
        // The last round has i = 500, and 500 % 3 = 2, so the final value is in domain "2".
        for (int thread = 0; thread < 4; thread++) Assert.Equal(500, restarted.Get<int>($"{thread}", "2"));
    }

    [Fact]
    public void TheVolatileStoreKeepsObjectsAndConvertsPlainValues()
    {
        using TestRun run = new();
        // Replaces the implementation behind the static calls, so nothing below goes through
        // files.
        DataAsset.Create<VolatilePersistenceService>().SetSelfAsImplementation();
        PersistenceService.Set("n", 5);
        Assert.Equal(5L, PersistenceService.Get<long>("n"));
        Assert.True(PersistenceService.Get<bool>("n"));
        // Numbers convert to other numbers and to bool, and text to numbers, but a number does not
        // become text: the result is null.
        Assert.Null(PersistenceService.Get<string>("n"));
        Assert.Equal(5, PersistenceService.GetNullableValue<int>("n"));
        PersistenceService.Set("t", "12");
        Assert.Equal(12, PersistenceService.Get<int>("t"));
        PersistenceService.Set("t", "abc");
        Assert.Equal(3, PersistenceService.Get("t", defaultValue: 3));

        IntVariable asset = DataAsset.Create<IntVariable>();
        PersistenceService.Set("asset", asset);
        // The very same object comes back, not a copy made by writing and reading.
        Assert.Same(asset, PersistenceService.Get<IntVariable>("asset"));
    }

    [Fact]
    public void OnlyTheGamesOwnFolderIsEmptied()
    {
        using TestRun run = new();
        // Saved and synced first, so that the game's folder exists and there is something to
        // delete beside the foreign file.
        PersistenceService.Set("Stars", 1);
        ((LocalPersistenceService)PersistenceService.Implementation).SyncPendingChanges();
        string foreign = Path.Combine(Application.DataFolder, "letter.txt");
        File.WriteAllText(foreign, "");
        PersistenceUtils.CleanPersistentData();
        Assert.Equal([foreign], Directory.GetFileSystemEntries(Application.DataFolder));
    }
}
