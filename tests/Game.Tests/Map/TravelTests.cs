/*
 * Follows the pin from one tour to the next, first with the tours of the program and then with
 * tours that a content release brings. For the latter, Publish writes a release into the test's
 * folder, a local server or a handler of SharedHttp delivers it, and successive games share one
 * progress folder to show what a device keeps. Bundles are renamed, deleted or held back to make a
 * download fail or hang. A game must be disposed before the next one opens the same progress.
 */
using System.Net;
using System.Text;
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Game.App.Content;
using Game.Core.Network;
using Game.Levels;
using Game.Map.Cities;
using Game.Map.Tours;
using Game.Tests.App;
using Game.Variables;
using Game.Variables.Commands;
using Services.ContentServer;
using Xunit;
using static Game.Map.LevelLauncher.States;
using static Game.Tests.Map.PlayedMap;

namespace Game.Tests.Map;

/// <summary>From tour to tour.</summary>
public sealed class TravelTests : IDisposable
{
    /// <summary>
    /// Holds the progress, the loose files of each release under its version number, and the
    /// published bundles under "content".
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-travel-").FullName;

    private string Progress => Path.Combine(folder, "progress");

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void EveryTourHasAPlaceForEachLevelAndAllItsSlices()
    {
        using PlayedGame game = new();
        foreach (TourLayout layout in Loaded.All<TourLayout>())
        {
            Tour tour = Library.Get<Tour>($"{layout.TourLabel}_Info");
            // The scroll path has one child for each level, and a tour with a different number
            // would leave levels without a place or places without a level.
            Assert.Equal(layout.Cities.Sum(static city => city.Levels.Count), tour.ScrollPath.Transform.ChildCount);
            for (int i = 0; i < tour.NumberOfSlices; i++) Assert.NotNull(Templates.Get($"{layout.TourLabel}_{i}").GetComponent<Canvas>());
        }
    }

    [Fact]
    public void ThePinTravelsOnToTheNextTourAndASideButtonLeadsBackToIt()
    {
        using PlayedGame game = new PlayedGame().StartAt(12);
        game.PlayToMap();
        game.PressLevel(12);
        game.WinAndReturn(stars: 1);
        game.PlayUntilFree();
        Assert.True(Saga.PlayerPin.IsHoveringNextTourLauncher && !IsCardOpen);

        Travel(game, "NextTourLauncher");
        Assert.Equal(("Ozhara Gate", "Tour 2 · Ozhara Road"), (City, PlayedGame.TextOf("TourName")));
        Assert.Equal((Stop(13).PlayerPinPlaceholder, Star0Pulsing), (Saga.PlayerPin.Position, Stop(13).State));
        Assert.True(PlayedGame.Find("Fog").Transform.Position.X > 1920, "The fog begins at the second city.");
        // WinAndReturn presses the button of an open card, so this also relies on the card of
        // level 13 having opened on arrival.
        game.WinAndReturn(stars: 1);
        game.PlayUntilFree();
        // Stars are stored by an index from 0, so 12 is level 13.
        Assert.Equal(1, Player.ToursData.GetStars("World1Tour2", 12));

        game.CloseCard();
        Travel(game, "PreviousTourLauncher");
        // The pin stays on the second tour, so its picture must be missing while the first is
        // shown.
        Assert.True(City == "Saltmere" && PlayedGame.Find("PlayerPin/Picture") == null);
        Travel(game, "OnToPin");
        Assert.True(City == "Ozhara Gate" && Stop(14).PlayerOnLauncher && PlayedGame.Find("PlayerPin/Picture") != null);

        // Whoever plays the first tour's last level again travels on to a city that is open already.
        Travel(game, "PreviousTourLauncher");
        game.PressLevel(12);
        game.PlayUntilFree();
        game.WinAndReturn(stars: 1);
        game.PlayUntilFree();
        Travel(game, "NextTourLauncher");
        // The star won earlier on level 13 is still there; travelling on again must not reset the
        // level to a new one.
        Assert.Equal((true, Star1), (Stop(13).PlayerOnLauncher, Stop(13).State));
    }

