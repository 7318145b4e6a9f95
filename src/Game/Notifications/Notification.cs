using System.Globalization;
using System.Text.Json;

namespace Game.Notifications;

public enum NotificationPriorityAndroid { Min = -2, Low = -1, Default = 0, High = 1, Max = 2 }

/// <summary>A reminder for the device to show while the player is away. Its texts are in the player's language.</summary>
public sealed record Notification
{
    /// <summary>Seconds from now.</summary>
    public int SecondsDelay { get; init; }
    /// <summary>Whether it waits until the quiet hours are over.</summary>
    public bool ApplySafeTimespan { get; init; }
    public int NotificationId { get; init; }
    /// <summary>Its name in analytics.</summary>
    public string MessageId { get; init; }
    public string Text { get; init; }
    public string SoundFileName { get; init; }
    /// <summary>What the payload carries besides the id.</summary>
    public IReadOnlyDictionary<string, object> UserData { get; init; }

    public string AndroidTitle { get; init; }
    public string AndroidSummaryText { get; init; }
    public string AndroidGroupName { get; init; }
    public string AndroidChannelId { get; init; }
    public bool AndroidIsStackable { get; init; }
    public NotificationPriorityAndroid AndroidPriority { get; init; }

    /// <summary>The JSON text that comes back when the player opens it.</summary>
    public string Payload
    {
        get
        {
            Dictionary<string, object> data = UserData == null ? [] : new(UserData);
            data.TryAdd(IdMember, NotificationId.ToString(CultureInfo.InvariantCulture));
            return JsonSerializer.Serialize(data);
        }
    }

    internal const string IdMember = "notificationId";
}
