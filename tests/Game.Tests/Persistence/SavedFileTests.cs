/*
 * Checks the saved files themselves: their bytes, what an interrupted write leaves behind, and
 * what damage does. StoredValue turns a value into bytes, DomainFiles packs the values of a domain
 * and writes several domains in one call, and DomainCipher encrypts the packed content together
 * with the domain's path. Some tests drive DomainFiles alone and use its AfterStep hook to fail at
 * a chosen step; others put files under the running service and read them through it. Those that
 * lay down the sample start with StartAndReadAll, so that no reading is still under way.
 */
using System.Numerics;
using Engine.Objects;
using Engine.Running;
using Engine.Tests;
using Game.Persistence;
using Game.Variables;
using Xunit;

namespace Game.Tests.Persistence;

public class SavedFileTests
{
    /// <summary>
    /// DomainPath names user 42's file without its last letter and is also handed to the cipher, so
    /// a file encrypted for one path is not expected to open under another.
    /// </summary>
    private const string Domain = "Corvane_Caromia", DomainPath = Domain + "/u42";

    /// <summary>A file of the first version with a value of every type. Players have such files.</summary>
    [Fact]
    public void TheSampleIsReadAndWrittenByteForByte()
    {
        using TestRun run = StartAndReadAll();
        byte[] sample = File.ReadAllBytes(Samples.PathOf("u42s"));
        Directory.CreateDirectory(Path.Combine(Application.DataFolder, "cv1", Domain));
        File.WriteAllBytes(Path.Combine(Application.DataFolder, "cv1", DomainPath + "s"), sample);

        // Collects each value as written anew. A key of the sample without a Check would be
        // missing here, and the bytes compared at the end would differ.
        Dictionary<string, byte[]> written = [];
        Check("Flag", true);
        Check("Lives", 5);
        Check("Balance", -40);
        Check("Coins", 5_000_000_000L);
        Check("Accuracy", 87.5f);
        Check("Ratio", 0.1);
        Check("Cue", "Old Faithful ✓");
        Check("Break", TimeSpan.FromSeconds(90));
        Check("Aim", new Vector2(1.5f, -2));
        // The type is spelled out because the literal alone would make T a plain int and leave the
        // nullable form untested.
        Check<int?>("Group", 7);
        Check<DateTime?>("LastSeen", new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc));
        Check("Crowns", new List<int> { 1, 2, 256 });
        Check("Names", new List<string> { "Ann", "Bo" });
        // Does not go through Check, as the object read is compared by its Value and written back
        // under its base type.
        IntVariable tours = PersistenceService.Get<IntVariable>("Tours", Domain, userId: "42");
        Assert.Equal(3, tours.Value);
        written["Tours"] = StoredValue.Write<BaseVariable>(tours);

        // The 16 bytes after the first 6 are the salt. Encrypting with the same salt is what makes
        // the result comparable; the first 6 bytes lie outside what the cipher produces and are
        // left out.
        byte[] salt = sample[6..22];
        Assert.Equal(sample[6..], DomainCipher.Encrypt(DomainFiles.Pack(written), DomainPath, salt));

