using Engine.Content;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Game.Economy;
using Game.Economy.Lives;
using Game.Matches;
using Game.Promotions;
using Game.Promotions.Displays;
using Game.Promotions.Layouts;
using Game.Promotions.Offers;
using Game.States;
using Game.Tests.Map;
using Services.StandIns;
using Xunit;
using static Game.Tests.Promotions.PlayedOffers;

namespace Game.Tests.Promotions;

/// <summary>The shipped campaigns, as a player meets them.</summary>
public sealed class OffersOnScreenTests : IDisposable
{
    /// <summary>
    /// Put in as the popup trigger of the offer FirstJourney itself, it makes closing that popup
    /// the reason to open it again.
    /// </summary>
    private const string OnDismissed =
        """{ "type": "TriggerOnEventConfig", "activationEventConfig": { "EventsNames": ["DisplayGotDismissed_FirstJourney"] } }""";

    /// <summary>
    /// The test framework makes a new instance for each case, so no case finds the progress of
    /// another. Only tests that continue a game pass the folder on.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-offers-").FullName;

    private static StandIn Store => Library.Get<StandIn>("Store");
    /// <summary>
    /// Null while no badge is there, which the tests use to wait for the first picture.
    /// </summary>
    private static string Badge => PlayedGame.Find("OfferBadge/Art")?.GetComponent<Image>().Sprite.Name;

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void TheStarterPackComesAfterTheFifthLevelAndIsSoldOnce()
    {
        using (PlayedGame game = OnMapAt(5, folder))
        {
            Assert.False(IsShown("OfferBadge") || IsShown("ShopWindowBanner"));
            game.SitDownAt(5);
            game.WinAndGoOn();
            game.PlayUntil(static () => PlayedGame.IsUsable("StarterPackPopup/Buy"), 20);
            // Kept to be compared after 1.5 seconds, which shows that the countdown runs while the
            // popup is open.
            string time = PlayedGame.TextOf("StarterPackPopup/TimeLeft");
            game.Play(1.5);
            game.Press("StarterPackPopup/Aim");
            game.Play(0.6);
            game.TakePicture("offer");
            Assert.Equal(["$1.99", "500", "Sharper aim"], ((string[])["Buy/Label", "StarterPackPopup/Coins/Amount", "TooltipText"]).Select(PlayedGame.TextOf));
            Assert.StartsWith("Ends in 23h 59m", time);
            Assert.NotEqual(time, PlayedGame.TextOf("StarterPackPopup/TimeLeft"));
            // The card of the next level has to wait for the popup; it is closed only after the
            // offer has been.
            Assert.False(PlayedMap.IsCardOpen);

            game.Press("OfferExitButton");
            game.PressWhenUsable("LevelInfoPopup/Close");
            game.PlayUntilGone("LevelInfoPopup");
            game.PressWhenUsable("OfferBadge");
            long before = Coins;
            game.Pay("StarterPackPopup/Buy");
            game.PlayUntilUsable("PurchaseCompletePopup/Main");
            game.Play(0.6);
            game.TakePicture("purchase-complete");
            Assert.Equal((before + 500, true), (Coins, EconomyWrapper.HasProduct("cue:potter")));
            Assert.False(IsShown("StarterPackPopup") || IsShown("OfferBadge"));
        }
        using PlayedGame next = OnMapAt(6, folder);
        // The shop is looked into as well, because the offer has a card there besides its popup
        // and badge.
        next.OpenShop();
        Assert.True(Offer("FirstJourney").IsOfferKilled());
        Assert.False(IsShown("FirstJourney") || IsShown("OfferBadge"));
    }

