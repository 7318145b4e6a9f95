/*
 * Builds scenes from JSON files that lie beside the tests, runs them inside a whole played game
 * and takes pictures of them. Each test hands its files to PlayedGame.OnMap, instantiates a
 * template by name, lets time pass and then asserts on states, texts or sizes. The pictures are
 * only taken here, not compared, so the assertions alone decide whether a test passes.
 */
using Engine.Content;
using Engine.Drawing;
using Engine.Interface;
using Engine.Objects;
using Game.Promotions;
using Game.Promotions.Layouts;
using Game.Promotions.Offers;
using Game.States;
using Game.UI.Buttons;
using Game.UI.Flights;
using Game.UI.Marks;
using Game.Variables;
using Game.Variables.Commands;
using Xunit;

namespace Game.Tests.UI;

public sealed class GalleryTests
{
    [Fact]
    public void ShowsEveryPart()
    {
        using PlayedGame game = PlayedGame.OnMap(("templates/Gallery.json", Read("Gallery.json")));
        SceneObject shown = EngineObject.Instantiate(Templates.Get("Gallery"));
        game.Play(2);
        game.Hold("Gallery/Held");
        game.Play(0.2);
        game.TakePicture("parts");

        // What moves, caught on its way: coins to the wallet, a button that asks to be noticed, and the tutorial's hand.
        PlayedGame.Find("Undo").GetComponent<ButtonWiggleAnimation>().Animate();
        // The wiggle keeps running while the coins fly, so the moving picture catches the button
        // 1.65 + 0.45 = 2.1 seconds after Animate.
        game.Play(1.65);
        ItemsMoveWithEmphasisAnimation flight = EngineObject.Instantiate(Templates.Get("RewardFlight"), shown.Transform)
            .GetComponent<ItemsMoveWithEmphasisAnimation>();
        // The wallet's icon belongs to the running game, which the flight's template cannot name,
        // so the end is set on the instance before it starts.
        flight.EndPosition = (UIRect)PlayedGame.Find("CoinPlate/Icon").Transform;
        flight.StartAnimation(10);
        game.Play(0.45);
        game.TakePicture("parts-moving");
        // The flight is stopped before the pointer is shown, because its items would otherwise
        // still be under way in the next picture.
        flight.StopAnimation(false);

        SceneObject pointer = EngineObject.Instantiate(Templates.Get("TutorialPointer"));
        pointer.GetComponent<UIPointer>().TargetTag = UITag.WalletCoinIcon;
        game.Play(0.5);
        game.TakePicture("pointer");
        // Checked last, so that an error logged during any of the three pictures fails the test.
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void ShowsTheWidgetsThatNoScreenNeeds()
    {
        using PlayedGame game = PlayedGame.OnMap(("templates/Widgets.json", Read("Widgets.json")), ("assets/widgets.json", Read("WidgetAssets.json")));
        EngineObject.Instantiate(Templates.Get("Widgets"));
        // The widgets are instantiated before the command runs, so that they exist when it takes
        // effect.
        Library.Get<Command>("ShowWidgets").Execute();
        game.Play(0.5);
        game.Press("Widgets/Light");
        game.TakePicture("widgets");
        // The press on Light reaches the variable by way of the widget; nothing in the test sets
        // it.
        Assert.True(Library.Get<BoolVariable>("IsLampOn").Value);
        Assert.Null(PlayedGame.Find("Widgets/Hidden"));
        Assert.True(StateIdentifiers.PlayerProfileState.IsOpen);
        game.Press("Widgets/Leave");
        game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsFocused);
    }

    [Fact]
    public void ShowsThePlainPlacesForOffers()
    {
        // The offer names its layout and its badge as assets. Its ActionLimit of 3 is the second
        // number in the "1/3" checked below.
        const string offer = """
            { "type": "OfferConfig", "name": "Sample", "offerType": "Triggered", "endDate": 4102444800,
              "displayConfigs": [{ "Type": "GameplayPopup", "AssetPath": "Layout" },
                                 { "Type": "Badge", "AssetPath": "OfferBadge", "setsData": { "picture": "offer-hamper" } }],
              "actionConfigs": [{ "ActionId": "Nod", "MethodName": "Dismiss", "ActionLimit": 3 }, { "ActionId": "Open" }] }
            """;
        using PlayedGame game = PlayedGame.OnMap(
            ("templates/Places.json", Read("OfferWidgets.json")), ("templates/Layout.json", Read("OfferWidgetsLayout.json")), ("assets/sample.json", offer));
        // The campaign is loaded before Places is instantiated, so its widgets find the offer
        // already there.
        PromoManager.Instance.LoadCampaign([Library.Get<OfferConfig>("Sample")]);
        EngineObject.Instantiate(Templates.Get("Places")).GetComponentInChildren<PurchaseCompleteManager>().InstantiateProductsLayouts("offer_trunk");
        game.PressWhenUsable("Nod");
        game.Play(0.5);
        game.TakePicture("offer-widgets");
        // Nod was pressed once and may be used three times, hence "1/3".
        Assert.Equal(("Welcome aboard", "1/3"), (PlayedGame.TextOf("Greeting"), PlayedGame.TextOf("Layout/Count")));
        // The rows are compared in the order in which GetComponentsInChildren returns them, so
        // moving a row in the receipt fails this check even if its text is right.
        Assert.Equal(["2 000 of it", "8 of it", "1 of it"], PlayedGame.Find("Receipt").GetComponentsInChildren<Label>().Select(static row => row.Text));
        game.Press("PlainShop/Leave");
        game.PlayUntilGone("PlainShop");
    }

    [Fact]
    public void ShowsWhatCamerasFitIn()
    {
        using PlayedGame game = PlayedGame.OnMap(("templates/Cameras.json", Read("Cameras.json")));
        // The menu is switched off to keep it out of the picture of the cameras.
        PlayedGame.Find("MainMenu").SetActive(false);
        EngineObject.Instantiate(Templates.Get("Cameras"));
        game.TakePicture("cameras");
        Assert.Equal(2.5f, PlayedGame.Find("Cameras/Close").GetComponent<Camera>().OrthographicSize, 0.01f);
    }

    /// <summary>
    /// The path starts at the repository and not at the build output, so the JSON files need no
    /// copying; a missing one throws.
    /// </summary>
    private static string Read(string file) => File.ReadAllText(Path.Combine(PlayedGame.Repository, "tests", "Game.Tests", "UI", file));
}
