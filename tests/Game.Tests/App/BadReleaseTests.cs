/*
 * Runs whole games against a local content server and checks which release is in use after a
 * spoilt file, a start that never finishes, a kill or a withdrawal. Publish builds a release from
 * one file and a numbered table, and Start opens a game on the shared progress folder. A game
 * opened later on that folder shows what survived on disk, and one opened without a server has
 * nothing else to go by. Version, Absence and IsPending read static services, so they tell about
 * the game that is running, and each game is disposed before the next one opens.
 */
using System.Security.Cryptography;
using System.Text;
using Engine.Content;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.States;
using Game.Variables;
using Game.Variables.Commands;
using Services.ContentServer;
using Xunit;

namespace Game.Tests.App;

/// <summary>Whatever a release holds, the player plays on, and the correction is in use by the second start at the latest.</summary>
public sealed class BadReleaseTests : IDisposable
{
    /// <summary>
    /// Everything marks a case whose whole file gives way to the wrong text. Spoil compares with it
    /// before it replaces anything.
    /// </summary>
    private const string Table = "configuration/Production/table_idleAppRestartSettings.json", Everything = "";

    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-release-").FullName;

    private string Server => Path.Combine(folder, "content");
    private string Progress => Path.Combine(folder, "progress");

    /// <summary>
    /// Each row names a file, a piece of its shipped text and the slip that takes its place. Rows
    /// with an é are written in Latin-1, so that the file is not valid UTF-8 either.
    /// </summary>
    [Theory]
    [InlineData("assets/core/settings.json", "[", "[{ \"é\": 1 },")]
    [InlineData("assets/core/services.json", "@SceneLoader", "@SceneLoder")]
    [InlineData("assets/app/start-up.json", "@LoadCues", "@LoadCue")]
    [InlineData("assets/app/start-up.json", "\"LoadSceneOperation\"", "\"LoadScenesOperation\"")]
    [InlineData("assets/app/content-updates.json", "@LoadCues", "@LoadCue")]
    [InlineData("assets/app/content-updates.json", "\"game\"", "")]
    [InlineData("assets/app/scenes.json", Everything, "null")]
    [InlineData("assets/offers/campaign-autumn.json", Everything, """{ "type": "OfferConfig" "name": "Autumn" }""")]
    [InlineData("templates/elsewhere/LevelLauncher.json", Everything, """{ "name": "Elsewhere" """)]
    [InlineData("templates/map/MapWorld.json", "@LevelLauncher", "@LevelLaunchers")]
    [InlineData("scenes/Map.json", Everything, "null")]
    [InlineData("scenes/Map.json", "\"@SagaMapState\"", "null")]
    [InlineData("scenes/Map.json", "\"playerData\": \"@PlayerData\",", "")]
    [InlineData("templates/map/LevelLauncher.json", "\"@locked_level\"", "null")]
    [InlineData("assets/map/tours.json", "\"@Tour1_Path\"", "null")]
    [InlineData("assets/app/start-up.json", "\"@LoadCues\"", "null")]
    [InlineData("scenes/Loading.json", "LoadingBar", "LoadingBr")]
    [InlineData("styles.json", "{", "[")]
    [InlineData("palette.json", Everything, "null")]
    [InlineData("labels.json", "\"cues\"", "\"é\"")]
    [InlineData("texts/en_text.json", "{", "{ \"é\": 1,")]
    [InlineData("pictures/panel.svg", "<svg", "<svg <")]
    [InlineData("pictures/pictures.json", "{", "{{")]
    [InlineData("sounds/button.json", "{", "{{")]
    [InlineData("configuration/Production/table_livesToPlay.json", "{", "[")]
    [InlineData("levels/TwoGulls.json", "\"layout\"", "\"layuot\"")]
    public void ASlipCostsNothingAndItsCorrectionGetsIn(string path, string right, string wrong)
    {
        // The spoilt file travels with a sound table that says 2000, which is how the test can
        // tell that the rest of release 2 took effect.
        Publish(2, (path, Spoil(path, right, wrong)));
        using LocalContentServer server = new(folder);
        using (PlayedGame game = Start(server))
        {
            game.PlayToMap();
            // The download may end before or after the map appears, so either state ends the wait.
            // If the release is only pending, the trip to the map below installs it.
            game.PlayUntil(static () => IsPending || Version == 2);
            Library.Get<Command>("GoToMap").Execute();
            game.PlayUntil(static () => Version == 2);
            game.PlayToMap();
            Assert.Equal(2000, Absence);
        }
        // The same path again, now with the shipped text. The table of release 3 says 3000.
        Publish(3, (path, Encoding.UTF8.GetBytes(Shipped(path))));
        using (PlayedGame game = Start(server))
        {
            game.PlayToMap();
            Assert.Empty(ContentMistakes.All); // of which a dialog would tell
            // Pending is enough here: the release is then on disk, and the next start has to take
            // it from there.
            game.PlayUntil(static () => IsPending || Version == 3);
        }
        using PlayedGame corrected = new(Progress);
        // No server this time, so version 3 and its 3000 can only come from the progress folder.
        corrected.PlayToMap();
        Assert.Equal((3, 3000), (Version, Absence));
    }

