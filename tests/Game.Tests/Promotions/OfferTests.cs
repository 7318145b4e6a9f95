/*
 * Follows offers through their states with triggers, dates, limits, purchases and saved data,
 * without a display on any screen. A test writes the fields of its offers as text, hands them to
 * an OfferRun, moves the clock with At or publishes events, and then reads the state of the
 * offers. The clock starts at 1000 unless a test says otherwise, and times in the cases are
 * seconds on that clock. OfferRun and OfferState both have a member Active and both are imported
 * statically, so that name has to be written with its type.
 */
using System.Reflection;
using System.Text;
using Game.Persistence;
using Game.Promotions;
using Game.Promotions.Delegates;
using Game.Promotions.Offers;
using Xunit;
using static Game.Promotions.Offers.OfferState;
using static Game.Tests.Promotions.OfferRun;

namespace Game.Tests.Promotions;

/// <summary>The life of offers, with nothing to show them.</summary>
public class OfferTests
{
    /// <summary>
    /// Has no braces, so that a test can add further fields to the same action.
    /// </summary>
    private const string Buy = """ "ActionId": "Buy", "MethodName": "Purchase", "Parameter": "coins" """;

    /// <summary>
    /// Stops before the value, so that each case adds its own list of dates.
    /// </summary>
    private const string Once = """ "ResetOnDisable": true, "ActivationDates": """;

    /// <summary>
    /// An offer started at 1100 is active until 1200, waits for its wake-up until 1700 and can then
    /// be started again. From 5000 on it can no longer start, but one started at 4990 still has its
    /// 100 seconds, to 5090. At 6000 it is killed in the midst of them or not.
    /// </summary>
    private static readonly string withEverything = $$"""
        "startDate": 1100, "endOfActivationDate": 5000, "endDate": 6000, "storeChanges": [{ "ProductToActivate": "cheap" }],
        "startTriggerConfig": {{OnEvent("start")}}, "badgeEndTriggerConfig": {{After(100)}}, "wakeUpTriggerConfig": {{After(500)}},
        "interruptTriggerConfig": {{OnEvent("hold")}}, "resumeTriggerConfig": {{OnEvent("resume")}}, "killTriggerConfig": {{OnEvent("kill")}},
        "resetTriggerConfig": {{OnEvent("reset")}}, "displayConfigs": [{ "Type": "Badge", "AssetPath": "Badge" }], "actionConfigs": [{ {{Buy}} }],
        "popupTriggerConfig": { "type": "TriggerOnNestedOrTriggersConfig", "triggerConfigs": [
          { "type": "TriggerOnDateConfig", "ActivationDates": [5500] }, { "type": "TriggerOnRecurringDateConfig", "ActivationDates": [{ "hour": 9 }] }] }
        """;

    /// <summary>The same must come of it if the game is closed and started again after every step.</summary>
    [Theory]
    [InlineData("start 1099", NotStarted, false)]
    [InlineData("1100 start 1199", OfferState.Active, true)]
    [InlineData("1100 start 1200 start", WaitWakeUpTrigger, false)]
    [InlineData("1100 start 1700", WaitStartTrigger, false)]
    [InlineData("1150 1050 start 1200", OfferState.Active, true)]
    [InlineData("1100 start hold", OfferState.Active, false)]
    [InlineData("1100 hold start", OfferState.Active, false)]
    [InlineData("1100 hold start resume", OfferState.Active, true)]
    [InlineData("1100 start hold 1700 start", OfferState.Active, true)]
    [InlineData("1100 start reset 1101", WaitStartTrigger, false)]
    [InlineData("1200 start 1150 reset start", OfferState.Active, true)]
    [InlineData("1100 start kill reset start", Killed, false)]
    [InlineData("5000 start", Killed, false)]
    [InlineData("4990 start 5050", OfferState.Active, true)]
    [InlineData("4990 start 5090", WaitWakeUpTrigger, false)]
    [InlineData("4990 start 6000", Killed, false)]
    public void AnOfferGoesThroughItsStates(string steps, OfferState state, bool isListed)
    {
        // The second round restarts before each step at the time the clock shows, so whatever a
        // step changes must be in the saved data for the next step to build on it.
        foreach (bool restarts in (bool[])[false, true])
        {
            using OfferRun run = new([withEverything]);
            foreach (string step in steps.Split(' '))
            {
                if (restarts) run.Restart(PromoClock.Now);
                if (long.TryParse(step, out long time)) run.At(time);
                else Publish(step);
            }
            // An offer on hold keeps the state Active but leaves the list, and its store change
            // goes with it. This is why isListed stands apart from the state and is compared
            // twice.
            Assert.Equal((state, isListed, isListed), (A.OfferState, OfferRun.Active == "A", PromoSystem.Instance.ActiveStoreChanges.Count == 1));
        }
    }

