/*
 * Plays games that fetch releases from a local server and checks when new content comes into use,
 * how it is looked up, and what happens when a download or the copy on disk is damaged.
 * PublishLongerAbsence builds release 2, whose timeout of 99 differs from the shipped 1800, and
 * InUse reads that timeout together with the version number, so a half-installed release would
 * show. Content and progress lie side by side in one temporary folder, which lets a test damage
 * either of them and lets a later game without a server prove what was kept.
 */
using System.IO.Compression;
using Engine.Content;
using Engine.Interface;
using Game.App.Content;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Cues;
using Game.Persistence;
using Game.Physics;
using Game.States;
using Game.Variables;
using Game.Variables.Commands;
using Services.ContentServer;
using Xunit;

namespace Game.Tests.App;

public sealed class ContentUpdateTests : IDisposable
{
    private const string Bundle = "game.zip", Catalog = "catalog_2.json", FarAway = "texts/far-away.txt";

    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-content-").FullName;

    private string Server => Path.Combine(folder, "content");
    private string Progress => Path.Combine(folder, "progress");

    [Fact]
    public void NewContentIsInstalledOnTheWayBackToTheMap()
    {
        using (LocalContentServer server = new(folder))
        using (PlayedGame game = PlayedGame.WithContentServer(Progress, server.Address))
        {
            game.PlayToMap();
            // Published only after the map is reached, so the release is found during play and has
            // to wait as pending. The old pair stays in use until the next trip to the map.
            PublishLongerAbsence();
            game.PlayUntil(static () => Library.Get<BoolVariable>("PendingUpdatesReadyToInstall").Value);
            Assert.Equal((1800, 1), InUse());

            Library.Get<Command>("GoToMap").Execute();
            // The version label belongs to the loading screen, so it has to be read while that
            // screen is open and before the game goes on to the map.
            game.PlayUntil(static () => StateIdentifiers.LoadingState.IsOpen && PlayedGame.Find("Version") != null);
            game.Frame();
            Assert.Contains("(content:2)", PlayedGame.Find("Version").GetComponent<Label>().Text);
            game.PlayToMap();
            Assert.Equal((99, 2), InUse());

            Assert.False(ContentFiles.Exists(FarAway)); // such content comes when it is asked for
            Assert.True(KVAddressables.GetDownloadSize("Tour9") > 0);
            // The release gives this variable the value 1. The 7 would be lost if fetching a tour
            // read the assets again.
            Library.Get<FloatVariable>("Released").SetInitialValue(7);
            Task<ContentDownloadOperationResult> latest = KVAddressables.DownloadCatalogContentAsync(0, ["Tour9"]);
            game.PlayUntil(() => latest is { IsCompleted: true, Result.Version: 2 });
            Travel("Tour9");
            Assert.Equal((0, true), (KVAddressables.GetDownloadSize("Tour9"), ContentFiles.Exists(FarAway)));
            Assert.Equal(7, Library.Get<FloatVariable>("Released").InitialValue); // what was there already is not read again
            // The bundle for Tour8 is built from an empty folder. The first trip still fetches it.
            // The second finds nothing to fetch, so Edition must remain the same object.
            Travel("Tour8");
            object edition = ContentFiles.Edition;
            Travel("Tour8");
            Assert.Same(edition, ContentFiles.Edition);
            Assert.Empty(game.Errors);

            void Travel(string label)
            {
                Task<bool> download = KVAddressables.DownloadDependenciesAsync(label);
                game.PlayUntil(() => download.IsCompleted);
            }
        }
        using PlayedGame offline = new(Progress);
        offline.PlayUntil(static () => PlayedGame.Find("Version")?.GetComponent<Label>().Text.Contains("(content:2)") == true);
        offline.PlayToMap();
        Assert.Equal((99, 2), InUse());

        Library.Get<ContentUpdateCheckOperation>("CheckForNewContent").ToggleContentUpdate(); // goes the same way, and once only
        Library.Get<Command>("GoToMap").Execute();
        offline.PlayUntil(static () => StateIdentifiers.LoadingState.IsOpen);
        offline.PlayToMap();
    }