    [Theory]
    [InlineData("ON_LEVEL_WON_5_EVENT", "StarterPackPopup/Buy", "StarterPackPopup/Buy")]
    [InlineData("ON_LEVEL_WON_16_EVENT", "Small/Buy", "Large/Buy")]
    public void AnOfferIsNotSoldAgainWhileTheStoreTakesItsTime(string moment, string price, string otherPrice)
    {
        using PlayedGame game = OnMapAt(8);
        PromoManager.Publish(moment);
        // A cancelled purchase must leave the offer for sale, so the same button is pressed again
        // next.
        game.Pay(price, "Cancel");
        game.PressWhenUsable(price);
        // The sheet is awaited while the store is still quick; from then on the purchase itself
        // takes a second, the time in which the presses below fall.
        game.PlayUntilUsable("StoreSheet/Buy");
        (Store.Condition, Store.SlowDelay) = (Condition.Slow, TimeSpan.FromSeconds(1));
        game.Press("StoreSheet/Buy");
        Assert.False(PlayedGame.IsUsable(price) || PlayedGame.IsUsable(otherPrice));
        game.TakePicture("offer-being-bought");
        // In the popup with two packs this is the other one, which is held back too. Closing the
        // popup and coming back through the badge must not free it either, so no store sheet may
        // appear.
        game.Press(otherPrice);
        game.Press("OfferExitButton");
        game.PressWhenUsable("OfferBadge");
        game.PlayUntilUsable("OfferExitButton");
        game.Press(otherPrice);
        game.Frame();
        Assert.False(IsShown("StoreSheet"));
        game.PlayUntilUsable("PurchaseCompletePopup/Main");
        game.Play(0.6);
        Assert.False(IsShown("StarterPackPopup") || IsShown("TwoPacksPopup") || IsShown("OfferBadge"));
    }

    [Theory]
    [InlineData("offline", true)]
    [InlineData("slow", true)]
    [InlineData("offline", false)]
    public void AStoreThatComesBackDeliversWhatWasPaidBeforeItSellsAgain(string condition, bool isPaid)
    {
        long before;
        using (PlayedGame game = OnMapAt(8, folder))
        {
            before = Coins;
            PromoManager.Publish("ON_LEVEL_WON_5_EVENT");
            game.PressWhenUsable("StarterPackPopup/Buy");
            game.PlayUntilUsable("StoreSheet/Buy");
            // Made slow just before paying, so that the game ends between the payment and the
            // delivery. In the unpaid case it ends with the sheet still open.
            Store.Condition = Condition.Slow;
            if (isPaid) game.Press("StoreSheet/Buy");
        }
        using PlayedGame next = new(folder, new() { ["Store.condition"] = condition });
        next.StartAt(8).PlayToMap();
        next.PlayUntilUsable("StarterPackPopup/Buy");
        Store.Condition = Condition.Working;
        // If the pack was paid for, this press has to deliver it without showing the sheet again;
        // if not, the sheet comes as usual. In both cases the coins grow by 500, once.
        next.Press("StarterPackPopup/Buy");
        if (!isPaid) next.PressWhenUsable("StoreSheet/Buy");
        next.PlayUntil(static () => IsShown("StoreSheet") || PlayedGame.IsUsable("PurchaseCompletePopup/Main"));
        Assert.Equal((false, true, before + 500), (IsShown("StoreSheet"), Offer("FirstJourney").IsOfferKilled(), Coins));
    }

    [Fact]
    public void TheBadgeTakesTurnsAndGoesOnWhereItWas()
    {
        using (PlayedGame game = OnWeekend(folder))
        {
            game.TakePicture("offer-places");
            PromoManager.Publish("ON_LEVEL_WON_5_EVENT");
            game.PressWhenUsable("OfferExitButton");
            foreach (string next in (string[])["offer-starter-1", "offer-weekend", "offer-starter-1", "offer-weekend"])
            {
                // Eight seconds are one turn of the badge, and the new picture has two more to
                // appear.
                game.Frame(8);
                game.PlayUntil(() => Badge == next, 2);
            }
        }
        using PlayedGame again = OnMapAt(8, folder, UntilSaturday + TimeSpan.FromHours(1));
        // The first picture counts: it has to be the one the badge showed last in the game before,
        // not the first of the round.
        again.PlayUntil(static () => Badge != null);
        Assert.Equal("offer-weekend", Badge);
    }

