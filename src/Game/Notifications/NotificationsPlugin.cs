/*
 * Translates the game's notification types into calls that the device's plug-in understands, with
 * dictionaries for the structured data. LocalNotificationsManager schedules and cancels through
 * it, PoolLocalNotifications declares channels and groups, and NotificationsService registers as
 * the receiver. News travels back through DataListener, which passes each payload to that service.
 * Nothing is kept here: every call looks its plug-in class up by name.
 */
using Game.Configuration.Tables;
using Game.Core;
using Fields = System.Collections.Generic.Dictionary<string, object>;

namespace Game.Notifications;

/// <summary>Every call into the device's plug-in for notifications. Without the plug-in nothing is allowed and nothing happens.</summary>
public static class NotificationsPlugin
{
    public const string Service = Package + "service.NotificationsService";
    public const string Bindings = Package + "bindings.NotificationsBindings";
    public const string OptionsBindings = Package + "bindings.NotificationsOptionsBindings";
    public const string SetupBindings = Package + "bindings.NotificationsSetupBindings";

    private const string Package = "com.corvane.kv_notifications.";

    /// <summary>
    /// Only a true answer counts; a missing plug-in, null or a value of another type all give
    /// false.
    /// </summary>
    internal static bool AreNotificationsEnabled() => Plugins.Find(OptionsBindings)?.Call("areNotificationsEnabled") is true;

    /// <summary>
    /// The service is wrapped because the plug-in calls back by method name, which DataListener
    /// turns into ordinary calls.
    /// </summary>
    internal static void SetListener(NotificationsService receiver) => Plugins.Find(Service)?.Call("SetListener", new DataListener(receiver));

    internal static void CancelAll() => Plugins.Find(Bindings)?.Call("cancelAll");

    /// <summary>
    /// The keys are the contract with the plug-in, so renaming a property must leave them as they
    /// are. The payload is serialized here, when the property is read, and the priority goes as its
    /// number, for example High as 1. The delay is a separate argument, and the Ios properties are
    /// not sent.
    /// </summary>
    internal static void Schedule(Notification notification) => Plugins.Find(Bindings)?.Call("schedule", new Fields
    {
        ["notificationId"] = notification.NotificationId,
        ["messageId"] = notification.MessageId,
        ["text"] = notification.Text,
        ["payload"] = notification.Payload,
        ["soundFileName"] = notification.SoundFileName,
        ["groupName"] = notification.AndroidGroupName,
        ["channelId"] = notification.AndroidChannelId,
        ["title"] = notification.AndroidTitle,
        ["summaryText"] = notification.AndroidSummaryText,
        ["priority"] = (int)notification.AndroidPriority,
        ["isStackable"] = notification.AndroidIsStackable,
        ["isRemoteNotification"] = false,
    }, notification.SecondsDelay);

    /// <summary>Declares the kinds of notifications that the player can switch off. Their texts go as they stand in the table.</summary>
    internal static void SetupChannels(IEnumerable<NotificationChannel> rows) =>
        Declare("SetupChannelsDefinitions", [.. rows.Where(static row => !string.IsNullOrEmpty(row.Key)).Select(Define)]);

    /// <summary>Declares which notifications are shown together.</summary>
    internal static void SetupGroups(IEnumerable<NotificationGroup> rows) => Declare("SetupGroupDefinitions", [.. rows.Select(Define)]);

    /// <summary>
    /// The extra brackets make the whole array one argument. An array of dictionaries also passes
    /// for an array of objects, so without them two definitions would be spread out as two
    /// arguments.
    /// </summary>
    private static void Declare(string method, Fields[] definitions) => Plugins.Find(SetupBindings)?.Call(method, [definitions]);

    /// <summary>
    /// Turns a channel row into the plug-in's form. A missing name or description becomes an empty
    /// text, while the other values pass unchanged. SetupChannels has already left out rows without
    /// a key, as the key becomes the id.
    /// </summary>
    private static Fields Define(NotificationChannel row)
    {
        Log.Info($"NOTIFICATION CHANNEL DATA - id: {row.Key} - nameTag: {row.Name} - descriptionTag: {row.Description}"
            + $" - lockScreenVisibility: {row.LockScreenVisibility} - importance: {row.Importance}"
            + $" - vibration: {row.VibrationIsEnabled} - supportBadge: {row.SupportsBadges}");
        return new()
        {
            ["id"] = row.Key,
            ["name"] = row.Name ?? "",
            ["description"] = row.Description ?? "",
            ["lockScreenVisibility"] = row.LockScreenVisibility,
            ["importance"] = row.Importance,
            ["vibrationIsEnabled"] = row.VibrationIsEnabled,
            ["supportsBadges"] = row.SupportsBadges,
            ["soundFileName"] = null,
        };
    }

    /// <summary>
    /// Turns a group row into the plug-in's form, with the row's key as the group name. That name
    /// is what a reminder's AndroidGroupName has to match.
    /// </summary>
    private static Fields Define(NotificationGroup row)
    {
        Log.Info($"NOTIFICATION GROUP DATA - groupName: {row.Key} - summary: {row.SummaryText}"
            + $" - groupPriority: {row.Priority} - isStackable: {row.IsStackable}");
        return new()
        {
            ["groupName"] = row.Key,
            ["summaryText"] = row.SummaryText,
            ["priority"] = row.Priority,
            ["isStackable"] = row.IsStackable,
            ["smallIconResourceName"] = row.SmallIconAndroid,
            ["largeIconResourceName"] = row.LargeIconAndroid,
        };
    }

    /// <summary>
    /// Receives the plug-in's calls, possibly on another thread. It touches no game state itself:
    /// the service queues the payload for the main thread.
    /// </summary>
    private sealed class DataListener(NotificationsService receiver) : IPluginObject
    {
        public object Call(string method, params object[] arguments)
        {
            // The names must match the plug-in's spelling exactly, including case. An unknown one
            // throws, so a mismatch is not lost in silence.
            if (method == "onReceivedLocalNotification") receiver.OnReceivedLocalNotification((string)arguments[0]);
            else if (method == "onReceivedRemoteNotification") receiver.OnReceivedRemoteNotification((string)arguments[0]);
            else throw new MissingMethodException("NotificationsDataListener", method);
            // The callbacks have no result, but the interface asks for one.
            return null;
        }
    }
}
