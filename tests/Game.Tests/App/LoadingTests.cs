/*
 * Plays the game up to the loading screen or the map and checks the things that cover the screen:
 * the postcard, fades, overlays and clouds. Tests add small templates of their own where they need
 * a special setup, then advance the game by fractions of a second and look at colours, texts and
 * open states. Each test keeps its game in the shared field, so that Dispose closes it even after
 * a failed check.
 */
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Game.App.Loading;
using Game.States;
using Game.Tests.Map;
using Game.UI.Popups;
using Game.Variables.Commands;
using Xunit;

namespace Game.Tests.App;

public sealed class LoadingTests : IDisposable
{
    private PlayedGame game;

    [Fact]
    public void TheGameComesToItsFirstScreenByItself()
    {
        game = PlayedGame.OnMap();
        Assert.Empty(game.Errors);
        Assert.Empty(ContentMistakes.All);
        Assert.Null(PlayedGame.Find("FadeIn"));
    }

    [Fact]
    public void TheLoadingScreenShowsTheCityThatItNames()
    {
        // The setting keeps the start on the loading screen, which leaves time to find the
        // postcard.
        game = new PlayedGame(settings: new() { [PlayedGame.ShowPrivacyNotice] = "holds the screen" }).StartAt(20);
        game.PlayUntil(static () => PlayedGame.Find("Postcard") != null);
        game.TakePicture("loading");
        Assert.Equal(("Tamrun", "photo-tamrun"), (PlayedGame.TextOf("Destination"), PlayedGame.Find("Postcard/Picture").GetComponent<Image>().Sprite.Name));
    }

    [Fact]
    public void AFadeWaitsForItsEvent()
    {
        game = PlayedGame.OnMap(
            ("assets/go.json", """{ "type": "ScriptableEvent", "name": "Go" }"""),
            ("templates/Dusk.json", """{ "use": "FadeCanvas", "FadeCanvas": { "fadeOutOnStart": true, "fadeDuration": 0.5, "triggerEvent": "@Go" } }"""));
        FadeCanvas fade = EngineObject.Instantiate(Templates.Get("Dusk")).GetComponent<FadeCanvas>();
        Image sheet = fade.GetComponentInChildren<Image>();
        // A second is twice the fade's duration, yet the sheet is still clear: the fade has not
        // begun without its event.
        game.Play(1);
        Assert.Equal(0, sheet.Color.A);
        Library.Get<ScriptableEvent>("Go").Trigger();
        // Half of the 0.5 seconds gives half the opacity. Another 0.3 makes 0.55, which is past
        // the end, and the held reference then equals null.
        game.Play(0.25);
        Assert.Equal(0.5f, sheet.Color.A, 0.05f);
        game.Play(0.3);
        Assert.True(fade == null);
    }

    [Fact]
    public void AnOverlayStaysAsLongAsItHasCompany()
    {
        game = PlayedGame.OnMap(("templates/Night.json", """
            { "use": "FadeOverlay", "FadeOverlayPopup": { "stateIdentifier": "@CreditsState", "exitWithStates": ["@InfoPopupState", "@DownloadFailedState"] } }
            """));
        // InfoPopupState is one of the two states that the overlay is tied to. This popup has to
        // be open first, and closing it is what ends the overlay.
        Popup information = Templates.Get("InfoPopup").GetComponent<Popup>();
        information.Open();
        Templates.Get("Night").GetComponent<Popup>().Open();
        game.Play(0.5);
        Assert.True(StateIdentifiers.CreditsState.IsOpen);
        Popup.Close(information);
        game.Play(0.5);
        Assert.False(StateIdentifiers.CreditsState.IsOpen);
    }

    [Fact]
    public void CloudsCoverTheScreenAndLeaveNothingBehind()
    {
        game = PlayedGame.OnMap();
        LoadingScreen screen = EngineObject.Instantiate(Templates.Get("CloudCover")).GetComponent<LoadingScreen>();
        bool isShown = false;
        screen.Show(() => isShown = true);
        game.PlayUntil(() => isShown);
        game.TakePicture("clouds");
        List<string> texts = [];
        Label label = screen.GetComponentInChildren<Label>();
        // Reads first and plays 0.4 seconds afterwards, so the texts belong to 0, 0.4, 0.8, 1.2
        // and 1.6 seconds. The dots go one, two, three, none and start again.
        for (int i = 0; i < 5; i++, game.Play(0.4)) texts.Add(label.Text);
        Assert.Equal(["Loading .", "Loading ..", "Loading ...", "Loading ", "Loading ."], texts);
        screen.Hide();
        // Hiding takes time: after 0.6 seconds the label still exists but has lost its dots, and
        // after 1.2 the whole screen is gone.
        game.Play(0.6);
        Assert.Equal("Loading", label.Text);
        game.Play(0.6);
        Assert.True(screen == null);
    }

    public void Dispose() => game.Dispose();
}
