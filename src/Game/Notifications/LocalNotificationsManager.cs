/*
 * Keeps the device's reminders in step with whether the player is here. Going to the background or
 * quitting asks every registered delegate for its reminders and schedules them; starting or
 * returning cancels them. Reminders that respect quiet hours are moved by SafeTimeSpanCalculator
 * first. What was scheduled is also recorded with the user's id in TriggeredLocalNotifications,
 * until OnDataTracked clears it.
 */
namespace Game.Notifications;

/// <summary>Says what there is to remind of, each time the game is put away.</summary>
public interface LocalNotificationsSchedulingDelegate
{
    IReadOnlyList<Notification> GetNotificationsSchedule();
}

/// <summary>Leaves reminders with the device when the game is put away, and takes them back when the player is here.</summary>
public abstract class LocalNotificationsManager : Behaviour
{
    private static readonly PerRun<LocalNotificationsManager> instance = new();

    private readonly List<LocalNotificationsSchedulingDelegate> schedulingDelegates = [];

    public static LocalNotificationsManager Instance => instance.Value;

    protected abstract SafeTimeSpan GetSafeTimeSpan();
    protected abstract string GetUserId();

    public void RegisterSchedulingDelegate(LocalNotificationsSchedulingDelegate source)
    {
        // Null is ignored and a source is held once, since a second entry would schedule its
        // reminders twice.
        if (source != null && !schedulingDelegates.Contains(source)) schedulingDelegates.Add(source);
    }

    public void UnregisterSchedulingDelegate(LocalNotificationsSchedulingDelegate source) => schedulingDelegates.Remove(source);

    public TrackingData GetTrackingData() => TriggeredLocalNotifications.Load();
    public void OnDataTracked() => TriggeredLocalNotifications.Clear();

    /// <summary>Replaces all that was scheduled.</summary>
    public void ScheduleLocalNotifications()
    {
        // Pausing and quitting may follow each other, so the old reminders go first and none is
        // left with the device twice.
        ClearScheduledNotifications();
        SafeTimeSpanCalculator calculator = new(GetSafeTimeSpan());
        List<Notification> scheduled = [];
        // A null schedule counts as empty, and OfType drops null entries.
        foreach (Notification wanted in schedulingDelegates.SelectMany(static source => source.GetNotificationsSchedule() ?? []).OfType<Notification>())
        {
            // Only reminders with ApplySafeTimespan are checked and moved; the others go to the
            // device as they came.
            if ((wanted.ApplySafeTimespan ? OutOfQuietHours(wanted, calculator) : wanted) is not { } notification) continue;
            NotificationsPlugin.Schedule(notification);
            scheduled.Add(notification);
        }
        TriggeredLocalNotifications.Add(GetUserId(), scheduled);
    }

    public void ClearScheduledNotifications() => NotificationsPlugin.CancelAll();

    protected override void Initialize() => instance.Value = this;
    protected override void Begin() => ClearScheduledNotifications();
    protected override void Quitting() => ScheduleLocalNotifications();
    protected override void Teardown() => instance.Value = null;

    protected override void Paused(bool paused)
    {
        if (paused) ScheduleLocalNotifications();
        else ClearScheduledNotifications();
    }

    /// <summary>Nothing for one that has nothing to say or whose time is past.</summary>
    private static Notification OutOfQuietHours(Notification notification, SafeTimeSpanCalculator calculator)
    {
        if (string.IsNullOrEmpty(notification.Text) || notification.SecondsDelay < 0) return null;
        // The same moment is added and subtracted, so time passing in between cannot distort the
        // delay.
        DateTime now = Clock.LocalNow;
        TimeSpan delay = calculator.CalculateSafeTime(now.AddSeconds(notification.SecondsDelay)) - now;
        // Rounded up so that the reminder does not come a fraction too early: 90.2 seconds become
        // 91.
        return notification with { SecondsDelay = (int)Math.Ceiling(delay.TotalSeconds) };
    }
}