    [Fact]
    public void AnOfferIsSavedAsItAlwaysWas()
    {
        using OfferRun run = new([withEverything], now: 1100);
        // 1100 is the startDate, so the event finds the offer ready and the purchase is made while
        // it is active. The text is compared character by character, so even another order of
        // elements fails.
        Publish("start");
        run.Press(A, "Buy");
        string saved = Encoding.UTF8.GetString(PersistenceService.Get<byte[]>("A", "DefaultPack"));
        Assert.Equal(File.ReadAllText(Samples.PathOf("offer.xml")), saved);
    }

    [Fact]
    public void WhatCannotBeReadOrNoLongerFitsBeginsAnew()
    {
        using OfferRun run = new([$""" "startTriggerConfig": {OnEvent("start")} """, $""" "badgeEndTriggerConfig": {OnEvent("end")} """]);
        Publish("start");
        // Saving has to come first, or it would write over the two entries set below. For the same
        // reason Start follows and not Restart, which would save once more.
        PromoManager.Instance.SaveAllDataAndCleanUp();
        PersistenceService.Set("A", "<Offer><half"u8.ToArray(), "DefaultPack");
        PersistenceService.Set("B", File.ReadAllBytes(Samples.PathOf("offer.xml")), "DefaultPack");
        run.Start(1500);
        // A was active before, so WaitStartTrigger shows that it began anew from the cut-off text.
        // B was given the saved data of an offer with other triggers and is active all the same.
        Assert.Equal((WaitStartTrigger, OfferState.Active, null), (A.OfferState, B.OfferState, B.BadgeEndTrigger));
        Assert.Empty(run.Errors);
    }

    /// <summary>
    /// The first three lead out of the folder or start at a root; the other three meet the saved
    /// data of the wallet, through other case, a subfolder or a leading dot. B shows that a plain
    /// subfolder is allowed.
    /// </summary>
    [Theory]
    [InlineData("../d/Other")]
    [InlineData("/etc")]
    [InlineData(@"C:\\Windows")]
    [InlineData("wallet")]
    [InlineData("Wallet/u_s")]
    [InlineData("./Wallet")]
    public void ACampaignCannotLeadOutOfItsFolder(string campaignId)
    {
        using OfferRun run = new([$""" "campaignId": "{campaignId}" """, """ "campaignId": "Seasons/Winter" """]);
        Assert.Equal("B", OfferRun.Active);
        Assert.Single(run.Errors);
    }

    /// <param name="triggers">The role, kind and fields of each.</param>
    [Theory]
    [InlineData($"start OnDate {Once}[1100]", $"badgeEnd OnDate {Once}[1200]")]
    [InlineData($"badgeEnd OnDate {Once}[1200]")]
    [InlineData("""reset OnEvent "activationEventConfig": { "EventsNames": ["start"] }, "OnActivateEvents": ["start"]""")]
    [InlineData("""start OnNestedOrTriggers "name": "Self", "triggerConfigs": ["@Self", "@Self"]""")]
    [InlineData("""badgeEnd OnDeltaTime "DeltaTime": 3600, "OnActivateEvents": ["hour"]""")]
    [InlineData("""popup OnDeltaTime "DeltaTime": 1, "allowTriggerMoreThanOnceOnUpdate": true, "OnActivateEvents": ["second"]""")]
    public void AnOfferThatFindsNoRestHoldsNobodyUp(params string[] triggers)
    {
        // Splits at the first two spaces only, so the fields keep theirs: "start OnDate ..."
        // becomes a "startTriggerConfig" of type "TriggerOnDateConfig".
        string fields = string.Join(", ", triggers.Select(static trigger => trigger.Split(' ', 3))
            .Select(static part => $$""" "{{part[0]}}TriggerConfig": { "type": "Trigger{{part[1]}}Config", {{part[2]}} } """));
        using OfferRun run = new([fields, $""" "startTriggerConfig": {OnEvent("start")} """]);
        run.At(1150);
        // Five years are 157680000 seconds, in which an hourly trigger falls due 43800 times and
        // one of a second at each of them. The call has to come back regardless.
        run.At(1000 + 5 * 365 * 86400);
        run.Restart(PromoClock.Now);
        // B comes after the restless offer and waits for this event, so it becomes active only if
        // the first offer lets the work go on. For the case that resets on "start" and publishes
        // "start" itself, the circle begins here.
        Publish("start");
        Assert.Equal(OfferState.Active, B.OfferState);
    }

