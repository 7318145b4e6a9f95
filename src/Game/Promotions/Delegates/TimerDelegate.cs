/*
 * Turns the time left into a short text. An iterator offers the units from the largest down, and
 * the caller takes as many as were asked for, but at least one.
 */
namespace Game.Promotions.Delegates;

public interface ITimerDelegate
{
    /// <summary>A countdown in its largest units, such as "02h 05m" for two of them.</summary>
    string GetTimeLeftString(TimeSpan left, uint numberOfComponents);
}

public sealed class DefaultTimerDelegate : ITimerDelegate
{
    private const int HoursWithoutDays = 100;

    public string GetTimeLeftString(TimeSpan left, uint numberOfComponents) =>
        string.Join(' ', Units(left, PromoManager.Instance.LocalizationDelegate).Take((int)Math.Max(1, numberOfComponents)));

    private static IEnumerable<string> Units(TimeSpan left, ILocalizationDelegate words)
    {
        // Below 100 hours the days go into the hours: 99 hours 30 minutes starts with "99h 30m",
        // while 100 hours starts with "4d 04h".
        if (left.TotalHours < HoursWithoutDays) yield return words.ReplaceTimeStringHoursComponent($"{(int)left.TotalHours:00}");
        else
        {
            // Zero units are left out here, so 9 days and 5 minutes in three units is "1w 2d 05m".
            if (left.Days >= 7) yield return words.ReplaceTimeStringWeeksComponent($"{left.Days / 7}");
            if (left.Days % 7 != 0) yield return words.ReplaceTimeStringDaysComponent($"{left.Days % 7}");
            if (left.Hours != 0) yield return words.ReplaceTimeStringHoursComponent($"{left.Hours:00}");
        }
        yield return words.ReplaceTimeStringMinutesComponent($"{left.Minutes:00}");
        yield return words.ReplaceTimeStringSecondsComponent($"{left.Seconds:00}");
    }
}
