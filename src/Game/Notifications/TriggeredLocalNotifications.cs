/*
 * Keeps a small record of scheduled reminders in the device's preferences, under three keys. Add
 * reads the stored list back, appends the new pass and writes user, list and date again; Load
 * gathers the three into one TrackingData. The list is stored as JSON, and text that cannot be
 * parsed reads as an empty list.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Game.Core.Clocks;
using Game.Persistence;

namespace Game.Notifications;

public readonly record struct TrackingData(string LastTriggererUserId, IReadOnlyList<Notification> LastTriggeredNotifications, DateTime LastScheduleDate);

/// <summary>The device's record of the latest reminders that were scheduled, for whom, and when.</summary>
internal static class TriggeredLocalNotifications
{
    private const string UserKey = "game_lnp_uid", ListKey = "game_lnp_n", DateKey = "game_lnp_sts";
    private const int MostKept = 32;

    /// <summary>Adds one pass. Another user begins a new record.</summary>
    public static void Add(string userId, IEnumerable<Notification> scheduled)
    {
        // An empty user id does not count as another user, so its pass joins the list already
        // stored.
        bool isOtherUser = userId != "" && userId != Preferences.Get(UserKey, "");
        // The oldest entries go first: 30 stored and 5 new make 35, of which the first 3 are
        // dropped.
        IEnumerable<Notification> kept = (isOtherUser ? [] : LoadNotifications()).Concat(scheduled).TakeLast(MostKept);
        JsonArray list = [.. kept.Select(static entry => new JsonObject { ["secondsDelay"] = entry.SecondsDelay, ["messageId"] = entry.MessageId })];
        Preferences.Set(UserKey, userId);
        Preferences.Set(ListKey, list.ToJsonString());
        Preferences.Set(DateKey, UnixTimeStampUtil.ConvertToLongSeconds(Clock.LocalNow).ToString(CultureInfo.InvariantCulture));
    }

    public static TrackingData Load() => new(Preferences.Get(UserKey, ""), LoadNotifications(), LoadScheduleDate());

    /// <summary>
    /// The date stays, so a later Load gives no user and no notifications, but still the time of
    /// the last pass.
    /// </summary>
    public static void Clear()
    {
        Preferences.Delete(UserKey);
        Preferences.Delete(ListKey);
    }

    private static DateTime LoadScheduleDate() => DateTime.UnixEpoch.AddSeconds(
        long.TryParse(Preferences.Get(DateKey, ""), CultureInfo.InvariantCulture, out long seconds)
            ? seconds
            : UnixTimeStampUtil.ConvertToLongSeconds(Clock.LocalNow));

    /// <summary>Only the delays and message ids are kept. What makes no sense is passed over.</summary>
    private static List<Notification> LoadNotifications()
    {
        List<Notification> loaded = [];
        foreach (JsonNode entry in JsonText.Parse(Preferences.Get(ListKey, "")) as JsonArray ?? [])
        {
            // The delay must be a JSON number that fits an int: 60 is taken, while 12.5 or "60"
            // drops the entry.
            if (entry is JsonObject members && members["messageId"] is { } id
                && members["secondsDelay"] is JsonValue delay && delay.TryGetValue(out int seconds))
                loaded.Add(new() { SecondsDelay = seconds, MessageId = id.ToString() });
        }
        return loaded;
    }
}

internal static class JsonText
{
    /// <summary>Nothing for a text that is no JSON.</summary>
    public static JsonNode Parse(string text)
    {
        try
        {
            // A key never set reads as empty text, which JsonNode.Parse would reject with an
            // exception.
            return string.IsNullOrEmpty(text) ? null : JsonNode.Parse(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
