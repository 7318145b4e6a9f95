/*
 * Plays whole starts of the game up to the map and checks what may delay, repeat or stop them: a
 * missing network, faulty content, long absences, and the word of a server that this version no
 * longer serves. Each test builds a PlayedGame, drives it by frames and key or button presses, and
 * reads the outcome from the state identifiers. Tests about what outlasts a start open several
 * games one after the other on the same Progress folder. FollowScenes records the scenes that load
 * from its call on, and Record writes the upgrade notice in its JSON form.
 */
using Engine.Content;
using Engine.Hosting;
using Engine.Interface;
using Engine.Scenes;
using Game.App.Content;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Persistence;
using Game.Players.Sessions;
using Game.States;
using Services.ContentServer;
using Xunit;

namespace Game.Tests.App;

public sealed class StartTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-start-").FullName;

    /// <summary>
    /// Games opened on this path one after the other share what was saved, which is how a test
    /// plays a second start. It lies within the temporary folder, so Dispose removes it too.
    /// </summary>
    private string Progress => Path.Combine(folder, "progress");

    [Fact]
    public void WithoutANetworkTheGameStartsAllTheSame()
    {
        using PlayedGame game = new();
        game.PlayToMap();
        Assert.Empty(game.Errors);
        Assert.Empty(ContentMistakes.All);
        Assert.True(ConfigurationService.Loader.IsLoaded(typeof(LivesToPlay)));
        Assert.InRange(game.Host.Seconds, 0, 5); // no step waited for an answer
    }

    [Fact]
    public void AFaultyStartIsToldAndGoesOn()
    {
        using PlayedGame game = new(files: ("kv_settings.json", "{}"));
        game.ExpectErrors("NullReferenceException", "The downloaded content cannot be opened");
        game.PlayUntil(static () => StateIdentifiers.GenericErrorPopupState.IsFocused, 5);
        game.Play(0.5);
        // The popup's button has to lead on to the map, so a fault costs a message and not the
        // game.
        game.Press("GenericErrorPopup/Main");
        game.PlayToMap();
    }

    [Fact]
    public void ALongAbsenceStartsTheGameAnew()
    {
        using PlayedGame game = new();
        game.PlayToMap();
        AppSessionOperation session = Library.Get<AppSessionOperation>("AppSession");
        // The limit lies between 1800 and 1801 seconds: after 1800 the map stays and the session
        // count is still 1, after 1801 the game loads anew.
        game.StayAway(1800);
        game.Play(1);
        Assert.Equal((true, 1), (StateIdentifiers.MainMenuState.IsFocused, session.SessionCount));
        game.StayAway(1801);
        // The second absence falls into the restart that the first has set off. Both count as
        // sessions, which with the first start makes 3, yet the game must still reach the map.
        game.StayAway(1801); // while the map still fades
        game.PlayUntil(static () => StateIdentifiers.LoadingState.IsOpen);
        game.PlayToMap();
        Assert.Equal(3, session.SessionCount);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void ALongAbsenceOnTheWayToATableStartsTheGameAnewToo()
    {
        using PlayedGame game = PlayedGame.OnMap();
        game.PressLevel(1);
        game.PressWhenUsable("LevelInfoPopup/Main");
        // Waits until the fade covers the whole screen, so that the absence falls between map and
        // table, when neither is in view.
        game.PlayUntil(static () => PlayedGame.Find("FadeCanvas/Sheet")?.GetComponent<Image>().Canvas.HidesAllBelow == true);
        game.StayAway(1801);
        game.PlayUntil(static () => StateIdentifiers.LoadingState.IsOpen);
        game.PlayToMap();
    }

    [Fact]
    public void EachStartIsASession()
    {
        int newSessions = 0;
        // newSessions adds up over the three starts. The second start falls on the same day, so it
        // raises SessionCount to 2 but not the event, and the sum stays 1; the third is a day
        // later and brings it to 2.
        foreach ((int start, int day, int expectedNewSessions) in new[] { (1, 1, 1), (2, 1, 1), (3, 2, 2) })
        {
            using PlayedGame game = new(Progress);
            game.Host.StartedAt = game.Host.StartedAt.AddDays(day);
            AppSessionOperation session = Library.Get<AppSessionOperation>("AppSession");
            // Has to be attached before the game plays on, because the event comes during the way
            // to the map.
            session.OnNewSessionStartedEvent += () => newSessions++;
            game.PlayToMap();
            Assert.Equal((start, start == 1, expectedNewSessions), (session.SessionCount, session.FirstSessionEver, newSessions));
            Assert.InRange(session.SessionTime.TotalSeconds, 0, 10);
        }
    }

    [Theory]
    [InlineData("Suggested", true)]
    [InlineData("forced", false)]
    public void AVersionThatServesNoLongerAsksForTheNewOneFirst(string upgradeType, bool mayGoOn)
    {
        // This game only leaves the notice in the device's store. It is disposed before the next
        // one opens the same folder.
        using (PlayedGame earlier = new(Progress)) PersistenceService.Set("StoredAppUpgrade_1", Record(upgradeType), "app", PersistenceScope.Device);
        using (PlayedGame game = new(Progress))
        {
            game.PlayUntil(static () => StateIdentifiers.VersionUpdatePopupState.IsFocused);
            game.Play(0.5);
            Assert.Equal(mayGoOn, PlayedGame.Find("Panel/Close") != null);
            // Escape must close a mere suggestion and leave a forced upgrade standing, just as
            // only the suggestion has a close button.
            game.PressKey(Key.Escape);
            game.Play(1);
            Assert.Equal(mayGoOn, !StateIdentifiers.VersionUpdatePopupState.IsOpen);
            if (!mayGoOn) return;
            game.PlayToMap();
        }
        using PlayedGame next = new(Progress);
        next.PlayToMap(); // a suggestion is made once
    }

    [Fact]
    public void InAnEmergencyNobodyPlaysOn()
    {
        // The server is given the folder above "content", so the rest of this path is what the
        // game asks it for.
        string record = Path.Combine(folder, "content", "Android", "1", "app_upgrade_config.json");
        Directory.CreateDirectory(Path.GetDirectoryName(record));
        File.WriteAllText(record, Record("emergency"));
        using LocalContentServer server = new(folder);
        // The order matters: the first round hears of the emergency from the server, the second
        // has another address but the same Progress, and must still stop the player.
        foreach (string address in new[] { server.Address, PlayedGame.Nowhere })
        {
            using PlayedGame game = PlayedGame.WithContentServer(Progress, address);
            game.PlayUntil(static () => StateIdentifiers.VersionUpdatePopupState.IsFocused);
            game.Play(3); // whatever else the start still brings
            Assert.Equal("Update", PlayedGame.TextOf("EmergencyPopup/Main")); // it does without the languages
            Assert.True(StateIdentifiers.VersionUpdatePopupState.IsFocused);
            Assert.Null(PlayedGame.Find("Panel/Close"));
            Assert.Null(PlayedGame.Find("FadeCanvas"));
        }
    }

    [Fact]
    public void TheStartWaitsToHearWhetherThisVersionServes()
    {
        // Left open, so that the test decides in which moment the server answers.
        TaskCompletionSource<string> answer = new();
        using PlayedGame game = PlayedGame.OfNewPlayer(Progress, UpgradeServer.Settings);
        UpgradeServer.Answer(answer.Task);
        game.Play(3);
        Assert.True(StateIdentifiers.LoadingState.IsFocused);
        answer.SetResult(Record("forced"));
        game.PlayUntil(static () => StateIdentifiers.VersionUpdatePopupState.IsFocused);
        game.Play(1);
        // LoadingState is still open beneath the popup, so the start has halted there and has not
        // gone on to the map.
        Assert.True(StateIdentifiers.VersionUpdatePopupState.IsFocused && StateIdentifiers.LoadingState.IsOpen);
    }

    [Fact]
    public void ContentThatArrivesWhileTheStartWaitsIsInstalledOnTheWay()
    {
        TaskCompletionSource<string> answer = new();
        using PlayedGame game = new(Progress, UpgradeServer.Settings);
        UpgradeServer.Answer(answer.Task);
        game.Play(3);
        Library.Get<ContentUpdateCheckOperation>("CheckForNewContent").ToggleContentUpdate();
        // Called when the first loading scene is already there, so the list begins with what the
        // new content causes: Install, then Loading once more, then Map.
        List<string> scenes = FollowScenes();
        answer.SetResult(Record("none"));
        game.PlayToMap();
        Assert.Equal(["Install", "Loading", "Map"], scenes);
    }

    [Fact]
    public void TwoReasonsToStartAnewMakeOneStart()
    {
        using PlayedGame game = PlayedGame.OnMap();
        List<string> scenes = FollowScenes();
        game.StayAway(1801);
        game.Frame();
        // The absence has already asked for a restart one frame earlier. The list may hold
        // "Loading" only once all the same.
        SceneManager.Load("Loading"); // as after a restore
        game.PlayUntil(static () => StateIdentifiers.LoadingState.IsOpen);
        game.PlayToMap();
        Assert.Equal(["Loading", "Map"], scenes);
    }

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>
    /// The list goes on filling after it is returned, so call this before the step whose scenes are
    /// to be counted.
    /// </summary>
    private static List<string> FollowScenes()
    {
        List<string> scenes = [];
        SceneManager.Loaded += (scene, _) => scenes.Add(scene.Name);
        return scenes;
    }

    /// <summary>
    /// With two dollar signs only doubled braces insert a value, and the single ones remain part of
    /// the JSON.
    /// </summary>
    private static string Record(string upgradeType) => $$"""{ "upgradeType": "{{upgradeType}}", "upgradeToVersion": "2.0" }""";
}
