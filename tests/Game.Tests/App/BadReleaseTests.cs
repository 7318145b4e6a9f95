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
    private const string Table = "configuration/Production/table_idleAppRestartSettings.json", Everything = "";

    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-release-").FullName;

    private string Server => Path.Combine(folder, "content");
    private string Progress => Path.Combine(folder, "progress");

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
        Publish(2, (path, Spoil(path, right, wrong)));
        using LocalContentServer server = new(folder);
        using (PlayedGame game = Start(server))
        {
            game.PlayToMap();
            game.PlayUntil(static () => IsPending || Version == 2);
            Library.Get<Command>("GoToMap").Execute();
            game.PlayUntil(static () => Version == 2);
            game.PlayToMap();
            Assert.Equal(2000, Absence);
        }
        Publish(3, (path, Encoding.UTF8.GetBytes(Shipped(path))));
        using (PlayedGame game = Start(server))
        {
            game.PlayToMap();
            Assert.Empty(ContentMistakes.All); // of which a dialog would tell
            game.PlayUntil(static () => IsPending || Version == 3);
        }
        using PlayedGame corrected = new(Progress);
        corrected.PlayToMap();
        Assert.Equal((3, 3000), (Version, Absence));
    }

    [Fact]
    public void AReleaseThatStopsTheStartIsSetAsideUntilThereIsAnother()
    {
        const string start = "assets/app/start-up.json";
        Publish(2, (start, Spoil(start, "\"@LoadMap\",", "")));
        using LocalContentServer server = new(folder);
        using (PlayedGame game = Start(server))
        {
            game.PlayUntil(static () => Version == 2);
            game.PlayUntil(() => Directory.GetFiles(Progress, "*.failed", SearchOption.AllDirectories).Length > 0, 20); // servers answer in their own time
            Assert.True(StateIdentifiers.LoadingState.IsFocused);
        }
        for (int starts = 0; starts < 2; starts++)
        {
            using PlayedGame game = Start(server);
            game.PlayToMap();
            game.Play(6);
            Assert.Equal((1, false), (Version, IsPending));
        }
        Publish(3, (start, Encoding.UTF8.GetBytes(Shipped(start))));
        using (PlayedGame game = Start(server)) game.PlayUntil(static () => IsPending || Version == 3);
        using PlayedGame corrected = new(Progress);
        corrected.PlayToMap();
        Assert.Equal(3, Version);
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
        using (PlayedGame killed = Start(server))
        {
            killed.PlayUntil(static () => Version == 2);
            Folders.Copy(Progress, Progress + "-after-kill");
        }
        string bundle = Assert.Single(Directory.GetFiles(Progress + "-after-kill", "*.zip", SearchOption.AllDirectories));
        byte[] whole = File.ReadAllBytes(bundle);
        File.WriteAllBytes(bundle, [.. whole[..60], 0, 0, 0, .. whole[63..]]);
        using PlayedGame next = PlayedGame.WithContentServer(Progress + "-after-kill", server.Address);
        next.ExpectErrors("");
        next.PlayToMap();
        Assert.Equal(2, Version);
        next.PlayUntil(() => File.ReadAllBytes(bundle).SequenceEqual(whole));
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
        Task<string> never = new TaskCompletionSource<string>().Task;
        using (PlayedGame game = new(Progress, UpgradeServer.Settings))
        {
            UpgradeServer.Answer(never);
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
            Thread.Sleep(8500); // no frame passes
        }
        using PlayedGame next = new(Progress);
        next.PlayToMap();
        Assert.Equal(2, Version);
    }

    [Fact]
    public void AReleaseCanBeWithdrawn()
    {
        Publish(2, ("texts/new.txt", [1]));
        using LocalContentServer server = new(folder);
        using (PlayedGame game = Start(server)) game.PlayUntil(static () => Version == 2);
        File.WriteAllText(Path.Combine(Server, "Desktop", "1", "latest.txt"), "1");
        using (PlayedGame game = Start(server))
        {
            game.PlayToMap();
            game.PlayUntil(static () => IsPending || Version == 1);
        }
        using PlayedGame offline = new(Progress);
        offline.PlayToMap();
        Assert.Equal((1, 1800), (Version, Absence));
    }

    public void Dispose() => Directory.Delete(folder, true);

    private static bool IsPending => Library.Get<BoolVariable>("PendingUpdatesReadyToInstall").Value;
    private static int Version => Library.Get<IntVariable>("ContentBuildNumber").Value;
    private static int Absence => ConfigurationService.Get<IdleAppRestartSettings>()?["timeOut"].BackgroundTimeout ?? 0;

    private PlayedGame Start(LocalContentServer server)
    {
        PlayedGame game = PlayedGame.WithContentServer(Progress, server.Address);
        game.ExpectErrors("");
        return game;
    }

    /// <summary>The text that the program has under this name, in whatever folder.</summary>
    private static string Shipped(string path)
    {
        string[] found = Directory.GetFiles(Path.Combine(PlayedGame.Repository, "content"), Path.GetFileName(path), SearchOption.AllDirectories);
        return found.Length > 0 ? File.ReadAllText(found[0]) : "[]";
    }

    private static byte[] Spoil(string path, string right, string wrong)
    {
        string shipped = Shipped(path);
        Assert.Contains(right, shipped);
        string text = right == Everything ? wrong : shipped.Replace(right, wrong);
        return (wrong.Contains('é') ? Encoding.Latin1 : Encoding.UTF8).GetBytes(text);
    }

    /// <summary>Publishes a release of one file and a table that tells which release it is.</summary>
    private void Publish(int version, (string Path, byte[] Content) file)
    {
        string release = Path.Combine(folder, version.ToString());
        Write(Path.Combine(release, file.Path), file.Content);
        Write(Path.Combine(release, Table), Encoding.UTF8.GetBytes($$"""[{ "key": "timeOut", "backgroundTimeout": {{version}}000 }]"""));
        ContentRelease.Publish(Server, build: 1, version, ("game", release));
    }

    private static void Write(string file, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file));
        File.WriteAllBytes(file, content);
    }
}
