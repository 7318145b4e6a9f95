namespace Game.Tests.Levels;

/// <summary>
/// A simple player. It tries shots in its head: plain ones, every hit on a ball in sight (so it finds combinations and
/// banks), and where nothing sure is among those, the way over the cushions. It takes what pots most even when the hand
/// shakes, with the force and spin that leave an easy next shot. Then its hand does shake: twice as much on a bank or a
/// combination and three times over a cushion, since the guideline shows less of those.
/// </summary>
/// <param name="chance">Shakes the hand.</param>
/// <param name="degreesOff">By how much it usually misses its aim.</param>
internal sealed class ShotFinder(Random chance, float degreesOff)
{
    private const float WorthOfAnEasyNextShot = 0.3f, WorthOfASureShot = 0.9f, ForceOffPerDegree = 0.12f;
    private const int HitsToEachSide = 4, Directions = 240, Remembered = 12, Polished = 3;

    private static readonly float[] firstForces = [0.4f, 0.7f], forces = [0.25f, 0.4f, 0.55f, 0.7f, 0.9f], spins = [0, 0.8f, -0.8f];

    private ImaginedTable table;

    /// <summary>The shot that it means to play.</summary>
    public Plan Find()
    {
        table = new ImaginedTable();
        Plan[] plans = [.. Pick(table.FindPlainShots(), degreesOff), .. Pick(table.FindHits(HitsToEachSide), 2 * degreesOff)];
        Plan best = Polish(plans);
        if (best.Worth >= WorthOfASureShot) return best;

        float start = chance.NextSingle() * 360;
        Plan roundabout = Polish(Pick([.. Enumerable.Range(0, Directions).Select(i => (start + i * 360f / Directions) % 360)], 3 * degreesOff));
        return roundabout.Worth > best.Worth ? roundabout : best;
    }

    /// <summary>What its hand makes of a plan.</summary>
    public Stroke Play(Plan plan) =>
        plan.Stroke.Turned(Shake() * plan.DegreesOff) with { Force = plan.Stroke.Force * (1 + Shake() * degreesOff * ForceOffPerDegree) };

    /// <summary>The directions that promise most. A cue ball that falls may still be saved by spin.</summary>
    private Plan[] Pick(float[] directions, float off) => [.. directions
        .Select(degrees => firstForces.Select(force => new Stroke(degrees, force)).Select(stroke => (stroke, outcome: table.Try(stroke))).MaxBy(Promise))
        .OrderByDescending(Promise).Take(Remembered)
        .Select(tried => Weigh(tried.stroke, off, mindsCueBall: false))];

    private static float Promise((Stroke Stroke, Outcome Outcome) tried) => Worth(tried.Outcome, mindsCueBall: false);

    private Plan Polish(Plan[] plans) => (
        from plan in plans.OrderByDescending(static plan => plan.Worth).Take(Polished)
        from force in forces
        from spin in spins
        select Weigh(plan.Stroke with { Force = force, TopSpin = spin }, plan.DegreesOff, mindsCueBall: true))
        .DefaultIfEmpty(new(default, 0, float.MinValue)).MaxBy(static plan => plan.Worth);

    /// <summary>What a stroke is worth on average, when it may go a little to either side. Force and spin have to earn their use.</summary>
    private Plan Weigh(Stroke stroke, float off, bool mindsCueBall)
    {
        Outcome[] outcomes = [table.Try(stroke), table.Try(stroke.Turned(1.2f * off)), table.Try(stroke.Turned(-1.2f * off))];
        // Nobody plans a fluke: further balls count only if they fall each time.
        int foreseen = Math.Max(1, outcomes.Min(static outcome => outcome.Pots));
        float worth = outcomes.Average(outcome => Worth(outcome with { Pots = Math.Min(outcome.Pots, foreseen) }, mindsCueBall));
        return new(stroke, off, worth - 0.1f * stroke.Force - 0.03f * MathF.Abs(stroke.TopSpin) - 0.02f * off);
    }

    private static float Worth(Outcome outcome, bool mindsCueBall) =>
        outcome.LosesCueBall && mindsCueBall ? 0 : outcome.Pots + WorthOfAnEasyNextShot * outcome.NextEase;

    /// <summary>Mostly near 0, hardly ever beyond 2.</summary>
    private float Shake() => MathF.Sqrt(-2 * MathF.Log(1 - chance.NextSingle())) * MathF.Cos(2 * MathF.PI * chance.NextSingle());
}

/// <param name="Stroke">What is meant.</param>
/// <param name="DegreesOff">By how much the aim usually misses on a shot of this kind.</param>
/// <param name="Worth">About the balls it will pot.</param>
internal readonly record struct Plan(Stroke Stroke, float DegreesOff, float Worth);