    [Fact]
    public void InANarrowWindowTheViewFollowsThePinOntoTheNextTour()
    {
        using PlayedGame game = new PlayedGame().StartAt(12);
        game.PlayToMap();
        // At this width only a small part of the strip is in view, so the pin is visible only if
        // the view has followed it.
        game.Host.Size = new(300, 700);
        game.Play(0.1);
        game.PressLevel(12);
        game.WinAndReturn(stars: 1);
        game.PlayUntilFree();
        Travel(game, "NextTourLauncher");
        Assert.True(Stop(13).PlayerOnLauncher && Saga.IsPlayerPinVisible);
    }

    [Fact]
    public void TravellingLeavesNothingBehind()
    {
        using PlayedGame game = new PlayedGame().StartAt(11);
        game.PlayToMap();
        int[] objects = new int[3];
        for (int trip = 0; trip < objects.Length; trip++)
        {
            Travel(game, "NextTourLauncher");
            Travel(game, "PreviousTourLauncher");
            objects[trip] = Loaded.All<EngineObject>().Count;
        }
        // The first round trip may load things that stay. From the second on, the count has to be
        // steady.
        Assert.Equal(objects[1], objects[2]);
    }

    [Fact]
    public void ALevelWithoutACityIsToldAndGetsNoGate()
    {
        using PlayedGame game = PlayedGame.OnMap();
        CityPrizeController launcher = Loaded.First<CityPrizeController>();
        // This level belongs to no city, so the search for its city fails.
        launcher.Initialize(DataAsset.Create<LevelSettings>("Nowhere"));
        Assert.False(launcher.HasLock);
        Assert.Equal("Couldn't find city for level 1", Assert.Single(game.Errors));
        game.ExpectErrors("Couldn't find city");
    }

    [Fact]
    public void ATourThatOnlyAReleaseBringsIsFetchedOnTheWayThereAndFromThenOnKeptUpToDate()
    {
        // The tours get labels that the program does not know, so their content can come only from
        // the release.
        string world = Shipped("assets/world.json").Replace("\"Tour2\"", "\"Far2\"").Replace("\"Tour3\"", "\"Far3\"");
        // The "game" bundle carries the description of Far2, while its templates lie in a bundle
        // of their own. The map can therefore name the tour before it can show it.
        void PublishFar(int version) => Publish(version, ("game", [("assets/world.json", world), Far(2)[0]]), ("Far2", Far(2)[1..]), ("Far3", Far(3)));
        PublishFar(2);
        (string second, string third) = (FindBundle("Far2"), FindBundle("Far3"));
        // Under another name the bundle cannot be delivered, although the catalog still lists it.
        // Renaming it back repairs the server without a new release.
        File.Move(second, second + ".lost");
        File.Move(third, third + ".lost");
        using LocalContentServer content = new(folder);
        using (PlayedGame game = PlayedGame.WithContentServer(Progress, content.Address).StartAt(11))
        {
            game.ExpectErrors("\"Far2_"); // it is named before it is there
            PlayToMapWith(game, 2);
            game.Press("NextTourLauncher");
            game.PlayUntil(IsTold);
            game.PressWhenUsable("DownloadFailedPopup/Main");
            game.PlayUntilFree();
            // After the failed download the player is back where the journey began.
            Assert.True(City == "Saltmere" && Stop(11).PlayerOnLauncher);

            File.Move(second + ".lost", second);
            Travel(game, "NextTourLauncher");
            Assert.Equal("Ozhara Gate", City);
            // Index 25 is level 26, the first of the third tour, whose bundle is still lost. It is
            // saved so that the next games start with a tour they do not have.
            Player.MaximumUnlockedLevel.Value = 25;
            Player.Save();
        }

        using (PlayedGame game = new(Progress))
        {
            game.PlayUntil(IsTold);
            game.Play(10); // while it asks the player, the release is not to blame
        }
        using (PlayedGame game = PlayedGame.WithContentServer(Progress, content.Address))
        {
            game.PlayUntil(IsTold);
            game.PressWhenUsable("DownloadFailedPopup/Main");
            game.PlayToMap();
            // The tour of level 26 cannot be fetched, so the map falls back to the one before it.
            Assert.Equal("Tamrun", City); // the end of the tour before
            File.Move(third + ".lost", third);
            Travel(game, "OnToPin");
            Assert.True(City == "Norrfell" && Stop(26).PlayerOnLauncher);
            // The new release is published while the game runs, and the wait below ends when it is
            // ready to install.
            PublishFar(3);
            game.PlayUntil(static () => Library.Get<BoolVariable>("PendingUpdatesReadyToInstall").Value);
        }

        using PlayedGame offline = new(Progress);
        // No server is given here, so release 3 and the third tour must both come from what the
        // device has kept.
        offline.PlayToMap();
        Assert.Equal((3, "Norrfell"), (Library.Get<IntVariable>("ContentBuildNumber").Value, City));
    }