    [Fact]
    public async Task ContentIsFoundByKeyAndByLabelOnceTheGameKnowsItsVersion()
    {
        using PlayedGame game = new();
        // Asking before the start has got as far as the content version is an error, not a plain
        // no.
        Assert.Throws<InvalidOperationException>(static () => KVAddressables.KeyExists("OldCue"));
        game.PlayToMap();
        // One lookup serves asset names, file paths and labels such as cues. Upper and lower case
        // count, as the next check shows.
        Assert.All(["OldCue", "BallCue", "ball-cue", "texts/en_text.json", "cues"], static key => Assert.True(KVAddressables.KeyExists(key), key));
        Assert.False(KVAddressables.KeyExists("oldcue"));
        // Both sides are sorted, so the test depends on the set of names and not on the order in
        // which they are found.
        Assert.Equal(CuesService.CuesData.Select(static cue => cue.Name).Order(), (await KVAddressables.LoadResourceLocationsAsync("cues", typeof(CueData))).Order());
        // The label exists, but nothing under it has this type, and the answer is an empty list.
        Assert.Empty(KVAddressables.GetResourceLocations("cues", typeof(Ball)));
    }

    [Theory]
    [InlineData("cut short", Bundle)]
    [InlineData("another file", Bundle)]
    [InlineData("cut short", Catalog)]
    [InlineData("a name that leads elsewhere", Catalog)]
    public void ADamagedDownloadChangesNothing(string how, string file)
    {
        PublishLongerAbsence();
        string path = Path.Combine(Server, "Desktop", "1", "2", file);
        // Nine bytes are missing at the end, so the length is wrong. The zeros below keep the
        // length and are wrong only in content, and the altered catalog names a bundle two folders
        // further up.
        if (how == "cut short") File.WriteAllBytes(path, File.ReadAllBytes(path)[..^9]);
        else if (file == Bundle) File.WriteAllBytes(path, new byte[new FileInfo(path).Length]);
        else File.WriteAllText(path, File.ReadAllText(path).Replace(Bundle, "../../" + Bundle));
        using LocalContentServer server = new(folder);
        using PlayedGame game = PlayedGame.WithContentServer(Progress, server.Address);
        game.ExpectErrors("Failed to get catalog", "could not be downloaded");
        game.PlayToMap();
        // A damaged catalog and a damaged bundle are reported in different words, and either one
        // ends the wait.
        game.PlayUntil(() => game.Log.Any(static line => line.StartsWith("Failed to get catalog") || line.StartsWith("The content 2 could not be downloaded")));
        // A trip to the map would install anything pending, so the old values afterwards show that
        // nothing was.
        Library.Get<Command>("GoToMap").Execute();
        game.Play(1);
        game.PlayToMap();
        Assert.Equal((1800, 1), InUse());
        // Searches the progress folder as well as the server's: no bundle may be left outside the
        // server's folder, neither a rejected one nor one that a catalog sent elsewhere.
        Assert.All(Directory.EnumerateFiles(folder, "*.zip", SearchOption.AllDirectories), file => Assert.StartsWith(Server, file));
    }