        void Check<T>(string key, T expected)
        {
            Assert.Equal(expected, PersistenceService.Get<T>(key, Domain, userId: "42"));
            written[key] = StoredValue.Write(expected);
        }
    }

    /// <param name="isKilled">Whether the game ends there, and not just the disk's room.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnInterruptedWriteLeavesAllFilesOldOrAllNew(bool isKilled)
    {
        using TestRun run = new();
        // Two domains in one Write, so that a break between their files would show as one old and
        // one new.
        string[] domains = [DomainPath, "Wallet/u42"];
        // 0 stands for no earlier save at all, 1 for an older one that must survive.
        foreach (byte before in (byte[])[0, 1])
        {
            bool wasInterrupted = true;
            // Breaks the write after its first step, then after its second and so on, until
            // crashAt exceeds the number of steps and a write gets through.
            for (int crashAt = 1; wasInterrupted; crashAt++)
            {
                DomainFiles files = new(Path.Combine(Application.DataFolder, $"{before}-{crashAt}"));
                if (before != 0) files.Write(Holding(before));
                int stepsLeft = crashAt;
                files.AfterStep = () =>
                {
                    // The count stays at or below zero, so each later step fails too, including
                    // those that tidy up. With crashAt = 2 the first step passes and the second
                    // throws.
                    if (--stepsLeft <= 0) throw isKilled ? new ObjectDisposedException("game") : new IOException("full");
                };
                wasInterrupted = Record.Exception(() => files.Write(Holding(2))) != null;
                // A missing file counts as 0. Distinct and Single together demand that both
                // domains show the same state.
                byte found = Assert.Single(domains.Select(domain => files.Read(domain)?["stars"][0] ?? 0).Distinct());
                // An interrupted write may still count as done if it broke off late, so 2 is
                // accepted then too; the old state is accepted only after an interruption.
                Assert.True(found == 2 || wasInterrupted && found == before);

                files.AfterStep = null;
                // What the break left lying about must not hinder the next write, and just the two
                // saves may remain after it.
                files.Write(Holding(3));
                Assert.All(domains, domain => Assert.Equal([3], files.Read(domain)["stars"]));
                Assert.Equal(2, Directory.GetFiles(files.BasePath, "*", SearchOption.AllDirectories).Length);
            }
        }

        Dictionary<string, byte[]> Holding(byte stars) => domains.ToDictionary(domain => domain, _ => DomainFiles.Pack(new() { ["stars"] = [stars] }));
    }

    /// <summary>What a full disk took of one file would keep it full for all others.</summary>
    [Fact]
    public void NothingIsLeftOfAFileThatDidNotFit()
    {
        using TestRun run = new();
        DomainFiles files = new(Application.DataFolder);
        Dictionary<string, byte[]> friends = new() { ["Friends/d"] = DomainFiles.Pack(new() { ["n"] = [1] }) };
        files.Write(friends);
        string save = Assert.Single(Directory.GetFiles(files.BasePath, "*", SearchOption.AllDirectories));
        // Strikes at the step after which the save is in its place, when the old file has already
        // been moved aside.
        files.AfterStep = () =>
        {
            if (File.Exists(save)) throw new IOException("full");
        };
        // For this domain a failure comes back in the result of Write instead of being thrown.
        Assert.Single(files.Write(friends));
        Assert.False(File.Exists(save));
        // With the save gone, the value has to come from the old file that was set aside.
        Assert.Equal([1], files.Read("Friends/d")["n"]);
    }

    [Fact]
    public async Task TheWriterNeverSeesAFrameHalfDone()
    {
        using TestRun run = new();
        Task writing = null;
        // Runs inside the frame started below. The write is requested between the two Sets, and
        // the pause gives it ample time to go wrong.
        MainThread.Post(() =>
        {
            PersistenceService.Set("Stars", 3);
            writing = Task.Run(PersistenceService.WriteNow);
            Thread.Sleep(50);
            PersistenceService.Set("Level", 1, "Other");
        });
        run.Frame();
        // WriteNow can finish once the frame is over. The await afterwards passes on any exception
        // of the worker.
        Assert.True(SpinWait.SpinUntil(() => writing.IsCompleted, 5000));
        await writing;
        // "Level" was set after the write was requested, and is saved because the writer waited
        // for the whole frame.
        Assert.Equal(1, DataAsset.Create<LocalPersistenceService>().Get<int>("Level", "Other"));
    }

    [Fact]
    public void NoDamageGoesUnnoticedOrSpoilsAnythingElse()
    {
        using TestRun run = StartAndReadAll();
        // A fixed seed makes the same 300 damaged files on each run, so a failure can be repeated.
        Random random = new(11);
        byte[] sound = File.ReadAllBytes(Samples.PathOf("u42s")), content = DomainCipher.Decrypt(sound.AsSpan(6), DomainPath);
        string folder = Path.Combine(Application.DataFolder, "cv1", Domain);
        Directory.CreateDirectory(folder);
        PersistenceService.Set("Stars", 12, "Other");
        for (int i = 0; i < 300; i++)
        {
            byte[] damaged = [.. sound];
            // Four kinds of damage in turn: cut short, overwritten with noise to the end, spoilt
            // content that is properly encrypted, and one flipped bit. The third gets past the
            // cipher, so that the unpacking has to cope by itself.
            if (i % 4 == 0) damaged = damaged[..random.Next(damaged.Length)];
            else if (i % 4 == 1) random.NextBytes(damaged.AsSpan(random.Next(damaged.Length)));
            else if (i % 4 == 2) damaged = [.. sound[..6], .. DomainCipher.Encrypt(Spoil(content), DomainPath)];
            else damaged[random.Next(damaged.Length)] ^= (byte)(1 << random.Next(8));
            string save = Path.Combine(folder, "u42s");
            File.WriteAllBytes(save, damaged);

            LocalPersistenceService restarted = DataAsset.Create<LocalPersistenceService>();
            // The result does not matter, as the value may be lost. Reading must not throw, and
            // the domain must take and save a new value afterwards.
            restarted.Get<int>("Lives", Domain, PersistenceScope.User, "42");
            restarted.Set("Lives", i, Domain, PersistenceScope.User, "42");
            restarted.SyncPendingChanges();
            restarted = DataAsset.Create<LocalPersistenceService>();
            Assert.Equal(i, restarted.Get<int>("Lives", Domain, PersistenceScope.User, "42"));
        }
        Assert.Equal(12, PersistenceService.Get<int>("Stars", "Other"));

        byte[] Spoil(byte[] original)
        {
            byte[] spoilt = [.. original];
            byte hugeLengthFollows = random.GetItems<byte>([0xC6, 0xDB, 0xDF], 1)[0];
            // Fills six bytes from an offset of 0 to 3 with the same high byte, so that the length
            // read after the first is huge as well.
            spoilt.AsSpan(random.Next(4), 6).Fill(hugeLengthFollows);
            return spoilt;
        }
    }

    [Theory]
    [InlineData("../u")]
    [InlineData("a/b")]
    [InlineData("a\\b")]
    [InlineData("..")]
    [InlineData("a\0")]
    public void AUserIdCannotLeadElsewhere(string userId)
    {
        using TestRun run = new();
        // The id becomes part of a file name, so separators, ".." and a null character are refused
        // at once, when saving as well as when reading a domain that climbs upwards.
        Assert.Throws<ArgumentException>(() => PersistenceService.Set("Stars", 1, userId: userId));
        Assert.Throws<ArgumentException>(() => PersistenceService.Get<int>("Stars", "../../" + Domain));
    }

    /// <summary>A run begins to read what is saved on a worker, which would also find the files that a test lays down meanwhile.</summary>
    private static TestRun StartAndReadAll()
    {
        // The service exists once the run has started, and its reading is waited for here. The
        // caller disposes the run.
        TestRun run = new();
        ((LocalPersistenceService)PersistenceService.Implementation).ReadAllDomains().Wait();
        return run;
    }
}