    /// <summary>
    /// The number is the version to fall back to: 1 is the content without any release, 2 is a
    /// release that has been played with before.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void AReleaseThatStopsTheStartIsSetAsideUntilThereIsAnother(int good)
    {
        const string start = "assets/app/start-up.json";
        using LocalContentServer server = new(folder);
        if (good > 1) PlayWith(good, server);
        Publish(3, (start, Spoil(start, "\"@LoadMap\",", "")));
        // Ends as soon as release 3 is in use, which is the first start that does not reach the
        // map.
        using (PlayedGame game = Start(server)) game.PlayUntil(static () => Version == 3);
        // The second such start runs without a server and is given ten seconds, after which the
        // loading screen still has the focus.
        using (PlayedGame game = new(Progress))
        {
            game.ExpectErrors("");
            game.PlayUntil(static () => Version == 3);
            game.Play(10);
            Assert.True(StateIdentifiers.LoadingState.IsFocused);
        }
        // The server still names 3 as its latest release. Both starts must reach the map with the
        // good version, and six seconds later 3 must not be pending again. The second round shows
        // that the refusal outlasts a restart.
        for (int starts = 0; starts < 2; starts++)
        {
            using PlayedGame game = Start(server);
            game.PlayToMap();
            game.Play(6);
            Assert.Equal((good, false), (Version, IsPending));
        }
        // A higher number is what lifts the refusal: release 4 carries the shipped start-up file
        // and is taken like any other.
        Publish(4, (start, Encoding.UTF8.GetBytes(Shipped(start))));
        using (PlayedGame game = Start(server)) game.PlayUntil(static () => IsPending || Version == 4);
        using PlayedGame corrected = new(Progress);
        corrected.PlayToMap();
        Assert.Equal(4, Version);
    }