    [Fact]
    public void AnOfferThatEndsLeavesEveryPlace()
    {
        using PlayedGame game = OnWeekend();
        game.Press("OfferBanner");
        game.PlayUntilUsable("WeekendPopup/Buy");
        game.TakePicture("offer-weekend");
        game.Skip(TimeSpan.FromDays(2));
        game.Play(0.5);
        Assert.False(IsShown("WeekendPopup") || IsShown("OfferBadge") || IsShown("OfferBanner"));
        game.OpenShop();
        Assert.Equal((true, false), (IsShown("CoinsHandful"), IsShown("WeekendBag")));
    }

    [Fact]
    public void TheWeekendBagIsThereForOneWhoWasAwayForWeeks()
    {
        using PlayedGame game = OnWeekend();
        // Three whole weeks lead to the same hour of a Saturday, so the time left is that of this
        // weekend and not of the one the offer first waited for.
        game.Skip(TimeSpan.FromDays(21));
        game.Play(1);
        Assert.Equal("38h 59m", PlayedGame.TextOf("OfferBadge/TimeLeft"));
    }

    [Fact]
    public void ABannerLeavesOnceItsOfferWasSeenInTheShop()
    {
        using PlayedGame game = OnWeekend();
        // Opening the shop is what marks the offer as seen. The banner of the weekend then makes
        // room for the one of the shop window.
        game.OpenShop();
        game.Play(0.4);
        game.TakePicture("shop-weekend");
        game.CloseShop();
        game.PlayUntilShown("ShopWindowBanner");
        Assert.Equal(("Offers", false), (PlayedGame.TextOf("ShopWindowBanner/Name"), IsShown("OfferBanner")));

        game.Press("ShopWindowBanner");
        game.PlayUntilUsable("ShopWindowPopup/Buy");
        // Compared as a list, so the order counts: the pack stands before the coins.
        Assert.Equal(["ShopPackCard(Clone)", "ShopCoinsCard(Clone)", "ShopCoinsCard(Clone)"],
            PlayedGame.Find("ShopWindowPopup/Cards").GetComponentsInChildren<PromoSetComponent>().Select(static card => card.Name));

        game.Pay("ShopWindowPopup/Buy");
        game.PressWhenUsable("PurchaseCompletePopup/Main");
        game.Play(0.5);
        Assert.False(IsShown("ShopWindowPopup"));
    }

    [Fact]
    public void TheNextPopupWaitsForTheCooldown()
    {
        using PlayedGame game = OnMapAt(8);
        PromoManager.Publish("ON_LEVEL_WON_5_EVENT");
        PromoManager.Publish("ON_LEVEL_WON_16_EVENT");
        game.PlayUntilUsable("StarterPackPopup/Buy");
        game.PressKey(Key.Escape);
        // The second offer was announced together with the first and has to wait for 1800 seconds.
        // After 1790.5 the menu is still in front and the shop may be entered, so the waiting
        // offer blocks nothing; the 10 seconds below bring it.
        game.Frame(1790);
        game.Play(0.5);
        Assert.True(StateIdentifiers.MainMenuState.IsFocused && KRXShopSettings.Instance.ShouldEnterShop);

        game.Frame(10);
        game.PlayUntilUsable("Large/Buy");
        game.Play(1.5);
        game.Press("LargeAim");
        game.Play(0.6);
        game.TakePicture("offer-two-packs");
        long before = Coins;
        game.Pay("Large/Buy");
        game.PlayUntilUsable("PurchaseCompletePopup/Main");
        Assert.Equal((before + 2000, true), (Coins, LivesService.Instance.HasInfiniteLivesModifier));
    }

