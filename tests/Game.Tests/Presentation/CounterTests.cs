/*
 * Plays the game frame by frame and compares the number on a coin or life plate with what has
 * landed or been paid. Both checks work through the AfterFrame hook: AssertCountedOnArrival looks
 * for a change that comes before an item lands, while Watch collects the coins shown, so that a
 * test can check that they run one way. Both assign the hook instead of adding to it, so a later
 * call on the same game replaces the earlier one. Either must be in place before the action under
 * test, or its first frames go unseen.
 */
using Engine.Content;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Game.Economy;
using Game.Economy.Lives;
using Game.Matches;
using Game.Matches.Rules.Rewards;
using Game.Progression.DailyBonus;
using Game.States;
using Game.Tests.Matches;
using Game.Tests.Menus;
using Game.Tests.Progression;
using Game.Tests.Promotions;
using Game.UI.Flights;
using Game.Variables;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Presentation;

/// <summary>A counter tells of nothing that is still flying to it, and of nothing twice.</summary>
public sealed class CounterTests
{
    /// <summary>
    /// The boxes are set to one prize with a coin chance below zero, so opening one pays no coins.
    /// The second case opens such a box first, to show that a bonus without coins does not upset
    /// the count of coins that come later.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CoinsFromAPocketAreCountedWhenTheyArrive(bool isAfterABoxWithoutCoins)
    {
        using PlayedGame game = PlayedGame.OnMap(PlayedGame.DailyBonus(enabled: true), ("configuration/Production/table_dailyBonusBoxes.json", """
            [{ "key": "small", "numPrizes": 1, "firstPrizeCoinChance": -1 }, { "key": "big", "numPrizes": 1, "firstPrizeCoinChance": -1 }]
            """));
        if (isAfterABoxWithoutCoins) OpenBox(game);
        Library.Get<IntVariable>("MaximumUnlockedLevel").Value = 6; // level 7 is the first with rewards at its pockets
        // The cast that follows throws if this match runs without pocket rewards, so it also
        // checks the setup above. Selecting the award by hand makes sure that the pocket pays
        // coins.
        PlayedMatch match = new(game, "LongWayHome");
        ((PocketRewardsRuleOn)PlayedMatch.Match.Ruleset.PocketRewardsRule).DebugSelectAward(PocketRewardsRuleOn.COINS_5_AWARD_ID);
        AssertCountedOnArrival(game, "HUD/Coins/Amount", () => match.Pot(Ball("Ball1"), GameplayService.Instance.TargetPocket.SelectedPocket));
    }

    [Fact]
    public void SoAreThoseFromTheAlbum()
    {
        using Traveller player = new(3, 3, 3, 3, 3, 3);
        player.Press("WorldTourButton", 1);
        AssertCountedOnArrival(player.Game, "WorldTourPopup/Coins/Amount", () => player.Press("WorldTourPopup/Cities/Collect", 0));
    }

    [Fact]
    public void SoAreLivesForAPostcard()
    {
        using PlayedGame game = MenuPlay.StartOnMap(null);
        // A life is taken first so that the gift can change the number; the assertion waits for a
        // text that differs from the one at the start.
        LivesService.Instance.SubtractLife();
        game.Open("LivesPlate/Plus", "LivesWalletPopup");
        game.Open("LivesWalletPopup/ShareButton", "ShareWithFriendsPopup");
        AssertCountedOnArrival(game, "ShareWithFriendsPopup/Lives/Amount", () => game.Press("Message/Send"));
    }

    [Fact]
    public void CoinsPaidAtTheTableAreCountedDownOnceThoughPopupsCloseAndOpenMeanwhile()
    {
        using PlayedMatch match = On("", """{ "use": "Ball1", "position": [60, 30] }""", turns: 1);
        PlayedGame game = match.Game;
        // Debiting a helper by its own value leaves zero. With any left in stock, the buttons
        // below would use it up instead of charging coins.
        foreach (WalletProductVariable helper in (WalletProductVariable[])[Player.Wallet.AimBoost, Player.Wallet.Reposition, Player.Wallet.ExtraShots])
            helper.Debit(helper.Value);
        game.Play(0.6);
        List<long> seen = Watch(game);
        game.Press("Reposition");
        game.PressWhenUsable("RepositionPurchasePopup/Main");
        // 180 is a value on the way down to 160, so the next popup opens and closes while the
        // count still runs.
        game.PlayUntil(() => seen[^1] == 180);
        game.Press("AimBoost");
        game.PlayUntilUsable("AimBoostPurchasePopup/Main");
        game.PressKey(Key.Escape);
        game.PlayUntil(() => seen[^1] == 160);

        match.Miss();
        game.PlayUntilUsable("OutOfTurnsPopup/Main");
        game.Press("OutOfTurnsPopup/Main");
        // Again a stop in mid-count: the extra shots cost 90, so the plate goes from 160 past 155
        // to 70.
        game.PlayUntil(() => seen[^1] == 155);
        game.TakePicture("coins-paid-for-shots");
        game.PlayUntil(() => seen[^1] == 70);
        // Equal neighbours pass, but a plate that jumps back to an older amount when a popup opens
        // or closes breaks the order.
        Assert.Equal(seen.OrderDescending(), seen);
    }

