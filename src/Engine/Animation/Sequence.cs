namespace Engine.Animation;

/// <summary>
/// Tweens, pauses and calls in an order. Its first step with an owner gives it its own, unless it is told one.
/// Calls run forwards only, again in each round.
/// </summary>
public sealed class Sequence : Tween
{
    private readonly record struct Step(Tween Tween, double Start);

    private readonly List<Step> steps = [];
    private double length, lastStart, head;
    private int round;

    public Sequence() => Ease = Ease.Linear;

    internal override double Duration => length;

    /// <summary>Adds a step that starts when all others have ended.</summary>
    public Sequence Append(Tween tween) => Insert(length, tween);

    /// <summary>Adds a step that starts together with the one added last.</summary>
    public Sequence Join(Tween tween) => Insert(lastStart, tween);

    /// <summary>Adds a step that starts at a time of the sequence.</summary>
    public Sequence Insert(float at, Tween tween) => Insert((double)at, tween);

    /// <summary>Adds a pause at the end.</summary>
    public Sequence Wait(float seconds) => Append(new Interval(seconds));

    /// <summary>Adds a call at the end.</summary>
    public Sequence Call(Action action) => Append(new Interval(0).OnComplete(action));

    private Sequence Insert(double start, Tween tween)
    {
        tween.BecomeStep();
        Owner ??= tween.Owner;
        int place = steps.Count;
        while (place > 0 && steps[place - 1].Start > start) place--;
        steps.Insert(place, new(tween, start));
        lastStart = start;
        length = Math.Max(length, start + tween.Length);
        return this;
    }

    private protected override void ShowBeginning()
    {
        for (int i = steps.Count - 1; i >= 0; i--) steps[i].Tween.Rewind();
        head = 0;
        round = 0;
    }

    private protected override void Show(int round, double share)
    {
        while (this.round < round && IsAlive)
        {
            MoveHead(IsMirrored(this.round) ? 0 : length);
            int next = this.round + 1;
            if (RepeatMode != RepeatMode.BackAndForth) ShowBeginning();
            this.round = next;
        }
        this.round = round;
        MoveHead(Eased(share) * length);
    }

    private void MoveHead(double target)
    {
        if (target >= head)
        {
            for (int i = 0; i < steps.Count && steps[i].Start <= target && IsAlive; i++) steps[i].Tween.MoveTo(target - steps[i].Start);
        }
        else
        {
            for (int i = steps.Count - 1; i >= 0; i--)
            {
                (Tween tween, double start) = steps[i];
                if (start > target) tween.Rewind();
                else if (target < start + tween.Length) tween.MoveBackTo(target - start);
            }
        }
        head = target;
    }
}

/// <summary>A pause.</summary>
internal sealed class Interval(float seconds) : Tween
{
    internal override double Duration => seconds;
    private protected override void ShowBeginning() { }
    private protected override void Show(int round, double share) { }
}
