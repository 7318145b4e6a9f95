/*
 * Checks how offers take turns in single, side-by-side, rotating and carousel places. Open writes
 * one offer per argument, all with the same layout, whose label carries the offer's letter, and
 * builds the place from a template; Shown reads the letters back, so a test compares short strings
 * such as "CAB". The clock starts at 1000 and is moved through OfferRun by Play, At or Restart.
 * The place field holds the newest copy of the place, and after a Restart a test must call Enter
 * to get one.
 */
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Game.Promotions.Displays;
using Game.Promotions.Layouts;
using Xunit;
using static Game.Tests.Promotions.OfferRun;

namespace Game.Tests.Promotions;

/// <summary>Places for offers, with layouts that say nothing but whose they are.</summary>
public class DisplayTests
{
    /// <summary>
    /// Open fills in SETTINGS and PLACE. The match is case-sensitive, so the name "Place" within
    /// the settings is left alone.
    /// </summary>
    private const string Single = """ "SingleDisplayComponent": { SETTINGS }, "DefaultSingleDisplayManager": { PLACE } """;
    private const string SideBySide = """ "MultipleDisplayComponent": { SETTINGS }, "MultipleDisplayComponentManager": { PLACE } """;
    private const string Rotating = """ "AutoRotatingDisplaysComponent": { SETTINGS }, "DefaultAutoRotatingDisplaysManager": { PLACE } """;

    private const string Carousel = """
        "CyclicTable": { SETTINGS }, "DefaultCyclicTableManager": { PLACE, "previousOfferArrow": "#Back", "nextOfferArrow": "#On",
                                                                    "dotsPanel": "#Dots", "dotPrefab": "@Exit", "selectedDotPrefab": "@Exit" }
        """;

    /// <summary>
    /// The key "name" is the one under which Open puts the offer's letter into setsData, so the
    /// label of the page reads "A", "B" and so on.
    /// </summary>
    private const string Page = """
        { "Label": {}, "LocalizedEngineTextComponent": {}, "ActionComponent": { "actionId": "Close" }, "Animator": { "graph": { "layers": [{ "states": {
            "Shown": { "next": [{ "to": "Leaving", "when": ["ExitTrigger"] }] },
            "Leaving": { "hooks": [{ "type": "ExitStateMachine" }], "next": [{ "to": "Gone" }] }, "Gone": {} } }] } },
          "PromoSetComponent": { "promoSetDictionary": { "name": [{ "MethodName": "SetBaseTag", "Target": "#Page" }] } } }
        """;

    private SceneObject place;
    private string page = Page;

    private string Shown => string.Concat(place.GetComponentsInChildren<Label>().Select(static label => label.Text));

    [Fact]
    public void SingleDisplaysKeepTheirCooldownOverARestartUnlessTriggered()
    {
        using OfferRun run = Open(Single, "", "", $""" "offerType": "Triggered", "startTriggerConfig": {OnEvent("hurry")} """);
        Assert.Equal("A", Shown);
        PressExit(run);
        Assert.Equal(["promo_badge_impression: A auto", "promo_badge_click: A auto close"], run.Analytics.Events);
        // A opened at 1000, so at 1050 ten of the 60 seconds are still to go. The next run starts
        // at 1055 and B comes at 1060: the cooldown was saved, and the restart did not begin it
        // anew.
        run.Play(50);
        Assert.Equal("", Shown);

        run.Restart(1055);
        Enter(run);
        Assert.Equal("", Shown);
        run.Play(5);
        Assert.Equal("B", Shown);
        // B is closed at 1060 and C comes in the same second, since an offer of type Triggered
        // does not wait for the cooldown.
        PressExit(run);
        Publish("hurry");
        run.Play();
        Assert.Equal("C", Shown);
    }

    [Fact]
    public void AnOfferThatEndsWhileItWaitsIsNeverShown()
    {
        using OfferRun run = Open(Single, "", """ "endDate": 1030 """, "");
        PressExit(run);
        // The first step reaches 1030, where B ends, and the second 1060, where the cooldown is
        // over, so the turn falls to C.
        run.Play(30);
        run.Play(30);
        Assert.Equal("C", Shown);
    }

    [Fact]
    public void AnOfferThatIsAnnouncedAgainShowsItsOwnDisplay()
    {
        using OfferRun run = Open(Single, $""" "popupTriggerConfig": {OnEvent("again")} """, $""" "popupTriggerConfig": {OnEvent("again")} """);
        Publish("again");
        string seen = "";
        // The third pass must add nothing to "AB": the event that came while A was open has not
        // queued either offer twice.
        for (int i = 0; i < 3; i++)
        {
            seen += Shown;
            if (Shown != "") place.GetComponentInChildren<ActionComponent>().ExecuteAction();
            run.Play(60);
        }
        Assert.Equal("AB", seen);
        Assert.Contains("promo_badge_click: A auto Close dismiss action", run.Analytics.Events);
    }

    [Fact]
    public void AnOfferInFocusEndsWhenItIsClosedAndKeepsNoOtherAlive()
    {
        // SETTINGS is put back in front of the new field, so that Open still finds it.
        string keepingFocus = Single.Replace("SETTINGS", """SETTINGS, "keepInFocusIfDeactivatedWhileOnFocus": "Yes" """);
        using OfferRun run = Open(keepingFocus, """ "endDate": 1010 """, """ "endDate": 1010 """);
        // Both offers end at 1010, but A is on show and stays active until its exit is pressed,
        // while B goes at once.
        run.Play(10);
        Assert.Equal(("A", "A"), (Shown, Active));
        PressExit(run);
        Assert.Equal(("", ""), (Shown, Active));
    }