    [Fact]
    public void ATourThatTheServerLacksKeepsNoReleaseAwayAndTheFormerOneServesMeanwhile()
    {
        string world = Shipped("assets/world.json").Replace("\"Tour1\"", "\"Far1\"");
        // Tour2 is published with nothing but its version mark, which is enough for Edition to
        // tell which release is in use.
        void PublishFar(int version) => Publish(version, ("game", [("assets/world.json", world), Far(1)[0]]), ("Far1", Far(1)[1..]), ("Tour2", []));
        using LocalContentServer content = new(folder);
        PublishFar(2);
        using (PlayedGame game = PlayedGame.WithContentServer(Progress, content.Address))
        {
            game.ExpectErrors("\"Far1_");
            PlayToMapWith(game, 2);
            // Once fetched, Tour2 is also on the device and has to move on to release 3 later,
            // while Far1 stays behind.
            Task<bool> download = KVAddressables.DownloadDependenciesAsync("Tour2");
            game.PlayUntil(() => download.IsCompleted);
            game.Play(6); // the release proves itself
        }
        PublishFar(3);
        string release = Path.Combine(folder, "content", "Desktop", "1", "3"), lost = Path.Combine(release, "Far1.zip");
        string catalog = Path.Combine(release, "catalog_3.json");
        // A "former" entry is planted in the server's catalog, and the release has to work in
        // spite of it.
        File.WriteAllText(catalog, File.ReadAllText(catalog).Replace("\"sha256\"", "\"former\": \"../elsewhere\", \"sha256\"")); // only the device knows that
        File.Move(lost, lost + ".lost");
        using (PlayedGame game = PlayedGame.WithContentServer(Progress, content.Address)) PlayToMapWith(game, 3);
        using (PlayedGame offline = new(Progress))
        {
            offline.PlayToMap();
            // Release 3 is in force, yet Far1 still comes from release 2 because its new bundle
            // was lost. Tour2 has moved on.
            Assert.Equal((3, "Port Amarel", "2", "3"), (Library.Get<IntVariable>("ContentBuildNumber").Value, City, Edition("Far1"), Edition("Tour2")));
        }
        File.Move(lost + ".lost", lost);
        using PlayedGame next = PlayedGame.WithContentServer(Progress, content.Address);
        next.PlayToMap();
        // With the bundle back on the server, the running game fetches it and replaces the former
        // one.
        next.PlayUntil(static () => Edition("Far1") == "3");
    }

    [Fact]
    public void AReleaseCountsWhileTheServerStillKeepsATourOfItBack()
    {
        Publish(2, ("game", []), ("Tour1", []));
        using (LocalContentServer content = new(folder))
        using (PlayedGame game = PlayedGame.WithContentServer(Progress, content.Address)) PlayToMapWith(game, 2);
        Publish(3, ("game", []), ("Tour1", []));
        using (PlayedGame game = new(Progress, UpgradeServer.Settings))
        {
            bool isAsked = false;
            SharedHttp.AnswerFor(UpgradeServer.Host, async (request, cancellation) =>
            {
                string file = folder + request.RequestUri.AbsolutePath;
                // The flag stays set once the tour's bundle of release 3 has been asked for. From
                // then on no request is answered, this one included, and each waits until it is
                // cancelled.
                isAsked |= file.EndsWith("3/Tour1.zip");
                if (isAsked) await Task.Delay(Timeout.Infinite, cancellation);
                return File.Exists(file) ? new(HttpStatusCode.OK) { Content = new ByteArrayContent(File.ReadAllBytes(file)) } : new(HttpStatusCode.NotFound);
            });
            game.PlayUntil(() => isAsked);
        }
        using PlayedGame next = new(Progress);
        next.PlayToMap();
        Assert.Equal(3, Library.Get<IntVariable>("ContentBuildNumber").Value);
    }

