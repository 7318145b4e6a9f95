/*
 * Buys from the shop and the lives popup in a played game and checks what reaches the wallet,
 * which popup explains a failure, and where the player ends up afterwards. Most steps press a
 * control by its path and then play until the next one is usable, because popups and sales need
 * frames to come and go. The store's Condition decides how a sale ends, and a test may change it
 * between opening the sheet and answering it. Coins, offers and services are reached through
 * static members, so a test disposes of one game before it starts another.
 */
using Engine.Content;
using Engine.Hosting;
using Engine.Interface;
using Game.Economy;
using Game.Economy.Lives;
using Game.Matches;
using Game.Promotions;
using Game.Promotions.Delegates;
using Game.States;
using Game.Tests.Economy;
using Game.Tests.Map;
using Game.Tests.Matches;
using Game.Variables.Commands;
using Services.StandIns;
using Services.Store;
using Xunit;
using static Game.Tests.Promotions.PlayedOffers;

namespace Game.Tests.Promotions;

public sealed class ShopTests : IDisposable
{
    /// <summary>
    /// Only the test that starts a second game hands this folder on, so that the second finds what
    /// the first has saved.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-shop-").FullName;

    private static StandIn Store => Library.Get<StandIn>("Store");

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void WhatIsBoughtArrivesAndIsListed()
    {
        using PlayedGame game = OnMapAt(5);
        const long before = 1230;
        // Credits the difference, so the wallet holds 1230 whatever the game starts with; four
        // digits also show the gap in "1 230".
        Library.Get<WalletProductVariable>("Coins").Credit(before - Coins, null);
        game.PlayUntil(static () => PlayedGame.TextOf("Coins/Amount") == "1 230");
        game.Press("Coins/Plus");
        game.PlayUntilUsable("ShopPopup/Back");
        game.Play(0.4);
        game.TakePicture("shop");
        Assert.Equal(("$4.99", "1 700", "1 230"),
            (PlayedGame.TextOf("CoinsHat/Label"), PlayedGame.TextOf("CoinsHat/Amount"), PlayedGame.TextOf("ShopPopup/Coins/Amount")));

        // The cancelled sale comes first: had it given any coins, the sum checked below would not
        // be 1230 + 600 = 1830.
        game.Pay("CoinsHat/Buy", "Cancel");
        game.Pay("CoinsStack/Buy");
        game.PlayUntilUsable("PurchaseCompletePopup/Main");
        Assert.False(IsShown("ShopPopup"));
        Assert.Equal((before + 600, "600", "A Stack of Coins"), (Coins, PlayedGame.TextOf("Amount Parent"), PlayedGame.TextOf("Bought")));

        game.Press("PurchaseCompletePopup/Main");
        game.OpenShop();
        game.Pay("QuayShop/Buy");
        game.PlayUntil(static () => EconomyWrapper.GetProductAmountInWallet("cons:InfiniteLives") > 0);
        // In the same frame, or a kill could come between them.
        Assert.Equal((true, 1), (LivesService.Instance.HasInfiniteLivesModifier, Offer("QuayShop").GetActionCount("Buy")));
        game.PlayUntilUsable("PurchaseCompletePopup/Main");
        Assert.Equal("6h", PlayedGame.TextOf("Product Text"));
    }

    [Fact]
    public void ALackOfCoinsLeadsToTheShopIfTheStoreCanBeReached()
    {
        using PlayedGame game = new(settings: new() { ["Store.condition"] = "offline" });
        game.StartAt(5).PlayToMap();
        Library.Get<Command>("NotEnoughCoins").Execute();
        game.PlayUntilUsable("ShopConnectionFailedPopup/Main");
        game.TakePicture("shop-offline");
        // Neither the shop nor the sign that it is connecting may be left behind the message.
        Assert.False(IsShown("ShopPopup") || IsShown("ShopConnecting"));
        game.Press("ShopConnectionFailedPopup/Main");

        Store.Condition = Condition.Working;
        // The title depends on the way in: the button gives "Shop", the command "Not enough
        // coins". Both ways are taken in turn, to show that neither title sticks.
        game.OpenShop();
        Assert.Equal("Shop", PlayedGame.TextOf("ShopPopup/Title"));
        game.PressKey(Key.Escape);
        Library.Get<Command>("NotEnoughCoins").Execute();
        game.PlayUntilUsable("ShopPopup/Back");
        Assert.Equal("Not enough coins", PlayedGame.TextOf("ShopPopup/Title"));
        game.StayAway(3600); // and the game starts anew
        // The loading state has to open first, or PlayToMap could take the map that is still there
        // for the new one.
        game.PlayUntil(static () => StateIdentifiers.LoadingState.IsOpen);
        game.PlayToMap();
        game.OpenShop();
        Assert.Equal("Shop", PlayedGame.TextOf("ShopPopup/Title"));
    }