    [Fact]
    public void APlaceThatIsSwitchedOffLetsGoOfItsPopupAndKeepsItsCooldown()
    {
        using PlayedGame game = OnMapAt(8);
        KRXSingleDisplayComponent place = Loaded.First<KRXSingleDisplayComponent>();
        int released = 0;
        place.OnAllCurrentPromosShown += () => released++;
        OfferRun.Publish("ON_LEVEL_WON_5_EVENT", "ON_LEVEL_WON_16_EVENT");
        game.PlayUntilShown("StarterPackPopup");
        // Switching off and on again happens within one frame. The popup has to go, the map must
        // be free, and the event has to have come twice.
        place.Enabled = false;
        place.Enabled = true;
        game.Play(0.5);
        Assert.Equal((2, true, true), (released, StateIdentifiers.MainMenuState.IsFocused, KRXShopSettings.Instance.ShouldEnterShop));
        Assert.False(IsShown("StarterPackPopup"));
        // The second offer was due all along and opens only now, so switching the place on did not
        // clear the cooldown.
        game.Frame(1800);
        game.PlayUntilShown("TwoPacksPopup");
    }

    /// <param name="hours">How far the clock is put on during the match.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    public void TheRescueComesWheneverMoreShotsCannotBePaid(int hours)
    {
        using PlayedGame game = OnMapAt(8);
        // Films, shots in store and coins are the ways out of a loss, and all have to be closed
        // before the rescue is offered. They are emptied before the match starts.
        Library.Get<StandIn>("Films").Condition = Condition.Offline;
        Library.Get<WalletProductVariable>("ExtraShotsProduct").Debit(3);
        Library.Get<WalletProductVariable>("Coins").Debit(Coins);
        game.SitDownAt(8);
        game.Skip(TimeSpan.FromHours(hours));
        MatchVariables.Instance.CurrentMatchState.Value = MatchState.LossOutOfTurns;
        game.PlayUntilUsable("RescuePopup/Buy");
        game.TakePicture("offer-rescue");
        game.Press("OfferExitButton");
        game.PlayUntilGone("RescuePopup");
        game.PressWhenUsable("OutOfTurnsPopup/Main");
        game.PlayUntilUsable("ShopPopup/Back");
        game.TakePicture("shop-in-match");
        game.CloseShop();

        // Called directly for a second time, shortly after the first rescue was turned down: this
        // offer comes back without a cooldown. The coins were at zero, so the 200 are those of the
        // pack, and the price is "Free" because it brought shots too.
        PromoEventLayer.Instance.OnOutOfShots();
        game.Pay("RescuePopup/Buy");
        game.PressWhenUsable("PurchaseCompletePopup/Main");
        game.PlayUntil(static () => StateIdentifiers.OutOfTurnsState.IsFocused);
        Assert.Equal((200, "Free"), (Coins, PlayedGame.TextOf("OutOfTurnsPopup/Price")));

        // Who owns shots needs no rescue, with or without coins.
        Library.Get<WalletProductVariable>("Coins").Debit(Coins);
        PromoEventLayer.Instance.OnOutOfShots();
        game.Play(0.5);
        Assert.True(StateIdentifiers.OutOfTurnsState.IsFocused);
        // Takes away the shots from the pack. The same call that did nothing a moment ago now
        // brings the rescue.
        Library.Get<WalletProductVariable>("ExtraShotsProduct").Debit(3);
        PromoEventLayer.Instance.OnOutOfShots();
        game.PlayUntilUsable("RescuePopup/Buy");
    }

