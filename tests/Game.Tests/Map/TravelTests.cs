using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Game.Levels;
using Game.Map.Cities;
using Game.Map.Tours;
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
    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-travel-").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void EveryTourHasAPlaceForEachLevelAndAllItsSlices()
    {
        using PlayedGame game = new();
        foreach (TourLayout layout in Loaded.All<TourLayout>())
        {
            Tour tour = Library.Get<Tour>($"{layout.TourLabel}_Info");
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
        game.WinAndReturn(stars: 1);
        game.PlayUntilFree();
        Assert.Equal(1, Player.ToursData.GetStars("World1Tour2", 12));

        game.CloseCard();
        Travel(game, "PreviousTourLauncher");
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
        Assert.Equal((true, Star1), (Stop(13).PlayerOnLauncher, Stop(13).State));
    }

    [Fact]
    public void InANarrowWindowTheViewFollowsThePinOntoTheNextTour()
    {
        using PlayedGame game = new PlayedGame().StartAt(12);
        game.PlayToMap();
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
        Assert.Equal(objects[1], objects[2]);
    }

    [Fact]
    public void ALevelWithoutACityIsToldAndGetsNoGate()
    {
        using PlayedGame game = PlayedGame.OnMap();
        CityPrizeController launcher = Loaded.First<CityPrizeController>();
        launcher.Initialize(DataAsset.Create<LevelSettings>("Nowhere"));
        Assert.False(launcher.HasLock);
        Assert.Equal("Couldn't find city for level 1", Assert.Single(game.Errors));
        game.ExpectErrors("Couldn't find city");
    }

    [Fact]
    public void ATourThatCannotBeLoadedSaysSoAndASecondTryWorks()
    {
        string server = Path.Combine(folder, "content"), progress = Path.Combine(folder, "progress");
        ContentRelease.Publish(server, build: 1, version: 2, Bundle("game", "a.txt"), Bundle("Tour2", "b.txt"), Bundle("Tour3", "c.txt"));
        string Far(string tour) => Directory.GetFiles(server, $"{tour}.zip", SearchOption.AllDirectories)[0];
        (string Second, string Third) far = (Far("Tour2"), Far("Tour3"));
        File.Move(far.Second, far.Second + ".lost");
        File.Move(far.Third, far.Third + ".lost");
        using LocalContentServer content = new(folder);
        static bool IsTold() => PlayedGame.Find("DownloadFailedPopup") != null;

        using (PlayedGame game = PlayedGame.WithContentServer(progress, content.Address).StartAt(11))
        {
            game.PlayUntil(static () => Library.Get<BoolVariable>("PendingUpdatesReadyToInstall").Value || ContentFiles.Exists("a.txt"));
            game.PlayToMap();
            if (!ContentFiles.Exists("a.txt")) Library.Get<Command>("GoToMap").Execute(); // unless the start was slow enough to install it
            game.PlayUntil(static () => ContentFiles.Exists("a.txt"));
            game.PlayToMap();

            game.Press("NextTourLauncher");
            game.PlayUntil(IsTold);
            game.PressWhenUsable("DownloadFailedPopup/Main");
            game.PlayUntilFree();
            Assert.True(City == "Saltmere" && Stop(11).PlayerOnLauncher);

            File.Move(far.Second + ".lost", far.Second);
            Travel(game, "NextTourLauncher");
            Assert.Equal("Ozhara Gate", City);
            Player.MaximumUnlockedLevel.Value = 25;
            Player.Save();
        }

        using PlayedGame later = PlayedGame.WithContentServer(progress, content.Address); // with no tour to go back to
        later.PlayUntil(IsTold);
        File.Move(far.Third + ".lost", far.Third);
        later.PressWhenUsable("DownloadFailedPopup/Main");
        later.PlayToMap();
        Assert.True(City == "Norrfell" && Stop(26).PlayerOnLauncher);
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
        Assert.Equal((true, 5760), (IsCardOpen, View.Content.Width));
    }

    private static void Travel(PlayedGame game, string button)
    {
        game.Press(button);
        game.PlayUntilFree();
    }

    private (string Label, string Folder) Bundle(string label, string file)
    {
        string files = Directory.CreateDirectory(Path.Combine(folder, label)).FullName;
        File.WriteAllText(Path.Combine(files, file), label);
        return (label, files);
    }
}