    [Fact]
    public void AReleaseThatTheDeviceSpoiltIsDownloadedAgain()
    {
        const string nonsense = "nonsense", catalog = "catalog_2.json";
        // A well-formed catalog for the same bundle, but with a size and checksum that do not fit
        // it. It can be read without trouble and is found out only by comparison with the file.
        string otherDigits = $$"""{ "bundles": [{ "name": "{{Bundle}}", "size": 99999, "sha256": "{{new string('0', 64)}}", "labels": ["game"] }] }""";
        PublishLongerAbsence();
        using LocalContentServer server = new(folder);
        // Four rounds share one progress folder. The first pattern matches no file, so that round
        // merely installs release 2, and each later one damages what the round before it left.
        foreach ((string spoilt, string damage) in new[] { ("nothing", nonsense), ("*.zip", nonsense), (catalog, nonsense), (catalog, otherDigits) })
        {
            foreach (string file in Directory.GetFiles(folder, spoilt, SearchOption.AllDirectories))
                if (file.StartsWith(Progress)) File.WriteAllText(file, damage);
            using (PlayedGame game = PlayedGame.WithContentServer(Progress, server.Address))
            {
                game.ExpectErrors("cannot be used", "no longer complete");
                // Depending on the damage, the release may be in use again at once or may wait as
                // pending. The trip to the map covers the second case.
                game.PlayUntil(static () => InUse() == (99, 2) || Library.Get<BoolVariable>("PendingUpdatesReadyToInstall").Value);
                game.PlayToMap();
                Library.Get<Command>("GoToMap").Execute();
                game.PlayUntil(static () => InUse() == (99, 2));
            }
            using PlayedGame offline = new(Progress);
            offline.PlayToMap();
            // The pattern stands on both sides only so that a failure tells which round it was.
            Assert.Equal((spoilt, (99, 2)), (spoilt, InUse()));
        }
    }

    [Fact]
    public void ADeveloperMayNameAnotherSettingsFile()
    {
        using (PlayedGame first = new(Progress))
        {
            first.PlayToMap(); // by then it has read its own settings
            // Saved with the progress, so it is the second game that finds it and takes version 7
            // from the named file.
            PersistenceService.Set("KVAddressablesRuntimeDataPath", "other.json", "content", PersistenceScope.Device);
        }
        using PlayedGame game = new(Progress, files: ("other.json", """{ "BundledContentVersion": 7 }"""));
        game.PlayToMap();
        Assert.Equal(7, InUse().Version);
    }

    [Fact]
    public void ASmallBundleDoesNotFillTheMemory()
    {
        string bundle = Path.Combine(folder, "bomb.zip");
        // Writes 65 blocks of 1 MiB, all zeros, which pack into a small file. Read has to give up
        // with an exception instead of unpacking the 65 MiB. The entry is closed before the
        // archive, which then writes its directory.
        using (ZipArchive archive = ZipFile.Open(bundle, ZipArchiveMode.Create))
        using (Stream file = archive.CreateEntry("texts/en_text.json").Open())
            for (int i = 0; i < 65; i++) file.Write(new byte[1 << 20]);
        Assert.Throws<InvalidDataException>(() => new ReleasedContent(null, [bundle]).Read("texts/en_text.json"));
    }

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>
    /// The timeout is 0 as long as there is no such table, so a wait can ask from the first frame
    /// on.
    /// </summary>
    private static (int Absence, int Version) InUse() =>
        (ConfigurationService.Get<IdleAppRestartSettings>()?["timeOut"].BackgroundTimeout ?? 0, Library.Get<IntVariable>("ContentBuildNumber").Value);

    /// <summary>
    /// Makes three bundles: game, with the table and a variable, an empty one for Tour8, and one
    /// for Tour9 with the file that is fetched on demand. Version 2 gives the catalog the name that
    /// the damage tests look for.
    /// </summary>
    private void PublishLongerAbsence()
    {
        string game = Path.Combine(folder, "game"), tour = Path.Combine(folder, "tour");
        Write(Path.Combine(game, "configuration/Production/table_idleAppRestartSettings.json"), """[{ "key": "timeOut", "backgroundTimeout": 99 }]""");
        Write(Path.Combine(game, "assets/released.json"), """{ "type": "FloatVariable", "name": "Released", "initialValue": 1 }""");
        Write(Path.Combine(tour, FarAway), "It is quiet here.");
        string nothing = Directory.CreateDirectory(Path.Combine(folder, "nothing")).FullName;
        ContentRelease.Publish(Server, build: 1, version: 2, ("game", game), ("Tour8", nothing), ("Tour9", tour));
    }

    private static void Write(string file, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file));
        File.WriteAllText(file, text);
    }
}
