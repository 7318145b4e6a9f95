/*
 * Supplies the game's own reminders and reacts to those the player opened. It is both the manager
 * and one of its delegates: Initialize registers it with itself, and each scheduling run then
 * calls GetNotificationsSchedule, which gathers the handlers' reminders. Begin starts listening
 * for opened notifications and follows the configuration, whose arrival sets up channels and
 * groups. Until then no reminders are offered.
 */
using System.Text.Json.Nodes;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Persistence;
using Game.Players;
using Game.Variables;

namespace Game.Notifications;

/// <summary>The game's reminders: its handlers say which, and the player's data remembers them until they are reported.</summary>
public sealed class PoolLocalNotifications : LocalNotificationsManager, LocalNotificationsSchedulingDelegate, LaunchingDataListener
{
    private const string PermissionsKey = "hasNotificationPermissions", PermissionsDomain = "Corvane_Caromia";

    [Field] private PlayerData playerData;
    [Field] private ScheduledNotificationsData scheduledNotificationsData;
    [Field] private StringVariable userIdVariable;
    [Field] private BoolVariable configurationInitialized;
    [Field] private LocalNotificationsLogicHandler[] handlers = [];
    [Field] private BoolVariable hasRequestedPermissions;
    [Field] private StringVariable launchNotificationId;

    /// <summary>
    /// Gives null when there is no manager or the current one is of another kind.
    /// </summary>
    public static new PoolLocalNotifications Instance => LocalNotificationsManager.Instance as PoolLocalNotifications;

    /// <summary>The moment to ask the player's leave. This device needs none.</summary>
    public void RequestPermissions() { }

    public bool HasRequestedNotificationPermissions() => PersistenceService.Get<bool>(PermissionsKey, PermissionsDomain);

    /// <summary>
    /// Sets the variable for the running game and stores the value for later ones.
    /// OnConfigurationInitialized copies the stored value back into the variable, so the two must
    /// change together.
    /// </summary>
    public void SetRequestedNotificationPermissions(bool value)
    {
        hasRequestedPermissions.Value = value;
        PersistenceService.Set(PermissionsKey, value, PermissionsDomain);
    }

    /// <summary>Four reminders that come within two minutes, for trying a device by hand.</summary>
    public static List<Notification> CreateTestNotifications()
    {
        Dictionary<string, object> userData = new()
        {
            ["key_1"] = "value_1",
            ["key_2"] = new Dictionary<string, object> { ["key_2_1"] = "value_2_1", ["key_2_2"] = "value_2_2" },
            ["key_3"] = new[] { "array_val_1", "array_val_2", "array_val_3" },
        };
        // They come after 10, 15, 70 and 80 seconds. Only the first has user data, whose nested
        // values and list try out the payload's serialization.
        return [Sample(0, id: 0, delay: 10) with { UserData = userData }, Repeating(1, 1, 15), Repeating(2, 101, 70), Repeating(3, 102, 80)];

        static Notification Repeating(int number, int id, int delay) =>
            Sample(number, id, delay) with { IosRepeatInterval = 3, SoundFileName = "unavailableSoundFile.mp3" };

        static Notification Sample(int number, int id, int delay) => new()
        {
            NotificationId = id,
            SecondsDelay = delay,
            MessageId = $"testMessageId_{number}",
            Text = $"testText_{number}",
            AndroidTitle = $"testTitle_{number}",
            AndroidSummaryText = $"testSummary_{number}",
            AndroidChannelId = "remindersChannel",
            AndroidGroupName = "reminders",
            AndroidIsStackable = true,
        };
    }

    /// <summary>
    /// Takes the id from the newest payload. Notification.Payload writes it as text, so a reminder
    /// with id 101 sets the variable to "101". An id that is not text sets null, while a payload
    /// that is no JSON object or has no id leaves the variable alone.
    /// </summary>
    public void OnLocalNotificationReceived()
    {
        if (NotificationsService.Instance.ReceivedLocalNotifications is [.., var latest] && JsonText.Parse(latest) is JsonObject payload
            && payload.TryGetPropertyValue(Notification.IdMember, out JsonNode id))
        {
            launchNotificationId.Value = id is JsonValue value && value.TryGetValue(out string text) ? text : null;
        }
    }

    public void OnRemoteNotificationReceived() =>
        Log.Info($"### OnRemoteNotificationReceived - {NotificationsService.Instance.ReceivedRemoteNotifications[0]}");

    public IReadOnlyList<Notification> GetNotificationsSchedule()
    {
        // The handlers read configuration tables, so nothing is offered before these are ready.
        // The manager has cancelled the old reminders by then, and none replace them in this run.
        if (!configurationInitialized.Value) return [];
        // Made into a list because it is walked here and again by the manager; a lazy query would
        // ask the handlers twice. OfType drops the null that a row gives while its table cannot be
        // read.
        List<Notification> schedule = [.. handlers.SelectMany(static handler => handler.NotificationsToSchedule()).OfType<Notification>()];
        foreach (Notification notification in schedule)
        {
            Log.Info($"### Scheduling {notification.MessageId} for {notification.SecondsDelay} seconds from now");
            // This notes the delay as configured. The manager moves reminders out of quiet hours
            // only afterwards, so the device may get a longer one.
            scheduledNotificationsData.AddNotification(notification.NotificationId, notification.MessageId, notification.SecondsDelay);
        }
        // One save after the loop covers all the reminders noted.
        playerData.Save();
        return schedule;
    }

    protected override SafeTimeSpan GetSafeTimeSpan() => new();
    protected override string GetUserId() => userIdVariable.Value ?? "";

    protected override void Initialize()
    {
        base.Initialize();
        // Makes the manager ask this object too; without it the handlers would never be consulted.
        RegisterSchedulingDelegate(this);
    }

    protected override void Begin()
    {
        base.Begin();
        // Needs the service's Instance, which is set in that object's Initialize. If a
        // notification was opened before anyone listened, OnLocalNotificationReceived can run
        // inside this very call.
        NotificationsService.Instance.SetLaunchingDataListener(this);
        configurationInitialized.Follow(this, OnConfigurationInitialized);
    }

    /// <summary>
    /// Acts only on the change to true. A table that is missing is skipped, and the other is still
    /// declared.
    /// </summary>
    private void OnConfigurationInitialized(bool isInitialized)
    {
        if (!isInitialized) return;
        hasRequestedPermissions.Value = HasRequestedNotificationPermissions();
        if (ConfigurationService.Get<NotificationChannels>() is { } channels) NotificationsPlugin.SetupChannels(channels.Values);
        if (ConfigurationService.Get<NotificationGroups>() is { } groups) NotificationsPlugin.SetupGroups(groups.Values);
    }
}

/// <summary>Asks for the player's leave to send reminders when the game is put away.</summary>
public sealed class BackgroundNotificationPermissionsHandler : Behaviour
{
    [Field] private PoolLocalNotifications notificationsManager;

    protected override void Paused(bool paused)
    {
        if (paused) notificationsManager.RequestPermissions();
    }
}