    [Fact]
    public void AReleaseIsNotBlamedForATourThatIsLongInComing()
    {
        string world = Shipped("assets/world.json").Replace("\"Tour1\"", "\"Far1\"");
        Publish(2, ("game", [("assets/world.json", world), Far(1)[0]]), ("Far1", Far(1)[1..]));
        using (PlayedGame game = StartWithSilentServer())
        {
            game.ExpectErrors("\"Far1_");
            game.Play(12);
            // The cover still hides the map after twelve seconds, since the tour's bundle never
            // comes.
            Assert.NotNull(PlayedGame.Find("Cover"));
        }
        using PlayedGame next = new(Progress);
        next.ExpectErrors("\"Far1_");
        next.PlayUntil(IsTold);
        // The player is told of the failed download, but the device keeps release 2 and does not
        // go back to an earlier one.
        Assert.Equal(2, Library.Get<IntVariable>("ContentBuildNumber").Value);
    }

    [Fact]
    public void ATourOfTheProgramHasAStopForEachNewLevelWhileItsSuccessorIsLongInComing()
    {
        // One level more in the first city makes thirteen in the tour, while the program's own
        // path was made for twelve.
        string world = Shipped("assets/world.json").Replace("\"TheHarbourMaster\"", "\"TheHarbourMaster\", \"ThreeGulls\"");
        Publish(2, ("game", [("assets/world.json", world), ("levels/ThreeGulls.json", Shipped("levels/TwoGulls.json"))]), ("Tour1", []));
        using PlayedGame game = StartWithSilentServer();
        game.PlayToMap();
        Assert.Equal((2, "Port Amarel"), (Library.Get<IntVariable>("ContentBuildNumber").Value, City));
        float[] stops = [.. Enumerable.Range(0, 13).Select(static level => Saga.GetLevelLauncherData(level).Position.X)];
        // These are the seven stops of the first city, with the new level among them.
        Assert.Equal([495, 915, 1320, 1620, 1935, 2280, 2670], stops[..7]); // as far as the next city's gate, for which the strip has an arch
        // Neighbouring stops must lie more than 200 apart, so that the added level does not crowd
        // the others.
        Assert.All(stops.Zip(stops.Skip(1)), static pair => Assert.True(pair.First + 200 < pair.Second));
    }

    [Fact]
    public void APathThatEndsBeforeTheLastCityHasRoomForItsLevels()
    {
        // Two points are far fewer than the tour's twelve levels. The last level, index 11, must
        // land on the path's end at 2000.
        const string path = """{ "use": "TourPath", "children": [{ "position": [500, -300] }, { "position": [2000, -300] }] }""";
        using PlayedGame game = new PlayedGame(files: ("templates/tours/Tour1/Tour1_Path.json", path)).StartAt(2);
        game.PlayToMap();
        Assert.Equal(2000, Saga.GetLevelLauncherData(11).Position.X);
    }

    [Fact]
    public void WhereATourOfTheProgramCannotBeReplacedItIsShownAsItWas()
    {
        Publish(2, ("game", []), ("Tour1", [("texts/new.txt", "")]));
        // The catalog lists a bundle that cannot be had, so the tour shipped with the program has
        // to serve.
        File.Delete(FindBundle("Tour1"));
        using LocalContentServer content = new(folder);
        using PlayedGame game = PlayedGame.WithContentServer(Progress, content.Address);
        PlayToMapWith(game, 2);
        Assert.Equal("Port Amarel", City);
    }

    [Fact]
    public void AMissingSliceIsToldOnceAndLeavesItsLevelsPlayable()
    {
        using PlayedGame game = new PlayedGame(files: ("templates/tours/Tour1/Tour1_1.json", """{ "use": "Nothing" }""")).StartAt(2);
        game.ExpectErrors("Tour1_1");
        game.PlayToMap();
        game.Play(1);
        game.PressLevel(2);
        Assert.Single(game.Errors, "Slice not found: Tour1_1");
        // The strip keeps its full width of 5760 without the slice, so the levels stay where they
        // were.
        Assert.Equal((true, 5760), (IsCardOpen, View.Content.Width));
    }

    private static void Travel(PlayedGame game, string button)
    {
        game.Press(button);
        game.PlayUntilFree();
    }

