/*
 * Checks when triggers fire and which time they report, by feeding them times in seconds and named
 * events. The first test arms a single trigger by hand and replays a line of steps, while the
 * others let an offer run, whose offer is A, arm its own triggers. Configurations are put together
 * from JSON fragments.
 */
using Game.Promotions.Offers;
using Game.Promotions.Triggers;
using Xunit;
using static Game.Tests.Promotions.OfferRun;

namespace Game.Tests.Promotions;

public class TriggerTests
{
    /// <summary>10:00 on the first Monday of 1970.</summary>
    private const long Monday = 4 * Day + 10 * 3600, Day = 86400;

    /// <summary>
    /// Left without its closing brace, like the fragments below, so that each case can add fields
    /// before it closes the object.
    /// </summary>
    private const string Every60 = """{ "type": "TriggerOnDeltaTimeConfig", "DeltaTime": 60""";
    private const string OnX = """{ "type": "TriggerOnEventConfig", "activationEventConfig": { "EventsNames": ["x"] }""";
    private const string OnY = """{ "type": "TriggerOnEventConfig", "activationEventConfig": { "EventsNames": ["y"] }""";
    private const string OnDates = """{ "type": "TriggerOnDateConfig", "ActivationDates": """;
    /// <summary>
    /// With only the minute given, it is due at half past each hour: 1800, then 5400.
    /// </summary>
    private const string Hourly = """{ "type": "TriggerOnRecurringDateConfig", "ActivationDates": [{ "minute": 30 }]""";

    /// <param name="steps">Times and events, after the trigger was armed at 1000.</param>
    /// <param name="firings">The time that each firing reports.</param>
    [Theory]
    [InlineData(Every60 + "}", "1059 1060 1260 1260", "1060 1120 1180")]
    [InlineData(Every60 + """, "allowTriggerMoreThanOnceOnUpdate": true }""", "1060 1260", "1060 1120 1180 1240")]
    [InlineData(Every60 + """, "allowTriggerMoreThanOnceOnUpdate": true, "MaxActivations": 2 }""", "2000 3000", "1060 1120")]
    [InlineData(Every60 + """, "allowTriggerMoreThanOnceOnUpdate": true, "OnActivateEvents": ["moves the clock"] }""", "1180 1181", "1060 1120 1180")]
    [InlineData(OnDates + "[900, 1200, 1100] }", "1099 1150 1300 1301 1302", "1100 1200")]
    [InlineData(OnDates + """[900], "OnActivateEvents": ["moves the clock"] }""", "1001 1002", "-1")]
    [InlineData(Hourly + "}", "1800 1830 1859 5399 5400", "1800 5400")]
    [InlineData(OnX + """, "maxCount": 3 }""", "x x 1010 x x x 1020 x", "1010 1020")]
    [InlineData("""{ "type": "TriggerOnEventConfig", "activationEventConfig": { "EventsNames": ["x", "y"] } }""", "y y 1010 x x 1020 y", "1010 1020")]
    [InlineData(OnX + """, "DisableEventInfo": { "EventsNames": ["off"] }, "EnableEventInfo": { "EventsNames": ["on"] } }""", "off x on 1010 x", "1010")]
    [InlineData(OnX + """, "MaxActivations": 1, "ResetEventInfo": { "EventsNames": ["reset"] } }""", "x 1010 x reset 1020 x", "1000 1020")]
    [InlineData("""{ "type": "TriggerOnNestedAndTriggersConfig", "triggerConfigs": [""" + OnX + "}," + Every60 + "}] }", "x 1100 1200 x", "1060 1200")]
    [InlineData("""{ "type": "TriggerOnNestedOrTriggersConfig", "triggerConfigs": [""" + OnX + "}," + Hourly + "}] }", "1010 x 1900", "1010 1800")]
    [InlineData("""{ "type": "TriggerOnNestedSequencedTriggersConfig", "triggerConfigs": [""" + OnX + "}," + OnY + "}] }", "y 1010 x 1020 y y", "1020")]
    public void ATriggerFiresWhenItIsDue(string config, string steps, string firings)
    {
        using OfferRun run = new([$""" "startDate": 999999, "startTriggerConfig": {config} """]);
        // Firings report the time they were due, not the time of the update. Every 60 from 1000,
        // the step 1260 reports 1120 and its repetition 1180, as one update fires once; with
        // allowTriggerMoreThanOnceOnUpdate a single step 1260 yields 1120, 1180 and 1240.
        List<long> fired = [];
        // Assigned before the lambda is written, since the lambda captures the variable and reads
        // it only when the trigger fires.
        Trigger trigger = null;
        trigger = A.Config.StartTriggerConfig.InstantiateTrigger(() => fired.Add(trigger.LastActivationTimestamp));
        trigger.Arm(1000);
        foreach (string step in steps.Split(' '))
        {
            // A number moves the clock and any other word is an event, which happens at the last
            // time set: in "x 1010 x" the first x comes at 1000.
            if (long.TryParse(step, out long time)) trigger.SetCurrentTimestamp(time);
            else Publish(step);
        }
        Assert.Equal(firings, string.Join(' ', fired));
        Assert.Empty(run.Errors);
    }

    /// <summary>
    /// A time within the current minute is already past: 30 seconds after Monday 10:00 the next one
    /// is a week off, while 30 seconds before it is the same day. The last case is Sunday 23:59, a
    /// minute before the weekday comes round.
    /// </summary>
    [Theory]
    [InlineData(Monday - 30, Monday)]
    [InlineData(Monday + 30, Monday + 7 * Day)]
    [InlineData(Monday + 60, Monday + 7 * Day)]
    [InlineData(Monday + 6 * Day + 13 * 3600 + 59 * 60, Monday + 7 * Day)]
    public void AWeeklyTimeThatIsNotAheadCountsForNextWeek(long now, long next)
    {
        using OfferRun run = new(["""
            "startTriggerConfig": { "type": "TriggerOnRecurringDateConfig", "ActivationDates": [{ "weekday": "Monday", "hour": 10, "minute": 0 }] }
            """], now);
        Assert.Equal((OfferState.WaitStartTrigger, next), (A.OfferState, A.StartTrigger.TimeOfNextActivation));
    }

    /// <summary>
    /// The only date, 1100, is reached before the restart at 1200, and A must still be the active
    /// offer at 1300.
    /// </summary>
    [Theory]
    [InlineData("resetTriggerConfig")]
    [InlineData("badgeEndTriggerConfig")]
    public void ALastDateDoesNotFireForEver(string role)
    {
        using OfferRun run = new([$$""" "{{role}}": {{OnDates}} [1100], "OnActivateEvents": ["fired"] } """]);
        List<string> heard = Hear("fired");
        run.At(1100);
        run.Restart(1200);
        heard.AddRange(Hear("fired"));
        run.At(1300);
        Assert.Equal((1, "A"), (heard.Count, Active));
    }
}