    [Fact]
    public void DisplaysStandSideBySideAndStay()
    {
        using OfferRun run = Open(SideBySide, "", """ "endDate": 1010 """, $""" "badgePriority": 1, "startTriggerConfig": {OnEvent("late")} """);
        // C stands first because of its priority of 1, and B keeps its place although its endDate
        // of 1010 is reached.
        Publish("late");
        run.Play(10);
        Assert.Equal("CAB", Shown);
    }

    [Fact]
    public void ALayoutMayBeAPictureAndATextWithNothingToFillIn()
    {
        // Open reads this field when it writes the templates, so it has to be set before.
        page = """{ "Image": {}, "children": [{ "name": "Text", "Label": { "text": "Sale" } }] }""";
        using OfferRun run = Open(SideBySide, "");
        Assert.Equal("Sale", Shown);
    }

    [Fact]
    public void AClockThatWasAYearAheadKeepsNoDisplayAway()
    {
        using OfferRun run = Open(Single, "", "");
        // A is closed at 31536000, far beyond the 1055 of the next run. Counted from there, the
        // cooldown would last about a year, yet B comes at once.
        run.At(365 * 86400);
        PressExit(run);
        run.Restart(1055);
        Enter(run);
        Assert.Equal("B", Shown);
    }

    [Fact]
    public void RotationGoesRoundAndWaitsOutTheRememberedTurn()
    {
        using OfferRun run = Open(Rotating, "", "", $""" "killTriggerConfig": {OnEvent("kill")} """);
        string seen = Shown;
        for (int i = 0; i < 5; i++)
        {
            run.Play(60);
            seen += Shown;
        }
        // C is on show when it is killed, and A takes over without waiting for the 60 seconds of
        // the turn to end.
        Publish("kill");
        run.Play();
        Assert.Equal("ABCABCA", seen + Shown);

        run.Play(60);
        // 20 seconds pass with the place switched off and 39 with the new one. That makes 59, and
        // nothing shows yet; the 60th brings B.
        place.SetActive(false);
        run.Play(20);
        Enter(run);
        run.Play(39);
        Assert.Equal("", Shown);
        run.Play(1);
        Assert.Equal("B", Shown);
    }

    [Fact]
    public void ACarouselOpensAgainAfterItsCooldownAtWhatWasNotSeen()
    {
        using OfferRun run = Open(Carousel, "", "", "");
        place.GetComponent<CyclicTable>().ShowNextOffer();
        run.Play();
        run.Play(1);
        Assert.Equal(("B", "promo_badge_click: B cycle cycle"), (Shown, run.Analytics.Events.Last(static sent => sent.Contains("click"))));
        // Closed at 1001, the carousel opens again 60 seconds later. A and B have been on show by
        // then, so it begins at C.
        place.GetComponent<CyclicTable>().OnExitButtonPress();
        run.Play(59);
        Assert.Equal("", Shown);
        run.Play(1);
        Assert.Equal("C", Shown);
    }

    /// <summary>A lone arrow counts as none: there would be no way back.</summary>
    [Theory, InlineData(""), InlineData(""", "nextOfferArrow": "#On" """), InlineData(""", "dotPrefab": "@Exit" """)]
    public void ACarouselWithoutArrowsOrDotsTurnsByItself(string controls)
    {
        using OfferRun run = Open($$""" "CyclicTable": { SETTINGS, "secondsForOfferCycling": 5 }, "DefaultCyclicTableManager": { PLACE{{controls}} } """, "", "");
        Assert.Equal("A", Shown);
        run.Play(5);
        run.Play(1);
        Assert.Equal("B", Shown);
        Assert.Equal(!controls.Contains("Arrow"), place.Transform.Find("On").SceneObject.IsActive);
        Assert.Empty(run.Errors);
    }

    /// <param name="offers">What each has besides a display that opens by itself and an action that dismisses it.</param>
    private OfferRun Open(string components, params string[] offers)
    {
        string settings = """
            "displayType": "Badge", "promotionComponentName": "Place", "showsAutoDisplays": true, "autoCooldownSeconds": 60, "exitButtonPrefab": "@Exit"
            """;
        // The letter is counted as OfferRun counts its names, so the page of offer B reads "B". A
        // test's own fields come last and may be empty, which leaves a comma at the end of the
        // object.
        OfferRun run = new(
            [.. offers.Select(static (fields, index) => $$"""
                "isAuto": true, "displayConfigs": [{ "Type": "Badge", "AssetPath": "Page", "setsData": { "name": "{{(char)('A' + index)}}" } }],
                "actionConfigs": [{ "ActionId": "Close", "MethodName": "Dismiss", "ActionDismissesVisual": true }], {{fields}}
                """)],
            templates:
            [
                ("Page", page), ("Exit", """{ "Button": {} }"""),
                ("Place", $$"""
                    { "Canvas": {}, {{components.Replace("SETTINGS", settings).Replace("PLACE", """ "displayPlaceholderTransform": "#Place" """)}},
                      "children": [{ "name": "Back", "Button": {} }, { "name": "On", "Button": {} }, { "name": "Dots" }] }
                    """),
            ]);
        Enter(run);
        return run;
    }

    /// <summary>
    /// The copy before is not removed, but Shown and PressExit look at the new one from here on.
    /// </summary>
    private void Enter(OfferRun run)
    {
        place = EngineObject.Instantiate(Templates.Get("Place"));
        run.Play();
        Assert.Empty(run.Errors);
    }

    /// <summary>
    /// Searches below the label of the page, because the place has buttons of its own, Back and On,
    /// which are not exits. A page has to be on show.
    /// </summary>
    private void PressExit(OfferRun run)
    {
        place.GetComponentInChildren<Label>().GetComponentInChildren<Button>().Press();
        run.Play();
    }
}
