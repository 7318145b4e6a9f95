namespace Game.Core.Clocks;

/// <summary>Seconds since 1970 for those who say of which kind their dates are.</summary>
public static class UnixTimeHelper
{
    /// <summary>A date of no known kind counts as local.</summary>
    public static double ToUnixTimestamp(DateTime date)
    {
        if (date.Kind == DateTimeKind.Unspecified)
            Log.Warning($"Possible wrong conversion to Unix Timestamp due to unknown DateTimeKind: {date.Kind}");
        return (date.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds;
    }

    public static DateTime ToDateTime(double unixTimestamp, DateTimeKind kind)
    {
        DateTime date = DateTime.UnixEpoch.AddSeconds(unixTimestamp);
        return kind == DateTimeKind.Local ? date.ToLocalTime() : date;
    }
}

/// <summary>Seconds since 1970 by the date as it reads, whatever its kind.</summary>
public static class UnixTimeStampUtil
{
    public static double ConvertToSeconds(DateTime date) => (date - DateTime.UnixEpoch).TotalSeconds;
    /// <summary>Rounded to the nearest, halves to even.</summary>
    public static long ConvertToLongSeconds(DateTime date) => (long)Math.Round(ConvertToSeconds(date));
    public static DateTime ConvertFromSeconds(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);
}

public static class SystemTime
{
    /// <summary>Milliseconds on a clock that also counts while the device sleeps.</summary>
    public static long UptimeSinceBoot() => (long)(Clock.Seconds * 1000);
}