    [Fact]
    public void SoAreThosePaidOnTheMapAndThoseBoughtAreCountedUpOnce()
    {
        using PlayedGame game = PlayedOffers.OnMapAt(5);
        LivesService.Instance.SubtractLives(5, allowBellowZero: false, forceResetTimer: false);
        List<long> seen = Watch(game);
        game.Press("LivesPlate/Plus");
        game.PressWhenUsable("LivesWalletPopup/RefillButton");
        // At 150 the count is still running, so closing the popup here hands it over to another
        // plate before it ends at 80.
        game.PlayUntil(() => seen[^1] == 150);
        game.Press("LivesWalletPopup/Close");
        game.PlayUntil(() => seen[^1] == 80);
        Assert.Equal(seen.OrderDescending(), seen);

        // The list is emptied, not replaced, because the hook holds on to this one. The falling
        // values must go, or the check for a rising order from 80 to 680 would fail.
        seen.Clear();
        game.Press("CuesButton");
        game.PressWhenUsable("CuesScreen/Coins/Plus");
        game.PlayUntilUsable("ShopPopup/Back");
        game.Pay("CoinsStack/Buy");
        game.PressWhenUsable("PurchaseCompletePopup/Main");
        game.PlayUntil(() => seen[^1] == 680);
        Assert.Equal(seen.Order(), seen);
    }

    /// <summary>Notes at every frame the coins that the player sees: those on the topmost plate.</summary>
    private static List<long> Watch(PlayedGame game)
    {
        // Frames have to run before a test reads seen[^1], which throws on an empty list.
        List<long> seen = [];
        game.AfterFrame = () =>
        {
            // Popups can bring a plate of their own, so the highest sorting order decides. Without
            // a visible plate MaxBy gives null and the frame is left out.
            Label plate = Loaded.All<Label>().Where(IsSeen).MaxBy(static label => label.GetComponentInParent<Canvas>().SortingOrder);
            if (plate != null) seen.Add(long.Parse(plate.Text));
        };
        return seen;

        // A label without a CanvasGroup above it counts as seen, since the pattern turns down just
        // a group whose alpha is 0.
        static bool IsSeen(Label label) =>
            (PlayedGame.Fits(label.SceneObject, "Coins/Amount") || PlayedGame.Fits(label.SceneObject, "CoinsInView/Amount"))
            && label.SceneObject.IsActiveInHierarchy && label.GetComponentInParent<CanvasGroup>() is not { Alpha: 0 };
    }

    private static void OpenBox(PlayedGame game)
    {
        // Both flags are set before the overlay is asked for: the tutorial counts as done and the
        // bonus as not yet opened.
        Library.Get<BoolVariable>("IsTutorialFTUEComplete").Value = Library.Get<BoolVariable>("IsDailyBonusUnopened").Value = true;
        Library.Get<DailyBonusOperation>("DailyBonus").ShowDailyBonusOverlay();
        for (int taps = 0; taps < 2; taps++)
        {
            game.PlayUntilShown("OpenBoxScreen/Tap");
            game.Play(2);
            game.Press("OpenBoxScreen/Tap");
        }
        game.PressWhenUsable("StreakScreen/Main");
        game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsFocused);
    }

    /// <summary>
    /// Runs the earning action and waits until the counter's text changes. The test fails if that
    /// happens before an item has landed, and so also if nothing flies at all.
    /// </summary>
    private static void AssertCountedOnArrival(PlayedGame game, string counter, Action earn)
    {
        string before = PlayedGame.TextOf(counter);
        HashSet<ItemMoveWithEmphasis> flying = [];
        bool hasArrived = false, wasEarly = false;
        game.AfterFrame = () =>
        {
            // New items can appear in any frame, so the search is repeated. Add returns false for
            // an item already in the set, which keeps it from being subscribed to twice.
            foreach (ItemMoveWithEmphasis item in Loaded.All<ItemMoveWithEmphasis>())
                if (flying.Add(item)) item.OnArrival += () => hasArrived = true;
            // Once true, this stays true, so a number that shows too early and then goes back is
            // still caught.
            wasEarly |= !hasArrived && PlayedGame.TextOf(counter) != before;
        };
        earn();
        game.PlayUntil(() => PlayedGame.TextOf(counter) != before);
        Assert.False(wasEarly);
    }
}
