/*
 * Searches for offers that behave differently when the player was away, using random campaigns.
 * For each seed, Compare writes one to three offers as JSON and plays the same beginning up to the
 * moment of leaving. It then spends the absence in three ways: a step each minute, one jump, or a
 * restart at the return. The resulting states are put into text and must be equal. All random
 * choices are made before the three plays start, so they share one campaign and a reported seed
 * can be repeated.
 */
using Game.Promotions;
using Game.Tests.Road;
using Xunit;
using static Game.Tests.Promotions.OfferRun;

namespace Game.Tests.Promotions;

/// <summary>Random campaigns. Who comes back after days finds each offer as one finds it who has never left.</summary>
public class AbsenceTests
{
    /// <summary>
    /// Times are in seconds. Begin is 4 × 86400 + 43200 = 388800 after the Unix epoch, which fell
    /// on a Thursday.
    /// </summary>
    private const int Minute = 60, Day = 24 * 60 * Minute;

    /// <summary>Noon on a Monday.</summary>
    private const long Begin = 4 * Day + Day / 2;

    /// <summary>
    /// The order sets how often a role is written: index 0 always is, index 7 in one offer of
    /// eight.
    /// </summary>
    private static readonly string[] roles = ["start", "badgeEnd", "wakeUp", "interrupt", "resume", "popup", "reset", "kill"];

    /// <summary>What the game publishes. Offers publish the first three as well.</summary>
    private static readonly string[] events = ["x", "y", "z", "off", "on"];

    [Fact]
    public void AnAbsenceChangesNoOffer() => Compare(1, 200);

    /// <summary>
    /// Runs only when asked for. A reported seed can be repeated alone by giving it as FIRST_SEED,
    /// with SEEDS at 1.
    /// </summary>
    [Fact(Explicit = true)]
    public void AnAbsenceChangesNoneOfThousands() => Compare(LongRun.Number("FIRST_SEED") ?? 1, LongRun.Number("SEEDS") ?? 5000);

    private static void Compare(int firstSeed, int count)
    {
        List<string> differences = [];
        foreach (int seed in Enumerable.Range(firstSeed, count))
        {
            Random chance = new(seed);
            string[] offers = [.. Enumerable.Range(0, chance.Next(1, 4)).Select(_ => WriteOffer(chance))];
            // The absence lasts from a second to just under five days and need not end on a full
            // minute.
            long left = Begin + chance.Next(600) * Minute, back = left + chance.Next(1, 5 * Day);
            string stayed = Play(run =>
            {
                // The steps stop before the return and the last one lands on its exact second, so
                // all three ways end at the same time.
                for (long time = left; time < back; time += Minute) run.At(time);
                run.At(back);
            });
            string minimised = Play(run => run.At(back)), closed = Play(run => run.Restart(back));
            // Differences are gathered rather than asserted at once, so that one run shows how
            // many seeds are affected.
            if (stayed != minimised || stayed != closed) differences.Add($"{seed}: {stayed}; {minimised}; {closed}\n  {string.Join("\n  ", offers)}");

            string Play(Action<OfferRun> spendTheAbsence)
            {
                using OfferRun run = new(offers, Begin);
                for (long time = Begin; time <= left; time += Minute)
                {
                    run.At(time);
                    // Events come every 97 minutes and only before the player leaves. The first
                    // falls at minute 6499, 19 minutes in; 6499 % 5 is 4, so it is "on", followed
                    // by y, off, x and z.
                    if (time % (97 * Minute) == 0) Publish(events[time / Minute % events.Length]);
                }
                spendTheAbsence(run);
                // A run with errors counts as "given up", which matches only if the other two gave
                // up as well. The activation time is part of the text, so equal states reached at
                // different times still differ.
                return run.Errors.Any() ? "given up" : string.Join(", ", PromoSystem.Instance.Offers.Select(static offer =>
                    $"{offer.Config.OfferName} {offer.OfferState} since {offer.LastActivationTimestamp}{(offer.InterruptPromotion ? " interrupted" : "")}"));
            }
        }
        Assert.True(differences.Count == 0, $"{differences.Count} of {count} differ.\n{string.Join('\n', differences.Take(5))}");
    }

    private static string WriteOffer(Random chance)
    {
        List<string> fields = [.. roles.Where((_, index) => chance.Next(roles.Length) >= index).Select(role => $"\"{role}TriggerConfig\": {WriteTrigger(chance)}")];
        if (chance.Next(3) == 0) fields.Add($"\"startDate\": {Begin + chance.Next(-Day, 2 * Day)}");
        if (chance.Next(5) == 0) fields.Add($"\"endOfActivationDate\": {Begin + chance.Next(Day, 4 * Day)}");
        if (chance.Next(5) == 0) fields.Add($"\"endDate\": {Begin + chance.Next(Day, 5 * Day)}");
        return string.Join(", ", fields);
    }

    private static string WriteTrigger(Random chance, bool mayNest = true)
    {
        // Children are written with mayNest false, which leaves out the last three kinds and keeps
        // nesting to one level.
        string kind = chance.Next(mayNest ? 10 : 7) switch
        {
            0 or 1 or 2 => $"""DeltaTime", "DeltaTime": {chance.Next(5 * Minute, Day)}, "allowTriggerMoreThanOnceOnUpdate": {(chance.Next(2) == 0 ? "true" : "false")}""",
            3 or 4 => $$"""RecurringDate", "ActivationDates": [{ "hour": {{chance.Next(24)}}, "minute": {{chance.Next(60)}} }, { "hour": {{chance.Next(24)}} }]""",
            5 => $"""Date", "ActivationDates": [{Begin + chance.Next(4 * Day)}, {Begin + chance.Next(6 * Day)}]""",
            6 => $$"""Event", "activationEventConfig": { "EventsNames": {{Event()}} }""",
            7 => $"""NestedOrTriggers", {Children()}""",
            8 => $"""NestedAndTriggers", {Children()}""",
            _ => $"""NestedSequencedTriggers", {Children()}""",
        };
        // Three numbers of eight, 5 to 7, add nothing.
        string more = chance.Next(8) switch
        {
            0 or 1 => $""", "OnActivateEvents": {Event()}""",
            2 => $""", "MaxActivations": {chance.Next(1, 5)}""",
            3 => ", \"ResetOnDisable\": true",
            4 => """, "DisableEventInfo": { "EventsNames": ["off"] }, "EnableEventInfo": { "EventsNames": ["on"] }""",
            _ => "",
        };
        // The text of a kind is cut at its first quote to fit the type name in: Date",
        // "ActivationDates" becomes TriggerOnDateConfig", "ActivationDates".
        int end = kind.IndexOf('"');
        return $$"""{ "type": "TriggerOn{{kind[..end]}}Config{{kind[end..]}}{{more}} }""";

        // Draws from x, y and z; "off" and "on" are kept for disabling and enabling.
        string Event() => $"[\"{events[chance.Next(3)]}\"]";

        string Children() => $"\"triggerConfigs\": [{WriteTrigger(chance, false)}, {WriteTrigger(chance, false)}]";
    }
}
