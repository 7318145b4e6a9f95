using Game.Core;
using Game.Persistence;

namespace Game.Menus.Rating;

/// <summary>When the player may be asked for a rating, where it is given, and the device's record of what came of asking.</summary>
public class RatePopupSettings : ResourceAssetSingleton<RatePopupSettings>
{
    private const string KEY_NUM_SHOWN_IN_VERSION = "NUM_SHOW_IN_VERSION_KEY", KEY_LAST_SHOWN_DATE = "LAST_SHOWN_DATE";
    private const string KEY_RATED_DATE = "RATED_DATE", KEY_LAST_CANCEL_DATE = "LAST_CANCEL_DATE", KEY_SESSIONS_COUNT = "SESSIONS_COUNT";

    [Field] private string title = "", message = "", rateButtonLabel = "", laterButtonLabel = "";
    // Zero switches a rule off.
    [Field] private float minimumSessionTime = 20;
    /// <summary>How often the question may be repeated in one version.</summary>
    [Field] private int limitPerVersion = 2;
    /// <summary>In days of the UTC calendar, either way: a clock that was wrong may have noted a date ahead.</summary>
    [Field] private int minimumDaysInterval = 2;
    [Field] private RateUrlSettings[] plataformUrls = [];

    public virtual string Title => title;
    public virtual string Message => message;
    public virtual string RateButtonLabel => rateButtonLabel;
    public virtual string LaterButtonLabel => laterButtonLabel;

    protected virtual double SessionSeconds => Time.RealNow;

    private static string CountKey => KEY_NUM_SHOWN_IN_VERSION + Application.Version;

    public virtual bool ConditionsMet() =>
        (minimumSessionTime <= 0 || SessionSeconds > minimumSessionTime)
        && (limitPerVersion <= 0 || Preferences.Get<int>(CountKey) <= limitPerVersion)
        && (minimumDaysInterval < 1 || (Clock.UtcNow.Date - LoadDate(KEY_LAST_SHOWN_DATE).Date).Duration().Days >= minimumDaysInterval);

    public string GetRateURL()
    {
        if (Array.Find(plataformUrls, static link => link.Platform == DeviceInfo.Platform) is { } found) return found.Url;
        Log.Error($"Cannot find Rate URL for platform {DeviceInfo.Platform}");
        return "";
    }

    public void OnRatePopupShown()
    {
        SaveDate(KEY_LAST_SHOWN_DATE, Clock.UtcNow);
        CountUp(CountKey);
    }

    public void UserRated() => SaveDate(KEY_RATED_DATE, Clock.UtcNow);
    public void UserCanceled() => SaveDate(KEY_LAST_CANCEL_DATE, Clock.UtcNow);
    public void OverrideLastShowDate(DateTime targetLastShowDate) => SaveDate(KEY_LAST_SHOWN_DATE, targetLastShowDate);
    public void ClearLastShownDate() => Preferences.Delete(KEY_LAST_SHOWN_DATE);
    public void IncreaseSessionStarted() => CountUp(KEY_SESSIONS_COUNT);

    private static void CountUp(string key) => Preferences.Set(key, Preferences.Get<int>(key) + 1);

    /// <summary>The stored form is a single float, so a date comes back up to seven minutes off.</summary>
    private static void SaveDate(string key, DateTime date) => Preferences.Set(key, (float)date.ToFileTimeUtc());

    private static DateTime LoadDate(string key) => Preferences.Get<float>(key) is > 0 and var time ? DateTime.FromFileTimeUtc((long)time) : DateTime.MinValue;
}

[Fields]
public sealed class RateUrlSettings
{
    [Field] private string platform = "";
    [Field] private string url = "";

    public string Platform => platform;
    public string Url => url;
}
