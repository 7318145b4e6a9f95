/*
 * Plays one player's story in six stages and checks after each what has newly reached the
 * collector. A stage acts through buttons, matches and wallets, then calls Collect, which sets the
 * latest events apart, and Expect, which looks for given values among them. The stages build on
 * each other's saves, clock and wallet, so their order matters. At the end all collected events
 * are held against EventCatalogue: the types, the required members, the lengths and the order of
 * members.
 */
using Engine.Animation;
using Engine.Content;
using Engine.Hosting;
using Engine.Objects;
using Game.Analytics.Events;
using Game.Economy.Lives;
using Game.Matches;
using Game.Promotions;
using Game.States;
using Game.Tests.Accounts;
using Game.Tests.Map;
using Game.Tests.Matches;
using Game.Tests.Promotions;
using Game.UI.Popups;
using Game.Variables;
using Xunit;

namespace Game.Tests.Analytics;

/// <summary>One player's way through the game, as the collector sees it.</summary>
public sealed class ReportedJourneyTests : Installations
{
    /// <summary>
    /// Its count is the position up to which the collector's file has been dealt with, so the file
    /// may only grow from stage to stage, across restarts and devices alike.
    /// </summary>
    private readonly List<Collected> all = [];
    /// <summary>What has arrived during the last stage.</summary>
    private List<Collected> latest;

    private static MatchVariables Shared => MatchVariables.Instance;
    /// <summary>
    /// Stages copy this while their match is on, to compare it with events that are collected after
    /// the return to the map.
    /// </summary>
    private static string MatchId => Library.Get<StringVariable>("MatchId").Value;

    [Fact]
    public void EveryTypeOfEventArrivesWithTrueValuesAndNoOther()
    {
        LearnTheShot();
        ComeBackDaysLater();
        TellAFriendAndGoShopping();
        BuyAHelperAndRunOutOfShots();
        EarnACrownAndABox();
        MeetAnotherSave();

        // Equality works both ways: a catalogued type that no stage provokes fails here, and so
        // does an event that the catalogue lacks. A new event type therefore needs a stage that
        // brings it about.
        Assert.Equal(EventCatalogue.Types.Keys.Order(), all.Select(static one => one.Type).Distinct().Order());
        // Gathers the breaches as "type.member": a value that is present may not exceed its
        // maximum length, and one that is absent may not be required.
        Assert.Empty(from one in all
                     from member in EventCatalogue.Types[one.Type]
                     where one[member.Key] is { } value ? value.Length > member.MaxLength : member.IsRequired
                     select $"{one.Type}.{member.Key}");
        // The two time members come first, then the members present, in catalogue order. A member
        // unknown to the catalogue fails too, since it would be missing from the expected list.
        Assert.All(all, static one => Assert.Equal(
            ["timestamp", "event_age", .. EventCatalogue.Types[one.Type].Select(static member => member.Key).Where(one.Members.ContainsKey)],
            one.Members.Select(static member => member.Key)));
    }

    private void LearnTheShot()
    {
        Launch("phone");
        // Undoes the taught state, so that the first level's lesson appears and its steps can be
        // reported.
        PlayedGame.SetTaught(false);
        Press("FirstLevelLesson/Next");
        string match = MatchId;
        Game.Play(1);
        Game.Press("Ball1");
        Game.Play(1.5);
        Game.Drag("PowerBar/Track", new(0, -200));
        // The dragged shot has to be over and the next turn ready before Pot can play on. Together
        // with the two Pots it makes the 3 turns of the match event.
        Game.PlayUntil(static () => Shared.TurnPrepared.Value);
        PlayedMatch.Running(Game).Pot(PlayedMatch.Ball("Ball2"));
        PlayedMatch.Running(Game).Pot(PlayedMatch.Ball("Ball3"));
        Press("WinPopup/Main");
        Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen);
        Game.Play(1);
        int stars = Library.Get<IntVariable>("TotalStars").Value;

