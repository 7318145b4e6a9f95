/*
 * Operates the settings popup and the popups opened from it by pressing their controls, then reads
 * the result from variables, texts and services. Tests that need a restart start two games on the
 * same folder, which Dispose deletes; the others use a game or a match of their own. A popup must
 * have been awaited before its controls are pressed, which Open does in one step. Several tests
 * press twice or at once on purpose, because timing is what they check.
 */
using System.Numerics;
using Engine.Content;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Game.Accounts.Apple;
using Game.Ads.Consent;
using Game.Audio;
using Game.Menus.Settings;
using Game.Shot;
using Game.Tests.Matches;
using Game.UI.Controls;
using Game.Variables;
using Xunit;
using static Game.Tests.Menus.MenuPlay;

namespace Game.Tests.Menus;

public sealed class SettingsTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("one-old-cue-");

    private static bool IsMusicPlaying => AudioManager.Instance.IsPlaying(Library.Get<AudioEvent>("MapMusicAudioEvent"));

    [Fact]
    public void EveryChoiceHoldsAtOnceAndAfterARestart()
    {
        // The switches start on and end off, while each choice ends on. The names are those of the
        // controls, and both lists are used again after the restart.
        string[] switches = ["TapToAim", "Sounds", "Music"], choices = ["Fast", "Right", "Lying", "Allowed"];
        using (PlayedGame game = StartOnMap(folder.FullName))
        {
            GDPRService.Instance.SetTargetedAdsConsent(false); // whoever has answered may change the answer
            game.Open("SettingsButton", "SettingsPopup");
            game.TakePicture("settings");
            Assert.True(IsMusicPlaying);
            // Right is pressed a second time at the end: a choice already made must stay on, where
            // a switch would go off again.
            foreach (string control in switches.Concat(choices).Append("Right")) game.Press($"SettingsPopup/{control}");
            Assert.False(IsMusicPlaying);

            game.Open("SettingsPopup/Language", "LanguagePopup");
            game.Press("LanguagePopup/Español");
            // Pressing a language only marks it. The title stays English until Main confirms, and
            // then the popup below changes without being reopened.
            Assert.Equal("Settings", PlayedGame.TextOf("SettingsPopup/Title"));
            game.Press("LanguagePopup/Main");
            game.PlayUntilGone("LanguagePopup");
            Assert.Equal(("Ajustes", "Español"), (PlayedGame.TextOf("SettingsPopup/Title"), PlayedGame.TextOf("SettingsPopup/Language")));
            game.TakePicture("settings-spanish");
        }

        using PlayedGame again = StartOnMap(folder.FullName);
        // These are the variables behind Fast, Right and Lying, in that order. They are read
        // before the popup opens, so the popup cannot be what restores them.
        string[] numbers = ["CueSensitivity", "PowerBarLocation", "PowerBarOrientation"];
        Assert.Equal([2, 1, 0], numbers.Select(static name => Library.Get<IntVariable>(name).Value));
        Assert.All(["TapToAim", "SoundFXEnabled", "MusicEnabled"], static name => Assert.False(Library.Get<BoolVariable>(name).Value));
        // Consent was refused by code at the start of the first session, so true can only come
        // from pressing Allowed.
        Assert.True(GDPRService.Instance.GetTargetedAdsConsent());
        Assert.False(IsMusicPlaying);
        again.Open("SettingsButton", "SettingsPopup");
        Assert.Equal("Ajustes", PlayedGame.TextOf("SettingsPopup/Title"));
        Assert.All(switches, static name => Assert.False(PlayedGame.Find($"SettingsPopup/{name}").GetComponent<KVSwitch>().IsOn));
        Assert.All(choices, static name => Assert.True(PlayedGame.Find($"SettingsPopup/{name}").GetComponent<Toggle>().IsOn));
        again.Press("SettingsPopup/Music");
        Assert.True(IsMusicPlaying);
    }

    [Fact]
    public void TheDevicesLanguageIsOfferedAlsoWhereOnlyItsRegionalFormExists()
    {
        using PlayedGame game = PlayedGame.OnMap(
            ("texts/pt_br_text.json", """{ "settings_title": "Configurações" }"""),
            ("configuration/Production/table_languages.json", """
                [{ "language_code": "en", "language_name": "English" }, { "language_code": "pt_br", "language_name": "Português" }]
                """));
        // Finnish is not in the table, so just the two listed languages are shown, none is marked,
        // and Main has nothing to confirm.
        game.Host.Language = "fi-FI";
        game.Open("SettingsButton", "SettingsPopup");
        game.Open("SettingsPopup/Language", "LanguagePopup");
        Assert.Equal(2, PlayedGame.Find("LanguagePopup").GetComponentsInChildren<LanguageNode>().Count());
        game.Press("LanguagePopup/Main");
        game.Play(0.5);
        Assert.NotNull(PlayedGame.Find("LanguagePopup")); // nothing was selected

        game.PressKey(Key.Escape);
        game.PlayUntilGone("LanguagePopup");
        game.Await("SettingsPopup");
        game.Host.Language = "pt-BR";
        game.Open("SettingsPopup/Language", "LanguagePopup");
        // Main now closes the popup though no language was pressed: the device's pt-BR has been
        // matched with pt_br and offered as the choice.
        game.Press("LanguagePopup/Main");
        game.PlayUntilGone("LanguagePopup");
        Assert.Equal(("Configurações", "Same as device: Português"), (PlayedGame.TextOf("SettingsPopup/Title"), PlayedGame.TextOf("SettingsPopup/Language")));
        Assert.Equal("", Library.Get<StringVariable>("CurrentLanguage").Value);
    }

    [Fact]
    public void EveryLinkLeadsToSomethingToRead()
    {
        using PlayedGame game = PlayedGame.OnMap();
        game.Open("SettingsButton", "SettingsPopup");
        // Without a website address the pages are shown inside the game. A "page_" in the text
        // would be a key shown in place of its words, as "credits_" would be in the credits below.
        foreach ((string link, string saying) in new[] { ("Help", "power bar"), ("Terms", "no money"), ("Privacy", "sends nothing") })
        {
            game.Press($"Links/{link}");
            Assert.Contains(saying, PlayedGame.TextOf("PageSheet/Text"));
            Assert.DoesNotContain("page_", PlayedGame.TextOf("PageSheet/Text"));
            game.PressKey(Key.Escape);
            game.Await("SettingsPopup");
        }

        // The setting takes effect in the running game: Help now leads outside. It is pressed
        // twice, and Assert.Single demands that only one address is opened.
        game.Host.Settings["Address.website"] = "https://games.test/cue";
        game.Press("Links/Help");
        game.Press("Links/Help");
        Assert.Equal("https://games.test/cue/support?game=one-old-cue", Assert.Single(game.Host.OpenedAddresses).AbsoluteUri);

        game.Await("SettingsPopup");
        game.Open("Links/Credits", "CreditsPopup");
        string[] credits = [.. PlayedGame.Find("CreditsPopup/List").GetComponentsInChildren<Label>().Select(static row => row.Text)];
        Assert.Contains("Typefaces", credits);
        Assert.DoesNotContain(credits, static line => line.Contains("credits_"));
        game.TakePicture("credits");
    }

    [Fact]
    public void DuringAMatchThePowerBarMovesAtOnceAndNobodyLogsIn()
    {
        using PlayedMatch match = new();
        match.Game.PressWhenUsable("HUD/Menu");
        match.Game.PressWhenUsable("InGameMenuPopup/Settings");
        match.Game.Await("SettingsPopup");
        Assert.Null(PlayedGame.Find("SettingsPopup/FacebookLoginRow"));
        Assert.False(IsMusicPlaying);
        match.Game.Press("SettingsPopup/Right");
        match.Game.Press("SettingsPopup/Close");
        match.Game.PressWhenUsable("InGameMenuPopup/Main");
        match.Game.Play(1);
        // The bar must already stand at the right edge of the running match, without a new level
        // being loaded. Single also fails if two bars are active at once.
        Assert.InRange(PlayedGame.PlaceOf(Loaded.All<CueFrame>().Single(static bar => bar.IsActiveAndEnabled).SceneObject).X, 1700, 1920);
    }

    [Fact]
    public void ADoubleClickOpensAndClosesThemThoughTheirXLiesOverTheGear()
    {
        using PlayedGame game = PlayedGame.OnMap();
        // The place is measured once, while the gear is uncovered, and all clicks go there. A drag
        // by zero is a click.
        Vector2 gear = PlayedGame.PlaceOf(PlayedGame.Find("SettingsButton"));
        // Each round is one double-click. In the first, the opening click is followed by one that
        // lands on the X and must not close the popup; in the second, the X closes it and the next
        // click must not open it again through the gear.
        foreach (bool isOpen in new[] { true, false, true })
        {
            game.Drag(gear, Vector2.Zero, 0);
            game.Play(0.3);
            game.Drag(gear, Vector2.Zero, 0);
            game.Play(0.5);
            Assert.Equal(isOpen, PlayedGame.IsUsable("SettingsPopup/Close"));
        }
    }

    [Theory]
    [InlineData("SettingsPopup/Language", "LanguagePopup")]
    [InlineData("Links/Credits", "CreditsPopup")]
    public void TheirXAnswersAsSoonAsThePopupAboveThemIsGone(string button, string popup)
    {
        using PlayedGame game = PlayedGame.OnMap();
        game.Open("SettingsButton", "SettingsPopup");
        game.Open(button, popup);
        game.Press($"{popup}/Close");
        game.PlayUntilGone(popup);
        // There is deliberately no Await here: the X has to answer from the first moment, and 0.3
        // seconds are left for the popup to vanish.
        game.Press("SettingsPopup/Close");
        game.Play(0.3);
        Assert.Null(PlayedGame.Find("SettingsPopup"));
    }

    [Fact]
    public void WhereTheDeviceHasAnAccountItsRowSignsInAndOut()
    {
        using PlayedGame game = StartOnMap(null, new() { ["Backend.condition"] = "offline" });
        game.Open("SettingsButton", "SettingsPopup");
        Assert.Null(PlayedGame.Find("DeviceAccount"));
        game.PressKey(Key.Escape);
        game.PlayUntilGone("SettingsPopup");
        game.Play(0.5); // or the next click would be the second of a double-click

        // The implementation has to be in place before Initialize, and the popup has to be opened
        // anew, for the row to appear.
        AppleSignInServiceProvider.Implementation = new DeviceAccount();
        AppleSignInService.Instance.Initialize();
        game.Open("SettingsButton", "SettingsPopup");
        game.Press("DeviceAccount/SignIn");
        // Signing in closes the popup, so it is opened again to read the row. Signing out leaves
        // it open, and the text must change with the press itself.
        game.PlayUntilGone("SettingsPopup");
        game.Open("SettingsButton", "SettingsPopup");
        Assert.Equal("Sign out", PlayedGame.TextOf("DeviceAccount/SignIn"));
        game.TakePicture("settings-all-rows");
        game.Press("DeviceAccount/SignIn");
        Assert.Equal("Sign in", PlayedGame.TextOf("DeviceAccount/SignIn"));
    }

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// Plays the device's account without a device: each answer is an already finished task, so
    /// signing in waits for nothing.
    /// </summary>
    private sealed class DeviceAccount : IAppleSignInService
    {
        /// <summary>
        /// The empty accessors keep no handler, so a revoked credential is never reported.
        /// </summary>
        public event Action OnCredentialRevoked { add { } remove { } }

        public bool IsSupported => true;

        public Task<SignInOperationResult> SignIn() => Task.FromResult(new SignInOperationResult(new() { UserId = "mara", AuthorizationCode = [1] }));
        public Task<SignInStatusOperationResult> GetSignInStatus() => Task.FromResult(new SignInStatusOperationResult(null));
        public void SignOut() { }
    }
}