    [Fact]
    public void EveryStretchOfEndlessLivesIsPaidFor()
    {
        using PlayedGame game = OnMapAt(5);
        game.OpenShop();
        game.Pay("QuayShop/Buy");
        game.PressWhenUsable("PurchaseCompletePopup/Main");
        // Seven hours outlast the six that were bought, so the next purchase starts with no
        // endless lives running.
        game.Host.Advance(7 * 3600);
        game.PlayUntil(static () => !LivesService.Instance.HasInfiniteLivesModifier);
        game.PressWhenUsable("LivesPlate/Plus");
        game.PressWhenUsable("LivesWalletPopup/EndlessButton");
        game.Play(0.5);
        // Pressing the price alone must give nothing while the store's sheet is still unanswered.
        Assert.False(LivesService.Instance.HasInfiniteLivesModifier);
        game.PlayUntilUsable("StoreSheet/Buy");
        (Store.Condition, Store.SlowDelay) = (Condition.Slow, TimeSpan.FromSeconds(1));
        // Pay is not used here, as the store has to become slow between the opening of the sheet
        // and the answer. For the second that the sale takes, the price is locked in this popup
        // and also in the shop.
        game.Press("StoreSheet/Buy");
        Assert.False(PlayedGame.IsUsable("LivesWalletPopup/EndlessButton"));
        game.Press("LivesWalletPopup/Close");
        game.OpenShop();
        Assert.False(PlayedGame.IsUsable("QuayShop/Buy"));
        game.PlayUntil(static () => LivesService.Instance.HasInfiniteLivesModifier);
        // The price opens again once the lives have arrived, so a further stretch can be bought
        // while one is running.
        Assert.True(PlayedGame.IsUsable("QuayShop/Buy"));
    }

    /// <summary>
    /// Both screens go through the same three endings: a cancelled sale shows no message, a failed
    /// one shows PurchaseFailedPopup, and an offline store shows ShopConnectionFailedPopup. After
    /// all three the screen must still be open and its price usable.
    /// </summary>
    [Theory]
    [InlineData("ShopPopup", "CoinsHat/Buy")]
    [InlineData("LivesWalletPopup", "LivesWalletPopup/EndlessButton")]
    public void APurchaseThatTheStoreSpoilsIsExplained(string screen, string price)
    {
        using PlayedGame game = OnMapAt(5);
        game.Press(screen == "ShopPopup" ? "Coins/Plus" : "LivesPlate/Plus");
        game.PlayUntilUsable(price);
        game.Play(0.4);
        game.Pay(price, "Cancel");
        game.Play(0.5);
        Assert.False(IsShown("PurchaseFailedPopup"));

        game.Pay(price, "Fail");
        game.PressWhenUsable("PurchaseFailedPopup/Main");
        game.Play(0.5);
        Store.Condition = Condition.Offline;
        game.PressWhenUsable(price);
        game.PressWhenUsable("ShopConnectionFailedPopup/Main");
        game.Play(0.5);
        Assert.True(IsShown(screen) && PlayedGame.IsUsable(price));
    }

    /// <summary>
    /// A release may lack the contents of what it sells. Then the sale fails, and no coins are missing that the shop could sell. What the
    /// player has still helps.
    /// </summary>
    [Fact]
    public void NobodyPaysCoinsForNothing()
    {
        const string tables = "configuration/Production/table_ecl.";
        // The repository's own table is read and only one cost is replaced in it, so the other
        // transactions stay as they are.
        string transactions = File.ReadAllText(Path.Combine(PlayedGame.Repository, "content", tables + "transactions.json"));
        using PlayedGame game = new(files: [
            (tables + "bundle_products.json", """[{ "bundle_id": 2, "product_id": 1, "amount": 200 }]"""),
            (tables + "transactions.json", transactions.Replace("\"cost_id\": 8,", "\"cost_id\": 3,"))]); // coins for coins
        game.StartAt(8).PlayToMap();
        // Without lives to refill, the popup would have no use for its refill price.
        LivesService.Instance.SubtractLives(5, allowBellowZero: false, forceResetTimer: false);
        game.Press("LivesPlate/Plus");
        AssertFails("LivesWalletPopup/RefillButton");
        Assert.Equal(ActionResult.Fail, PromoManager.Instance.ActionDelegate.Purchase("shop_coins_handful"));
        game.PressWhenUsable("PurchaseFailedPopup/Main");

        LivesService.Instance.RefillLives();
        using PlayedMatch match = new(game, "FirstLight");
        // A turn has to be played before there is one to undo.
        match.Miss();
        game.PressWhenUsable("Helpers/Undo");
        AssertFails("UndoPurchasePopup/Main");
        game.Press("UndoPurchasePopup/Close");
        game.PlayUntil(static () => StateIdentifiers.GameplayState.IsFocused);
        // With an undo in the wallet, the same button uses it instead of asking for coins, and the
        // match goes back to turn 1.
        PlayedMatch.Player.Wallet.Undo.Credit(1, null);
        game.PressWhenUsable("Helpers/Undo");
        game.PlayUntil(static () => PlayedMatch.Shared.CurrentTurn.Value == 1);

        PlayedMatch.Match.LoseMatch();
        AssertFails("OutOfTurnsPopup/Main");
        PlayedMatch.Player.Wallet.ExtraShots.Credit(1, null);
        // Read before the press, as using the credited shot raises this value by one.
        int turns = PlayedMatch.Shared.ExtraShots.Value;
        game.PressWhenUsable("OutOfTurnsPopup/Main");
        game.PlayUntil(static () => PlayedMatch.State == MatchState.Ongoing);
        Assert.Equal(turns + 1, PlayedMatch.Shared.ExtraShots.Value);

        // Presses a price, expects the failure message, closes it and waits until the price is
        // usable again. The caller can therefore go on in the same popup, and the 200 coins must
        // be untouched each time.
        void AssertFails(string price)
        {
            game.PressWhenUsable(price);
            game.PlayUntilUsable("PurchaseFailedPopup/Main");
            game.TakePicture("sold-out");
            game.Press("PurchaseFailedPopup/Main");
            game.PlayUntilUsable(price);
            Assert.Equal(200, Coins);
        }
    }