        Collect();
        // Both are zero because init tells the state before the starting wallet is given, which
        // has an event of its own.
        Expect("init", "max_level coin_wallet", "0 0");
        Expect("client_init", "device_display_width device_language notifications_enabled", "1280 en true");
        // The two spaces stand around an empty campaign; a missing one would read "-".
        Expect("ua_tracker", "network campaign device_id", $"Organic  {latest.Find(static one => one.Type == "client_init")["device_id"]}");
        Expect("level_set", "world", "World1");
        Expect("virtual_currency_obtained", "context currency_amount", $"starting_wallet {Progress.Coins}");
        Expect("ftue", "step", "enter_level_1", "sees_welcome_popup", "end_level_1", "enter_saga_map");
        Expect("table_interaction", "step match_id", $"power_bar {match}");
        Expect("match", "match_id level carambit_id city cue difficulty outcome attempts lives_available turns_played star_obtained",
            $"{match} 1 FirstLight port_amarel cue:beginner normal clear_level 1 5 3 {stars}");
        Expect("star_road_progress", "match_id star_wallet stars_collected user_max_level", $"{match} {stars} {stars} 1");
    }

    /// <summary>
    /// Coins and playing time are read before ComeBack launches another game, because the session
    /// event collected afterwards describes the stretch that ended with the old one.
    /// </summary>
    private void ComeBackDaysLater()
    {
        (long coins, double played) = (Progress.Coins, Game.Host.Seconds);
        ComeBack(level: 10, hours: 49);
        // ComeBack has marked all lessons as done; this one is opened again so that its button can
        // be pressed.
        Library.Get<BoolVariable>("IsNotificationsFTUEComplete").Value = false;
        Press("NotificationsLesson/Main");
        Game.PlayToMap();

        Collect();
        Expect("session", "coin_wallet lives_wallet", $"{coins} 5");
        // The reported length may fall up to five seconds short of the host's clock, but may not
        // exceed it.
        Assert.InRange((int)latest.Find(static one => one.Type == "session").Members["session_length"], played - 5, played);
        // 49 hours is just past two days, which fits the reminder for day 2.
        Expect("game_notifications", "notification_id", "retentionDay2");
        Expect("notifications_enabled", "step action", "permission_request allow");
    }

    private void TellAFriendAndGoShopping()
    {
        Game.Frame(10); // the reminders leave the screen
        // The player stands at level 10, so 11 is still locked.
        Game.PressLevel(11);
        LivesService.Instance.SubtractLife();
        Press("LivesPlate/Plus");
        Press("LivesWalletPopup/ShareButton");
        Press("Link/Send");
        Game.PressKey(Key.Escape);
        Game.PlayToMap();
        Press("Coins/Plus");
        Press("Tips/Next");
        Game.Play(8);
        // Taken just before paying, so that the difference below is what the pack brought and
        // nothing else.
        long before = Progress.Coins;
        Game.Pay("CoinsHandful/Buy");
        Press("PurchaseCompletePopup/Main");
        // Published by hand, which spares the stage from winning levels to bring the offer up.
        PromoManager.Publish("ON_LEVEL_WON_5_EVENT");
        Press("OfferBadge"); // the daily box has had this visit's turn
        ThinkBetterOf("StarterPackPopup");

        Collect();
        Expect("main_menu_interaction", "step", "locked_level");
        Expect("share_links", "action provider", "impression -", "click Messenger");
        Expect("promo_shopofferssection_click", "offer_id action_target", "CoinsHandful shop_coins_handful");
        Expect("in_app_purchase", "product_id local_price local_currency", "shop_coins_handful 0.99 USD");
        Expect("virtual_currency_obtained", "context currency_amount wallet_post_transaction", $"shop {Progress.Coins - before} {Progress.Coins}");
        Expect("promo_startpagepopup_impression", "offer_id generation_type", "FirstJourney auto");
    }

    private void BuyAHelperAndRunOutOfShots()
    {
        Player.Wallet.ExtraShots.Debit(Player.Wallet.ExtraShots.Value);
        // With none left, the first press of the helper leads to its purchase and the second one
        // uses it.
        Player.Wallet.Undo.Debit(Player.Wallet.Undo.Value);
        Game.SitDownAt(10);
        // Gives Undo a shot to take back; the match event still counts it as the one turn played.
        PlayedMatch.Running(Game).Miss();
        (string match, long before, int balls) = (MatchId, Progress.Coins, Shared.MatchTotalTargetBalls.Value);
        Press("Helpers/Undo");
        Press("UndoPurchasePopup/Main");
        Game.PlayUntil(static () => StateIdentifiers.GameplayState.IsFocused);
        Press("Helpers/Undo");
        Game.PlayUntil(static () => !Shared.IsRedoTurnActive.Value);
        long after = Progress.Coins;

        // The coins are emptied after their amount was noted, since the purchase event must show
        // the wallet as the helper's purchase left it, not zero.
        Player.Wallet.Coins.Debit(after);
        PlayedMatch.Match.LoseMatch();
        Press("OutOfTurnsAdPopup/Close");
        ThinkBetterOf("RescuePopup");
        Press("OutOfTurnsPopup/Leave");
        Press("LeaveConfirmationPopup/Leave");
        Press("LosePopup/Map");
        Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen);

        Collect();
        // The price is not written here but follows from the wallet before and after. The next two
        // events then show the helper's count going to 1 on purchase and to 0 on use.
        Expect("virtual_currency_purchase", "match_id product_id currency_amount wallet_post_transaction", $"{match} cons:Undo {before - after} {after}");
        Expect("products_obtained", "match_id product_id amount product_wallet", $"{match} cons:Undo 1 1");
        Expect("used_consumables", "match_id product_id amount consumable_wallet", $"{match} cons:Undo 1 0");
        Expect("promo_gameplaypopup_click", "offer_id", "Rescue");
        // No ball was potted, so all of the match's target balls count as missed.
        Expect("match", "match_id level outcome turns_played missed_balls_to_pot star_obtained", $"{match} 10 out_of_shots 1 {balls} 0");
    }

    private void EarnACrownAndABox()
    {
        // Six minutes after the previous start, and the next stage adds another six, so the clock
        // moves on from run to run.
        ComeBack(level: 15, hours: 49.1);
        Game.PlayToMap();
        Library.Get<PopupPace>("PopupPace").TakeTurn(); // so that no invitation comes between
        Game.SitDownAt(15);
        string match = MatchId;
        PlayedMatch.Match.WinMatch();
        Press("WinPopup/Main");
        // The taps wait for the box's animator to reach Idle, so that they do not come while it is
        // still appearing.
        Game.PlayUntil(static () => PlayedGame.Find("OpenBoxScreen") is { } box && box.GetComponent<Animator>().IsIn("Idle"), 20);
        Game.Press("OpenBoxScreen/Tap");
        Game.Play(1.1);
        Game.Press("OpenBoxScreen/Tap");
        Game.Play(1);

        Collect();
        Expect("first_clear_crown_reward", "match_id crown_wallet", $"{match} 0"); // the crowns before this one
        Expect("box_interaction", "context", "mid_city");
    }

    private void MeetAnotherSave()
    {
        Start("tablet");
        Connect();
        // Must be read while the tablet runs; after the phone's launch the same variable holds the
        // phone's user.
        string other = Library.Get<StringVariable>("TallyonUserId").Value;
        ComeBack(level: 16, hours: 49.2);
        Game.PlayToMap();
        AwaitSync();
        SignIn();
        Keep("Cloud");

        Collect();
        Expect("external_id_update", "type", "facebook_for_business");
        Expect("conflict_resolution_popup", "conflict_user_id", other);
        Expect("star_road_progress", "context flow_type", "conflict_resolution sink");
    }

    /// <summary>Starts again, some hours after the first start, as a player who has come further and needs no lessons.</summary>
    private void ComeBack(int level, double hours)
    {
        Launch("phone");
        Game.Host.StartedAt += TimeSpan.FromHours(hours);
        Game.StartAt(level);
        // Finds the lessons by the ending of their names, so a new lesson flag needs that ending
        // to be skipped here.
        foreach (BoolVariable lesson in Loaded.All<BoolVariable>().Where(static flag => flag.Name.EndsWith("FTUEComplete"))) lesson.Value = true;
    }

    /// <summary>
    /// Starts to pay and cancels, which yields the offer's click without a sale, then closes the
    /// offer and waits until it is gone.
    /// </summary>
    private void ThinkBetterOf(string offer)
    {
        Game.Pay($"{offer}/Buy", "Cancel");
        Game.Play(0.5);
        Press($"{offer}/OfferExitButton");
        Game.PlayUntilGone(offer);
    }

    private void Collect()
    {
        // Flush returns the whole file each time, so what earlier stages have seen is cut off the
        // front.
        latest = Collected.Flush()[all.Count..];
        all.AddRange(latest);
    }

    /// <param name="keys">Members, with spaces between them.</param>
    /// <param name="events">Their values in the same way, for each event that must have arrived.</param>
    private void Expect(string type, string keys, params string[] events)
    {
        // Other events of the type may be present and the order is not checked; each expected text
        // has to match one event's values in full.
        string[] told = [.. latest.Where(one => one.Type == type).Select(one => one.Say(keys.Split(' ')))];
        Assert.All(events, expected => Assert.Contains(expected, told));
    }
}