    [Fact]
    public void AnOfferThatChangesEveryHourIsInTimeAfterAYear()
    {
        const string EveryHour = """ "allowTriggerMoreThanOnceOnUpdate": true """;
        using OfferRun run = new([$""" "badgeEndTriggerConfig": {After(3600, EveryHour)}, "wakeUpTriggerConfig": {After(3600, EveryHour)} """]);
        // The offer is active for one hour and asleep for the next. A year has 8760 hours, an even
        // number, so a new active hour begins exactly at 1000 + 31536000 and lasts for 3600
        // seconds: active at 3599, asleep at 3600.
        run.At(1000 + 365 * 86400 + 3599);
        Assert.Equal((OfferState.Active, 1000 + 365 * 86400), (A.OfferState, A.LastActivationTimestamp));
        run.At(1000 + 365 * 86400 + 3600);
        Assert.Equal(WaitWakeUpTrigger, A.OfferState);
    }

    [Fact]
    public void AllDealsOfADateStart()
    {
        const string OnOneDate = """ "startTriggerConfig": { "type": "TriggerOnDateConfig", "ActivationDates": [1500], "OnActivateEvents": ["started"] } """;
        using OfferRun run = new([.. Enumerable.Repeat(OnOneDate, 35)]);
        // Listening has to begin before the clock moves, since only events from now on are added.
        // Each of the 35 offers publishes its own "started".
        List<string> heard = Hear("started");
        run.At(1500);
        Assert.Equal((35, 35), (heard.Count, PromoSystem.Instance.ActiveOffers.Count));
    }

    [Theory]
    [InlineData("""{ "type": "TriggerOnDateConfig", "ActivationDates": [90000] }""")]
    [InlineData("""{ "type": "TriggerOnRecurringDateConfig", "ActivationDates": [{ "hour": 1, "minute": 0 }] }""")]
    [InlineData("""{ "type": "TriggerOnNestedOrTriggersConfig", "triggerConfigs": [{ "type": "TriggerOnDeltaTimeConfig", "DeltaTime": 89000 }] }""")]
    public void AClockThatWasAYearAheadPutsNoOfferToSleep(string trigger)
    {
        using OfferRun run = new([$""" "startTriggerConfig": {trigger}, "badgeEndTriggerConfig": {After(3600)} """]);
        // All three triggers are due at 90000, which is 25 hours, or 1000 + 89000. Having gone off
        // during the visit to the far date must not use them up: at 90100 the offer is active,
        // with its end due 3600 seconds after its start.
        run.At(365 * 86400);
        PromoSystem.Instance.GoBackTo(1100);
        run.At(1100);
        run.At(90100);
        Assert.Equal(OfferState.Active, A.OfferState);
    }

