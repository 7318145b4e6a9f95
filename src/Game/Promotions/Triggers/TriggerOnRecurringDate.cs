/*
 * Fires at times that come round every week, day, hour or minute. DateComponents works out its
 * next match after a given time, and TriggerOnRecurringDate hands the earliest of these to
 * TriggerOnDateBase, which does the waiting and firing.
 */
using System.Runtime.Serialization;

namespace Game.Promotions.Triggers;

public enum WeekDay { None, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday }

/// <summary>A time of the week on the player's own clock. What is left out may be anything.</summary>
[Fields]
public sealed class DateComponents
{
    [Field] private WeekDay weekday;
    [Field] private int hour = -1;
    [Field] private int minute = -1;

    /// <summary>
    /// The largest part that is set decides how long it takes until the same time comes round
    /// again.
    /// </summary>
    private TimeSpan Period =>
        weekday > WeekDay.None ? TimeSpan.FromDays(7) : hour >= 0 ? TimeSpan.FromDays(1) : minute >= 0 ? TimeSpan.FromHours(1) : TimeSpan.FromMinutes(1);

    public long NextAfter(long time)
    {
        // Works from the start of the minute and sets minutes, then hours, then days, since each
        // step can carry into the next. For 9:20 asked at 10:50, the minutes lead to 11:20 and the
        // hours, 22 more, to 9:20 the next day.
        DateTime next = PromoClock.DateOf(time - time % 60);
        if (minute >= 0) next = next.AddMinutes((minute % 60 - next.Minute + 60) % 60);
        if (hour >= 0) next = next.AddHours((hour % 24 - next.Hour + 24) % 24);
        if (weekday > WeekDay.None) next = next.AddDays((weekday - WeekDay.Sunday - (int)next.DayOfWeek + 7) % 7);
        // A match that is not later than the given time moves on by one period. With nothing set,
        // 125 is cut to 120 and becomes 180.
        return PromoClock.SecondsOf(PromoClock.SecondsOf(next) > time ? next : next + Period);
    }
}

public sealed class TriggerOnRecurringDateConfig : TriggerConfig
{
    [Field] public DateComponents[] ActivationDates { get; private set; } = [];

    public override Trigger InstantiateTrigger(Action onFired) => new TriggerOnRecurringDate(this, onFired);

    public override void OnValidate()
    {
        if (ActivationDates.Length == 0) Log.Error($"{Name} must define activation dates.");
    }
}

[DataContract]
public sealed class TriggerOnRecurringDate(TriggerOnRecurringDateConfig config, Action onFired) : TriggerOnDateBase(config, onFired)
{
    internal override bool Fits(TriggerConfig config) => config is TriggerOnRecurringDateConfig;

    protected override long? GetClosestActivationTimestamp(long after) =>
        ((TriggerOnRecurringDateConfig)Config).ActivationDates.Min(date => (long?)date.NextAfter(after));
}
