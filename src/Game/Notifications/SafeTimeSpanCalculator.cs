namespace Game.Notifications;

/// <summary>The quiet hours, from the beginning of one hour to the beginning of another.</summary>
public sealed record SafeTimeSpan(
    int BeginHour = 22, int EndHour = 7, int MinutesToWaitWhenPushIsDelayed = 30, int MaxAdditionalRandomSecondsForDelayedNotifications = 1800);

/// <summary>Moves times out of the quiet hours, each further than the one before, so that the morning brings no volley.</summary>
public sealed class SafeTimeSpanCalculator(SafeTimeSpan quiet)
{
    private int numDelayedNotifications;

    private bool CrossesMidnight => quiet.EndHour < quiet.BeginHour;

    public DateTime CalculateSafeTime(DateTime time)
    {
        bool hasBegun = time.Hour >= quiet.BeginHour, lasts = time.Hour < quiet.EndHour;
        bool isQuiet = CrossesMidnight ? hasBegun || lasts : hasBegun && lasts;
        if (!isQuiet) return time;
        return time.Date
            .AddDays(CrossesMidnight && hasBegun ? 1 : 0)
            .AddHours(quiet.EndHour)
            .AddMinutes(quiet.MinutesToWaitWhenPushIsDelayed * numDelayedNotifications++)
            .AddSeconds(RandomNumbers.Range(0, quiet.MaxAdditionalRandomSecondsForDelayedNotifications));
    }
}