    [Fact]
    public void ALackOfCoinsLeadsToTheShopAlsoFromAPopupBehindWhichAnOfferWaits()
    {
        using PlayedGame game = OnMapAt(8);
        // Takes all the coins, so that the refill price cannot be paid and has to lead to the
        // shop.
        Library.Get<WalletProductVariable>("Coins").Debit(Coins);
        LivesService.Instance.SubtractLives(5, allowBellowZero: false, forceResetTimer: false);
        game.PressWhenUsable("LivesPlate/Plus");
        game.PlayUntilUsable("LivesWalletPopup/RefillButton");
        // Published while the lives popup is open, so the offer has to wait. It may appear only
        // after both the shop and the lives popup are closed, and must not keep the shop from
        // opening.
        PromoManager.Publish("ON_LEVEL_WON_5_EVENT");
        game.Play(0.5);
        game.Press("LivesWalletPopup/RefillButton");
        game.PlayUntilUsable("ShopPopup/Back");
        game.CloseShop();
        game.Press("LivesWalletPopup/Close");
        game.PlayUntilUsable("StarterPackPopup/Buy");
    }

    [Fact]
    public void ALackOfCoinsLeadsToTheShopAlsoAtTheEndOfATour()
    {
        using PlayedGame game = OnMapAt(12);
        game.SitDownAt(12);
        game.WinAndGoOn();
        game.PlayUntil(static () => StateIdentifiers.SagaMapState.IsOpen);
        // The command is given only once the map is open and free again after the win.
        game.PlayUntilFree();
        Library.Get<Command>("NotEnoughCoins").Execute();
        game.PlayUntilShown("ShopPopup");
    }

    [Fact]
    public void TheCarouselSlidesRoundAndItsDotsFollow()
    {
        using PlayedGame game = OnMapAt(5);
        game.OpenShop();
        game.Play(0.5);
        List<(string Tip, float Dot)> pages = [Page()];
        foreach (string arrow in (string[])["Previous", "Next", "Next"])
        {
            game.Press($"Tips/{arrow}");
            game.Play(0.1);
            // Shortly after the press the page that leaves and the page that enters exist side by
            // side.
            Assert.Equal(2, PlayedGame.Find("Tips").GetComponentsInChildren<HorizontalGroup>().Count);
            game.Play(0.4);
            pages.Add(Page());
        }
        // One long frame without a press: the carousel must move on by itself, and by one page
        // only.
        game.Frame(9);
        game.Play(0.4);
        pages.Add(Page());

        // With the tips called A, B and C, the presses and the wait give A, C, A, B, C. Previous
        // on the first page thus wraps round to the last, and the dots stand in the order A, B, C
        // from left to right.
        Assert.Equal([pages[0], pages[4], pages[0], pages[3], pages[1]], pages);
        Assert.True(pages[0].Dot < pages[3].Dot && pages[3].Dot < pages[1].Dot);
        Assert.Equal(3, pages.DistinctBy(static page => page.Tip).Count());

        static (string, float) Page() => (PlayedGame.TextOf("Tips/Tip"), PlayedGame.PlaceOf(PlayedGame.Find("CarouselSelectedDot")).X);
    }

    [Fact]
    public void EndlessLivesThatWerePaidJustBeforeTheEndBeginAtTheNextStart()
    {
        using (PlayedGame game = OnMapAt(5, folder))
        {
            game.OpenShop();
            game.PressWhenUsable("QuayShop/Buy");
            game.PlayUntilUsable("StoreSheet/Buy");
            Store.Condition = Condition.Slow;
            // Called directly instead of pressed, so no frame is played here in which the game
            // could hand out the lives. The wait below runs in real time for the same reason, and
            // the game is then disposed of with the sale unfinished.
            PlayedGame.Find("StoreSheet").GetComponent<StoreSheet>().Buy();
            Assert.True(SpinWait.SpinUntil(StoreTests.HasUnfinished, 5000));
        }
        using PlayedGame next = OnMapAt(5, folder);
        next.PlayUntil(static () => LivesService.Instance.HasInfiniteLivesModifier);
        // The sale is counted once, although it was paid in one game and delivered in the next.
        Assert.Equal(1, Offer("QuayShop").GetActionCount("Buy"));
    }
}
