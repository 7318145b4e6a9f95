/*
 * Plays popups in a whole game and checks their states, input and lifetime. Popup.Open takes a
 * template and hands the instance to a callback, at once or after a wait; the state identifier
 * tells whether the popup counts as open, and the game object may outlive or follow it. Nearly
 * every step is followed by Play, because fades take time and input is refused during them.
 * Template gives the asset to open or close, Find the instance on the screen.
 */
using Engine.Content;
using Engine.Hosting;
using Engine.Objects;
using Engine.Scenes;
using Game.States;
using Game.UI.Popups;
using Xunit;

namespace Game.Tests.UI;

public sealed class PopupTests : IDisposable
{
    /// <summary>
    /// PatientState may enter only while the generic error popup is not open, which makes its popup
    /// wait. Album loads an asset when entered, and the tests use that time to have other states
    /// refused.
    /// </summary>
    private readonly PlayedGame game = PlayedGame.OnMap(
        ("templates/PatientPopup.json", """{ "Canvas": {}, "AtOncePopup": { "stateIdentifier": "@PatientState" } }"""),
        ("assets/patient.json", """
            [
              { "type": "StateIdentifier", "name": "PatientState", "exitOnEscape": true,
                "requirements": { "parentStates": ["@GenericErrorPopupState"], "parentStatesCheck": "NoneOfTheStatesAreOpen" } },
              { "type": "StateIdentifier", "name": "Album", "addressableAsset": "EventSystem" }
            ]
            """));

    [Fact]
    public void APopupTakesNoClicksWhileItFadesAndLetsNoneThrough()
    {
        Popup.Open(Template("InfoPopup"));
        game.Play(0.05);
        // This press comes 0.05 seconds into the fade and must be lost; the popup is still there
        // afterwards.
        game.Press("InfoPopup/Close");
        game.Play(0.3);
        Popup popup = Find("InfoPopup");
        Assert.Equal((1, 2), (popup.CanvasGroup.Alpha, popup.Canvas.SortingOrder));
        // The level lies on the map behind the popup, so the press must not open its information.
        game.PressLevel(1);
        game.Play(0.3);
        Assert.Null(PlayedGame.Find("LevelInfoPopup"));

        game.Press("InfoPopup/Close");
        // The state stays open until the popup has faded out, so directly after the press it has
        // not changed.
        Assert.True(StateIdentifiers.InfoPopupState.IsOpen);
        game.Play(0.2);
        Assert.False(StateIdentifiers.InfoPopupState.IsOpen);
        Assert.Null(PlayedGame.Find("InfoPopup"));
    }

    [Fact]
    public void APopupThatIgnoresLatePressesTakesNoneBeforeItIsSeenNorWhileItIsBusy()
    {
        Popup.Open(Template("ShopConnectionFailedPopup"));
        Popup popup = Find("ShopConnectionFailedPopup");
        for (int frames = 0; frames < 2; frames++) game.Frame(1); // a slow machine
        // Two long frames must not use up the time before the popup accepts input, or a press
        // could hit something the player has not seen yet.
        Assert.Equal((0, false), (popup.CanvasGroup.Alpha, popup.CanvasGroup.Interactable));
        game.Play(0.5);
        Assert.True(popup.CanvasGroup.Interactable);

        popup.DisableInputForSeconds(0.2f);
        // The pause of 0.2 seconds runs out during the next 0.5, and its end must not switch on
        // again what DisablePopup switched off.
        popup.DisablePopup();
        game.Play(0.5);
        Assert.False(popup.CanvasGroup.Interactable);
    }

    [Fact]
    public void APopupThatSwitchedItsInputOffKeepsItOffWhenAnotherCloses()
    {
        Popup.Open(Template("InfoPopup"));
        Popup.Open(Template("GenericErrorPopup"));
        game.Play(0.3);
        // Disabled while another popup covers it. When that one closes, focus returns here but
        // input must not, so the press on Close has no effect.
        Find("InfoPopup").DisablePopup();
        game.Press("GenericErrorPopup/Main");
        game.Play(0.3);
        game.Press("InfoPopup/Close");
        game.Play(0.3);
        Assert.True(StateIdentifiers.InfoPopupState.IsFocused);
    }

    [Fact]
    public void TheBackKeyClosesTheTopPopupAndOnTheMenuAsksBeforeLeaving()
    {
        Popup.Open(Template("InfoPopup"));
        Popup.Open(Template("GenericErrorPopup"));
        game.Play(0.3);
        // The first press closes only the upper popup, the second the one below.
        foreach (bool isInformationOpen in new[] { true, false })
        {
            game.PressKey(Key.Escape);
            game.Play(0.3);
            Assert.Equal((false, isInformationOpen), (StateIdentifiers.GenericErrorPopupState.IsOpen, StateIdentifiers.InfoPopupState.IsOpen));
        }
        game.PressKey(Key.Escape);
        game.Play(0.3);
        // With no popup left, the back key has opened a question. Main returns to the menu, Leave
        // quits.
        game.Press("ExitConfirmationPopup/Main");
        game.Play(0.3);
        Assert.True(StateIdentifiers.MainMenuState.IsFocused);

        game.PressKey(Key.Escape);
        game.Play(0.3);
        game.Press("ExitConfirmationPopup/Leave");
        Assert.True(game.IsQuitting);
    }