    [Theory]
    [InlineData("assets/offers/campaigns.json", "[]", "CampaignsInfo")]
    [InlineData("templates/offers/StarterPackPopup.json", """{ "use": "Nothing" }""", "StarterPackPopup")]
    public void BrokenContentDoesNotLockTheMap(string path, string text, string error)
    {
        using PlayedGame game = new(files: (path, text));
        game.ExpectErrors(error);
        game.StartAt(5).PlayToMap();
        game.SitDownAt(5);
        game.WinAndGoOn();
        game.PlayUntil(static () => PlayedGame.IsUsable("LevelInfoPopup/Close"), 20);
        game.Press("LevelInfoPopup/Close");
        game.PlayUntilGone("LevelInfoPopup");
        game.OpenShop();
        // The offers of the shop come from the campaigns too, so with an empty list even
        // CoinsHandful is missing. With a broken popup it is there, and in both cases the shop can
        // be entered.
        Assert.Equal((error != "CampaignsInfo", true), (IsShown("CoinsHandful"), KRXShopSettings.Instance.ShouldEnterShop));
    }

    /// <summary>What a release may get wrong about one offer. Shown or not, it stands in nobody's way.</summary>
    /// <param name="slips">What is right, and what it says instead.</param>
    [Theory]
    [InlineData("4102444800", "4102444800000")]
    [InlineData("\"actionConfigs\": [", "\"actionConfigs\": [null, ")]
    [InlineData("\"AssetPath\": \"StarterPackPopup\"", "\"AssetPath\": \"RescuePopup\"")]
    [InlineData("\"AssetPath\": \"ShopPackCard\"", "\"AssetPath\": \"ShopWindowPopup\"")]
    [InlineData("\"AssetPath\": \"OfferBadge\"", "\"AssetPath\": \"MapOfferBadge\"")]
    [InlineData("\"offerType\": \"TimeBased\"", "\"offerType\": \"Triggered\"", "\"popupTriggerConfig\": {",
        $"\"popupTriggerConfig\": {OnDismissed}, \"wakeUpTriggerConfig\": {{")]
    public void AWrongOfferDoesNotLockTheMap(params string[] slips)
    {
        const string Campaign = "assets/offers/campaign-journey.json";
        string text = File.ReadAllText(Path.Combine(PlayedGame.Repository, "content", Campaign));
        // The slips come in pairs of old and new text. The last case has two: its second ends in
        // an open brace, so the body of the old popup trigger becomes that of the wake-up trigger.
        foreach (string[] slip in slips.Chunk(2))
        {
            // If the shipped text has changed, the replacement would find nothing and the test
            // would pass on correct content.
            Assert.Contains(slip[0], text);
            text = text.Replace(slip[0], slip[1]);
        }
        using PlayedGame game = new(files: (Campaign, text));
        game.ExpectErrors("FirstJourney", "is no ActionConfig");
        game.StartAt(5).PlayToMap();
        game.SitDownAt(5);
        game.WinAndGoOn();
        // Some slips keep the popup from opening and others do not, so either window ends the
        // wait, and an open popup is closed before the card.
        game.PlayUntil(static () => PlayedGame.IsUsable("StarterPackPopup/Buy") || PlayedGame.IsUsable("LevelInfoPopup/Close"), 20);
        if (PlayedGame.IsUsable("StarterPackPopup/Buy")) game.Press("OfferExitButton");
        game.PressWhenUsable("LevelInfoPopup/Close");
        game.PlayUntilGone("LevelInfoPopup");
        game.OpenShop();
        Assert.True(IsShown("CoinsHandful") && KRXShopSettings.Instance.ShouldEnterShop);
    }

    private static PlayedGame OnWeekend(string folder = null)
    {
        PlayedGame game = new PlayedGame(folder).StartAt(8);
        // The clock may move only once the offer is loaded and waits for its start. In the first
        // frames neither the system nor the offer need exist, hence the null checks.
        game.PlayUntil(static () => PromoSystem.Instance?.GetOffer("WeekendBag")?.OfferState == OfferState.WaitStartTrigger);
        game.Skip(UntilSaturday);
        game.PlayToMap();
        // The places fill one by one and the products arrive on their own, so all are awaited
        // before a test goes on. The caller has to dispose the game.
        game.PlayUntil(static () => IsShown("OfferBanner") && IsShown("OfferBadge") && EconomyWrapper.AreProductsRegistered);
        game.Play(0.4);
        return game;
    }
}