    /// <summary>The release from which a bundle in use comes.</summary>
    private static string Edition(string label) => Encoding.UTF8.GetString(ContentFiles.ReadBytes($"{label}.txt"));

    private static bool IsTold() => PlayedGame.Find("DownloadFailedPopup") != null;

    private static string Shipped(string file) => File.ReadAllText(Path.Combine(PlayedGame.Repository, "content", file));

    /// <summary>One of the program's tours under a name that the program does not know.</summary>
    private static (string Path, string Text)[] Far(int tour)
    {
        // The description comes first in the result and the templates follow. Callers rely on this
        // when they put [0] into the "game" bundle and [1..] into the tour's own.
        string[] parts = ["Path", "Cities", .. Enumerable.Range(0, 8).Select(static slice => $"{slice}")];
        return
        [
            ($"assets/far-{tour}.json", $$"""
                { "type": "Tour", "name": "Far{{tour}}_Info", "scrollPath": "@Far{{tour}}_Path", "cityBounds": "@Far{{tour}}_Cities",
                  "numberOfSlices": 8, "sliceWidth": 720, "lastSliceWidth": 720 }
                """),
            .. parts.Select(part => ($"templates/far/Far{tour}_{part}.json", Shipped($"templates/tours/Tour{tour}/Tour{tour}_{part}.json"))),
        ];
    }

    /// <summary>Plays until the map stands with a release.</summary>
    private static void PlayToMapWith(PlayedGame game, int version)
    {
        IntVariable content = Library.Get<IntVariable>("ContentBuildNumber");
        // The release may be installed during the start or only be waiting, and waiting for the
        // number alone would hang in the second case.
        game.PlayUntil(() => content.Value == version || Library.Get<BoolVariable>("PendingUpdatesReadyToInstall").Value);
        game.PlayToMap();
        // Going to the map again gives the waiting release its chance to be installed, and the
        // number changes then.
        if (content.Value != version) Library.Get<Command>("GoToMap").Execute(); // unless the start was slow enough to install it
        game.PlayUntil(() => content.Value == version);
        game.PlayToMap();
    }

    /// <summary>Starts with the release that was published, on a device that has all of it but its tours. Those never come.</summary>
    private PlayedGame StartWithSilentServer()
    {
        // The first game only downloads the release. It and its server are gone before the second
        // game opens the same progress.
        using (LocalContentServer content = new(folder))
        using (PlayedGame first = PlayedGame.WithContentServer(Progress, content.Address))
            first.PlayUntil(static () => Library.Get<BoolVariable>("PendingUpdatesReadyToInstall").Value);
        PlayedGame game = new(Progress, UpgradeServer.Settings);
        // Requests for bundles hang until they are cancelled, and others are answered with "not
        // found" at once. That tells a slow tour from a missing one.
        SharedHttp.AnswerFor(UpgradeServer.Host, static async (request, cancellation) =>
        {
            if (request.RequestUri.AbsolutePath.EndsWith(".zip")) await Task.Delay(Timeout.Infinite, cancellation);
            return new(HttpStatusCode.NotFound);
        });
        return game;
    }

    /// <summary>
    /// Writes the files of each bundle below a folder for the version and then has them packed. A
    /// bundle given without files still gets its version mark, so its content differs from release
    /// to release.
    /// </summary>
    private void Publish(int version, params (string Label, (string Path, string Text)[] Files)[] bundles)
    {
        string release = Path.Combine(folder, version.ToString());
        foreach ((string label, (string Path, string Text)[] files) in bundles)
        {
            foreach ((string path, string text) in files.Append(($"{label}.txt", $"{version}")))
            {
                string file = Path.Combine(release, label, path);
                Directory.CreateDirectory(Path.GetDirectoryName(file));
                File.WriteAllText(file, text);
            }
        }
        ContentRelease.Publish(
            Path.Combine(folder, "content"), build: 1, version, bundles.Select(bundle => (bundle.Label, Path.Combine(release, bundle.Label))));
    }

    /// <summary>
    /// Searches all published versions and takes the first hit, so it is clear which bundle is
    /// meant only while a single release holds the label. It throws if there is none.
    /// </summary>
    private string FindBundle(string label) => Directory.GetFiles(Path.Combine(folder, "content"), $"{label}.zip", SearchOption.AllDirectories)[0];
}