    [Fact]
    public void AskingAgainGivesTheSamePopupButNeverOneThatIsGoing()
    {
        List<Popup> opened = [];
        for (int i = 0; i < 2; i++) Popup.Open(Template("InfoPopup"), opened.Add);
        Assert.Same(opened[0], opened[1]);
        // The popup is now fading out. The third request must wait for a new instance rather than
        // receive this one, which is destroyed by the end.
        opened[0].ClosePopup();
        Popup.Open(Template("InfoPopup"), opened.Add);
        game.Play(0.5);
        Assert.Equal(3, opened.Count);
        Assert.True(opened[0] == null && opened[2] != null && StateIdentifiers.InfoPopupState.IsOpen);
    }

    [Fact]
    public void APopupThatMustWaitAppearsOnceAndARefusedOneNever()
    {
        Popup patient = Template("PatientPopup"), refused = Template("InfoPopup");
        List<Popup> opened = [];
        Popup.Open(Template("GenericErrorPopup"));
        for (int i = 0; i < 2; i++) Popup.Open(patient, opened.Add);
        Assert.Empty(opened);
        game.Play(0.2);
        // Close is given the template and finds the open instance itself.
        Popup.Close(Template("GenericErrorPopup"));
        game.Play(0.3);
        // Both waiting callbacks may be called, but with the same popup, and just one exists.
        Assert.Same(Assert.Single(opened.Distinct()), Assert.Single(Loaded.All<AtOncePopup>()));

        Library.Get<StateIdentifier>("Album").Enter(); // while it loads, no other state may enter
        Popup.Open(refused);
        game.Play(0.1);
        // The first request was refused and not kept, so only this one leads to a popup; a kept
        // one would make two.
        Popup.Open(refused);
        Assert.Single(Loaded.All<Popup>(), static popup => popup.StateIdentifier.Name == "InfoPopupState");
    }

    [Fact]
    public void WhoAskedForAPopupHearsWhenItHasGoneOrWillNeverCome()
    {
        List<string> over = [];
        Ask("closed", "InfoPopup");
        Popup.Close(Template("InfoPopup"));
        // Asked for while the first is still fading out, so at the check below only "closed" is
        // over and this popup is open.
        Ask("opened again", "InfoPopup");
        game.Play(0.3);
        Assert.Equal("closed", Assert.Single(over));
        Library.Get<StateIdentifier>("Album").Enter(); // while it loads, no other state may enter
        Ask("refused", "GenericErrorPopup");
        // A refusal is reported within the call, without a frame in between.
        Assert.Equal(2, over.Count);

        game.Play(0.3);
        Popup.Open(Template("GenericErrorPopup"));
        Ask("waits for another to go", "PatientPopup");
        Popup.Close(Template("GenericErrorPopup"));
        Ask("waits for itself to go", "GenericErrorPopup");
        // Loading a scene ends the two requests that are still waiting and the popup that is open,
        // so nobody is left without an answer.
        SceneManager.Load("Loading");
        game.Frame();
        // Sorted, because the order in which the requests end is not part of the check.
        Assert.Equal(["closed", "opened again", "refused", "waits for another to go", "waits for itself to go"], over.Order());

        void Ask(string what, string popup) => Popup.Open(Template(popup)).AtEnd(() => over.Add(what));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APopupGoesWhenItsStateIsClosedFromOutside(bool byRootScreen)
    {
        Popup.Open(Template("PatientPopup"));
        game.Play(0.2);
        // Entering a root screen and pressing the back key both close the state without calling
        // the popup, which must notice and remove itself.
        if (byRootScreen) Library.Get<StateIdentifier>("LoadingState").Enter();
        else game.PressKey(Key.Escape);
        Assert.False(Library.Get<StateIdentifier>("PatientState").IsOpen);
        game.Play(0.3);
        Assert.Empty(Loaded.All<AtOncePopup>());
    }

    public void Dispose() => game.Dispose();

    private static Popup Template(string name) => Templates.Get(name).GetComponent<Popup>();
    private static Popup Find(string name) => PlayedGame.Find(name).GetComponent<Popup>();
}

/// <summary>A popup whose state does not wait for it.</summary>
public sealed class AtOncePopup : Popup
{
    /// <summary>
    /// With false the state closes immediately, while the popup is still fading out.
    /// </summary>
    protected override bool UseCustomExit => false;
}