    [Fact]
    public void NoCampaignTakesTheNameOfOtherSavedData()
    {
        // Collects the constants whose names end in "Domain", so a new one is covered as soon as
        // it follows that naming. They have to be strings, or the cast fails.
        string[] domains = [.. typeof(StorageUtils).Assembly.GetTypes()
            .SelectMany(static type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
            .Where(static field => field.IsLiteral && field.Name.EndsWith("Domain")).Select(static field => (string)field.GetRawConstantValue())];
        // Without this, a search that finds nothing would pass the next check.
        Assert.Contains("Wallet", domains);
        Assert.DoesNotContain(domains, StorageUtils.IsValidDomain);
    }

    [Fact]
    public void ADesignersResetLeavesEachOfferOnceAndAtItsBeginning()
    {
        using OfferRun run = new([$""" "startTriggerConfig": {OnEvent("start", """ "OnActivateEvents": ["started"] """)} """]);
        Publish("start");
        PromoSystem.Instance.Reset();
        PromoSystem.Instance.LoadStateWithConfiguration(run.Configs);
        Assert.Equal(NotStarted, Assert.Single(PromoSystem.Instance.Offers).OfferState);
        // The clock goes back before the first start, and the configurations are loaded again
        // without a reset. One "started" for one "start" proves that no second copy of the offer
        // is listening.
        run.At(500);
        PromoSystem.Instance.LoadStateWithConfiguration(run.Configs);
        List<string> heard = Hear("started");
        Publish("start");
        Assert.Equal((1, "A"), (heard.Count, OfferRun.Active));
    }

    /// <summary>
    /// Kind comes before priority, so A with its 9 stands last. Among the TimeBased ones D leads by
    /// priority, then C, which ends at 1100, before B, which ends at 1200. E and F differ in name
    /// alone.
    /// </summary>
    [Fact]
    public void OffersStandByKindPriorityEndAndName()
    {
        using OfferRun run = new([
            """ "offerType": "Information", "badgePriority": 9 """,
            $""" "offerType": "TimeBased", "badgeEndTriggerConfig": {After(200)} """,
            $""" "offerType": "TimeBased", "badgeEndTriggerConfig": {After(100)} """,
            """ "offerType": "TimeBased", "badgePriority": 1 """,
            """ "offerType": "Triggered" """,
            """ "offerType": "Triggered" """]);
        run.Restart(1001);
        Assert.Equal("EFDCBA", OfferRun.Active);
    }

    [Theory]
    [InlineData(""" "ActionLimit": 0 """, OfferState.Active, "Success Success Success")]
    [InlineData(""" "ActionLimit": 1, "LimitKillsOffer": true """, Killed, "LimitReached Success")]
    [InlineData(""" "ActionLimit": 2, "LimitDeactivatesOffer": true """, WaitWakeUpTrigger, "Success LimitReached Success")]
    public void AnActionCountsUpToItsLimit(string limit, OfferState state, string events)
    {
        using OfferRun run = new([$$""" "wakeUpTriggerConfig": {{After(60)}}, "actionConfigs": [{ {{Buy}}, {{limit}} }] """]);
        List<string> heard = Hear("ActionSuccess_A_Buy", "ActionLimitReached_A_Buy");
        // With a limit of 2 the first press gives Success, the second LimitReached and then
        // Success, and the third nothing, because the offer is no longer active. A limit of 0
        // means none.
        for (int i = 0; i < 3; i++) run.Press(A, "Buy");
        Assert.Equal((state, events), (A.OfferState, string.Join(' ', heard.Select(static name => name["Action".Length..^"_A_Buy".Length]))));
    }

    [Fact]
    public void APurchaseWaitsForItsOutcomeOverARestart()
    {
        using OfferRun run = new([$$""" "actionConfigs": [{ {{Buy}}, "ActionLimit": 1, "LimitKillsOffer": true }] """]);
        run.PurchaseResult = ActionResult.Delayed;
        run.Press(A, "Buy");
        // The second press, while the first is undecided, must not count: the failure is heard
        // once. An unknown product changes nothing, and a success after the failure still reaches
        // the limit of 1.
        run.Press(A, "Buy");
        run.Restart(2000);
        List<string> heard = Hear("ActionFailure_A_Buy");
        run.OnPurchaseComplete("coins", success: false);
        run.OnPurchaseComplete("something else", success: true);
        Assert.Equal((1, OfferState.Active), (heard.Count, A.OfferState));
        run.OnPurchaseComplete("coins", success: true);
        Assert.Equal(Killed, A.OfferState);
    }

    /// <summary>
    /// Dispose is a public method of the very object that serves as the delegate, which makes it a
    /// fitting name for content to try in vain.
    /// </summary>
    [Theory]
    [InlineData("OpenURL", "https://example.org/news", 1)]
    [InlineData("OpenURL", "file:///etc/passwd", 0)]
    [InlineData("OpenURL", "calc.exe", 0)]
    [InlineData("Dispose", "", 0)]
    public void ContentOpensOnlyWebPagesAndCallsOnlyActions(string method, string parameter, int successes)
    {
        using OfferRun run = new([$$""" "actionConfigs": [{ "ActionId": "Go", "MethodName": "{{method}}", "Parameter": "{{parameter}}" }] """]);
        run.Press(A, "Go");
        Assert.Equal((successes, successes), (A.GetActionCount("Go"), run.OpenedAddresses.Count));
    }

    /// <summary>
    /// Up to 100 hours the hours are not split into days. Leading units are left out and so are
    /// zeros between larger ones, as in "2w 1d 03m"; 0 units count as one. The last case would be
    /// over three million weeks, but 418985 is what fits before the end of the year 9999, the last
    /// that a DateTime can hold.
    /// </summary>
    [Theory]
    [InlineData(2 * 3600 + 5 * 60 + 9, 3, "02h 05m 09s")]
    [InlineData(2 * 3600 + 5 * 60 + 9, 0, "02h")]
    [InlineData(100 * 3600 - 1, 3, "99h 59m 59s")]
    [InlineData(100 * 3600, 3, "4d 04h 00m")]
    [InlineData(15 * 86400 + 180, 3, "2w 1d 03m")]
    [InlineData(-1001, 3, "00h 00m 00s")]
    [InlineData(1_900_000_000_000, 1, "418985w")]
    public void ACountdownShowsItsLargestUnits(long secondsLeft, uint units, string text)
    {
        using OfferRun run = new([$""" "endDate": {1000 + secondsLeft} """]);
        Assert.Equal(text, PromoManager.Instance.TimerDelegate.GetTimeLeftString(A.GetRemainingActiveTime(PromoClock.None), units));
    }
}
