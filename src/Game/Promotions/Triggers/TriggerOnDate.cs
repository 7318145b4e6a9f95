/*
 * Fires a trigger when the clock passes a date. The base class keeps one pending moment and asks
 * its subclass for the first date after a given time; TriggerOnDate answers from a fixed list.
 * SetCurrentTimestamp looks the date up on the first pass, and once it is due picks the following
 * one and fires with the moment that was due. PromoClock.None means that no date has been looked
 * up yet, PromoClock.Never that none is left.
 */
using System.Runtime.Serialization;

namespace Game.Promotions.Triggers;

/// <summary>Fires when the clock reaches its next date. If all its dates have passed when it is first armed, it fires once, at the time -1.</summary>
[DataContract]
public abstract class TriggerOnDateBase(TriggerConfig config, Action onFired) : Trigger(config, onFired)
{
    [DataMember] private long timeOfNextActivation = PromoClock.None;

    public override long TimeOfNextActivation => timeOfNextActivation == PromoClock.Never ? PromoClock.None : timeOfNextActivation;

    public override void SetCurrentTimestamp(long time)
    {
        if (!IsArmed || IsFiring || time < 0) return;
        base.SetCurrentTimestamp(time);
        if (timeOfNextActivation == PromoClock.None) timeOfNextActivation = GetClosestActivationTimestamp(CurrentTimestamp) ?? PromoClock.None;
        if (CurrentTimestamp < timeOfNextActivation) return;

        long due = timeOfNextActivation;
        // Picked before firing, so that a reset made by the callback is not overwritten. It counts
        // from the clock and not from the due date, so with dates 100, 200 and 300 a jump from 50
        // to 250 fires once, for 100, and then waits for 300.
        timeOfNextActivation = GetClosestActivationTimestamp(CurrentTimestamp) ?? PromoClock.Never;
        Activate(due);
    }

    public override void ResetTrigger()
    {
        base.ResetTrigger();
        timeOfNextActivation = PromoClock.None;
    }

    internal override void WaitFrom(long now)
    {
        base.WaitFrom(now);
        if (timeOfNextActivation != PromoClock.None) timeOfNextActivation = GetClosestActivationTimestamp(now) ?? PromoClock.Never;
    }

    protected override long FindNextMoment() => timeOfNextActivation;

    /// <summary>The first of its dates after a time, if there is one.</summary>
    protected abstract long? GetClosestActivationTimestamp(long after);
}

public sealed class TriggerOnDateConfig : TriggerConfig
{
    /// <summary>In seconds of the <see cref="PromoClock"/>.</summary>
    [Field] public long[] ActivationDates { get; private set; } = [];

    public override Trigger InstantiateTrigger(Action onFired) => new TriggerOnDate(this, onFired);

    public override void OnValidate()
    {
        if (ActivationDates.Length == 0) Log.Error($"{Name} must define activation dates.");
    }
}

[DataContract]
public sealed class TriggerOnDate(TriggerOnDateConfig config, Action onFired) : TriggerOnDateBase(config, onFired)
{
    internal override bool Fits(TriggerConfig config) => config is TriggerOnDateConfig;

    /// <summary>
    /// The comparison is strict, or a date that fires exactly on time would be picked again. The
    /// nullable Min gives null when no date is left, where a plain one would throw.
    /// </summary>
    protected override long? GetClosestActivationTimestamp(long after) =>
        ((TriggerOnDateConfig)Config).ActivationDates.Where(date => date > after).Min(static date => (long?)date);
}
