using Game.Core.Clocks;

namespace Game.Promotions;

/// <summary>
/// Offers count in whole seconds since 1970 on the player's wall clock, so that "Saturday at midnight" is theirs wherever they live.
/// </summary>
public static class PromoClock
{
    /// <summary>Stands where there is no time.</summary>
    public const long None = -1;

    public const long Never = long.MaxValue;

    /// <summary>What lies beyond is no date. Most likely it was written in milliseconds.</summary>
    public static readonly long End = SecondsOf(DateTime.MaxValue);

    public static long Now => SecondsOf(Clock.LocalNow);

    /// <summary>By the date as it reads, whatever its zone.</summary>
    public static long SecondsOf(DateTime date) => (date.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;

    public static DateTime DateOf(long seconds) => UnixTimeHelper.ToDateTime(seconds, DateTimeKind.Utc);
}