    [Fact]
    public void AReleaseThatIsNoArchiveIsDownloadedOnce()
    {
        Publish(2, ("texts/new.txt", [1]));
        string release = Path.Combine(Server, "Desktop", "1", "2");
        string bundle = Path.Combine(release, "game.zip"), catalog = Path.Combine(release, "catalog_2.json");
        // The catalog holds the checksum of the real archive. It is swapped for that of the junk,
        // which also has the same length, so size and checksum both match and the fault shows only
        // when the bundle is opened as an archive.
        string hash = Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(bundle)));
        byte[] junk = new byte[new FileInfo(bundle).Length];
        File.WriteAllBytes(bundle, junk);
        File.WriteAllText(catalog, File.ReadAllText(catalog).Replace(hash, Convert.ToHexStringLower(SHA256.HashData(junk))));
        using LocalContentServer server = new(folder);
        using (PlayedGame game = Start(server))
        {
            game.PlayUntil(() => game.Log.Any(static line => line.StartsWith("The downloaded content 2 cannot be used.")));
            game.PlayToMap();
        }
        // With the bundle gone from the server, a second attempt to fetch it would fail and be
        // logged. The missing log line therefore shows that the game did not ask again.
        File.Delete(bundle);
        using (PlayedGame game = Start(server))
        {
            game.PlayToMap();
            game.Play(1);
            Assert.DoesNotContain(game.Log, static line => line.StartsWith("The content 2 could not be downloaded."));
        }
    }

    [Fact]
    public void AReleaseOutlivesAKillOnTheLoadingScreenAndDamageOnTheDisk()
    {
        Publish(2, ("texts/new.txt", new byte[9999]));
        using LocalContentServer server = new(folder);
        using (PlayedGame game = Start(server))
        {
            game.PlayUntil(static () => Version == 2);
            game.PlayToMap();
        }
        // The copy is taken while the game is still open on release 2, so nothing that it writes
        // when it closes can get into it.
        using (PlayedGame killed = Start(server))
        {
            killed.PlayUntil(static () => Version == 2);
            Folders.Copy(Progress, Progress + "-after-kill");
        }
        string bundle = Assert.Single(Directory.GetFiles(Progress + "-after-kill", "*.zip", SearchOption.AllDirectories));
        byte[] whole = File.ReadAllBytes(bundle);
        // Three bytes from position 60 on become zero and the length stays the same, so a check of
        // the size alone would not notice the damage.
        File.WriteAllBytes(bundle, [.. whole[..60], 0, 0, 0, .. whole[63..]]);
        using PlayedGame next = PlayedGame.WithContentServer(Progress + "-after-kill", server.Address);
        next.ExpectErrors("");
        next.PlayToMap();
        Assert.Equal(2, Version);
        // The game goes on with release 2 and fetches the bundle afresh in the meantime. The wait
        // ends when the file on disk equals the undamaged one byte for byte.
        next.PlayUntil(() => File.ReadAllBytes(bundle).SequenceEqual(whole));
    }

    [Fact]
    public void AfterAKillTheStartWaitsForAnotherReleaseAndBeginsWithIt()
    {
        using LocalContentServer server = new(folder);
        PlayWith(2, server);
        // Leaves a progress folder in which the last start with release 2 never got past the
        // loading screen.
        Kill(server);
        Publish(3, ("texts/new.txt", [1]));
        using PlayedGame game = Start(server);
        game.PlayToMap();
        // Release 3 is in use by the first arrival on the map, and the log shows no separate
        // installation. After an ordinary start a release found during play only becomes pending,
        // as release 4 does below.
        Assert.Equal(3, Version);
        Assert.DoesNotContain("Installing updates.....", game.Log);
        Publish(4, ("texts/new.txt", [1]));
        game.PlayUntil(static () => IsPending);
    }

    [Fact]
    public void AReleaseIsNotBlamedForASilentServer()
    {
        Publish(2, ("texts/new.txt", [1]));
        using (LocalContentServer server = new(folder))
        using (PlayedGame game = Start(server))
        {
            game.PlayUntil(static () => Version == 2);
            game.PlayToMap();
        }
        // A task that nobody completes stands for a server that accepts the question and never
        // answers.
        Task<string> never = new TaskCompletionSource<string>().Task;
        using (PlayedGame game = new(Progress, UpgradeServer.Settings))
        {
            UpgradeServer.Answer(never);
            // Ten seconds pass on the loading screen with release 2, and the game is then closed
            // there. This looks like a start that the release has stopped, but the next one must
            // still use version 2.
            game.Play(10);
            Assert.True(StateIdentifiers.LoadingState.IsFocused);
        }
        using PlayedGame next = new(Progress, UpgradeServer.Settings);
        UpgradeServer.Answer(never);
        next.PlayToMap();
        Assert.Equal(2, Version);
    }

    [Fact]
    public void AReleaseIsNotBlamedForAMinimisedWindow()
    {
        Publish(2, ("texts/new.txt", [1]));
        using LocalContentServer server = new(folder);
        using (PlayedGame game = Start(server))
        {
            game.PlayUntil(static () => Version == 2);
            game.PlayToMap();
        }
        using (PlayedGame game = new(Progress))
        {
            game.PlayUntil(static () => Version == 2);
            game.SetPaused(true);
            // Real time goes by while the game is paused. A start that measured its progress by
            // the clock alone would take this for a hang and hold it against release 2.
            Thread.Sleep(8500); // no frame passes
        }
        using PlayedGame next = new(Progress);
        next.PlayToMap();
        Assert.Equal(2, Version);
    }

    /// <param name="kills">How many starts in a row ended early. After two, the release pauses.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void AReleaseCanBeWithdrawn(int kills)
    {
        using LocalContentServer server = new(folder);
        PlayWith(2, server);
        // Kill waits for version 2, so both early ends fall on the release that is about to be
        // withdrawn.
        for (int i = 0; i < kills; i++) Kill(server);
        // Only the name of the latest version goes back to 1. The files of release 2 stay on the
        // server.
        File.WriteAllText(Path.Combine(Server, "Desktop", "1", "latest.txt"), "1");
        using (PlayedGame game = Start(server))
        {
            game.PlayToMap();
            game.PlayUntil(static () => IsPending || Version == 1);
        }
        using PlayedGame offline = new(Progress);
        offline.PlayToMap();
        // 1800 is the value that version 1 has in its own table, so the table has gone back
        // together with the number.
        Assert.Equal((1, 1800), (Version, Absence));
    }

    public void Dispose() => Directory.Delete(folder, true);

    private static bool IsPending => Library.Get<BoolVariable>("PendingUpdatesReadyToInstall").Value;
    private static int Version => Library.Get<IntVariable>("ContentBuildNumber").Value;
    private static int Absence => ConfigurationService.Get<IdleAppRestartSettings>()?["timeOut"].BackgroundTimeout ?? 0;

    /// <summary>Publishes a good release and plays with it long enough for it to prove itself.</summary>
    private void PlayWith(int version, LocalContentServer server)
    {
        Publish(version, ("texts/new.txt", [1]));
        using PlayedGame game = Start(server);
        game.PlayUntil(() => Version == version);
        game.PlayToMap();
        game.Play(6);
    }

    /// <summary>Has a start end on the loading screen, as a kill would: what is on disk by then is all that the next one finds.</summary>
    private void Kill(LocalContentServer server)
    {
        // The copy is made at the moment version 2 is in use, and it replaces the progress folder
        // only after the game is closed. What the game saves on closing is thereby lost, as in a
        // kill. The old folder must go first, because a move needs a free target.
        string killed = Progress + "-killed";
        using (PlayedGame game = Start(server))
        {
            game.PlayUntil(static () => Version == 2);
            Folders.Copy(Progress, killed);
        }
        Directory.Delete(Progress, true);
        Directory.Move(killed, Progress);
    }

    /// <summary>
    /// The caller owns the game and must dispose it. Tests that want no server open one on Progress
    /// directly.
    /// </summary>
    private PlayedGame Start(LocalContentServer server)
    {
        PlayedGame game = PlayedGame.WithContentServer(Progress, server.Address);
        game.ExpectErrors("");
        return game;
    }

    /// <summary>The text that the program has under this name, in whatever folder.</summary>
    private static string Shipped(string path)
    {
        // Looks for the bare file name in all folders under content and takes the first hit, so a
        // path in a folder of its own still finds the shipped file of that name. Without a hit the
        // text is an empty list, which serves as the correction for a file that the program does
        // not have.
        string[] found = Directory.GetFiles(Path.Combine(PlayedGame.Repository, "content"), Path.GetFileName(path), SearchOption.AllDirectories);
        return found.Length > 0 ? File.ReadAllText(found[0]) : "[]";
    }

    private static byte[] Spoil(string path, string right, string wrong)
    {
        string shipped = Shipped(path);
        // Fails when the shipped text no longer holds the piece to spoil. Otherwise the
        // replacement would change nothing and the test would pass with a good release.
        Assert.Contains(right, shipped);
        // Replaces each occurrence, so a row that turns { into [ does so throughout the file.
        string text = right == Everything ? wrong : shipped.Replace(right, wrong);
        // In Latin-1 the é is a single byte, which UTF-8 does not accept before a quotation mark.
        return (wrong.Contains('é') ? Encoding.Latin1 : Encoding.UTF8).GetBytes(text);
    }

    /// <summary>Publishes a release of one file and a table that tells which release it is.</summary>
    private void Publish(int version, (string Path, byte[] Content) file)
    {
        string release = Path.Combine(folder, version.ToString());
        Write(Path.Combine(release, file.Path), file.Content);
        // The version is written in front of three zeros: release 3 gives 3000. Absence thus tells
        // which release the table came from, independently of Version.
        Write(Path.Combine(release, Table), Encoding.UTF8.GetBytes($$"""[{ "key": "timeOut", "backgroundTimeout": {{version}}000 }]"""));
        ContentRelease.Publish(Server, build: 1, version, ("game", release));
    }

    private static void Write(string file, byte[] content)
    {
        // Creates missing parent folders and does nothing when they exist.
        Directory.CreateDirectory(Path.GetDirectoryName(file));
        File.WriteAllBytes(file, content);
    }
}
