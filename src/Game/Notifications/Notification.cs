using System.Globalization;
using System.Text.Json;
using Game.Configuration.Tables;
using Game.Localization;

namespace Game.Notifications;

public enum NotificationPriorityAndroid { Min = -2, Low = -1, Default = 0, High = 1, Max = 2 }

/// <summary>A reminder for the device to show while the player is away. Its texts are in the player's language.</summary>
public sealed record Notification
{
    internal const string IdMember = "notificationId";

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

    public string IosCategory { get; init; }
    public uint IosRepeatInterval { get; init; }
    public string IosThreadIdentifier { get; init; }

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
}

public static class NotificationRows
{
    /// <summary>The row as a reminder in the language of the moment; nothing while its table cannot be read.</summary>
    public static Notification NotificationFromConfig(this NotificationsConfigEntityObserver observer) => observer.Entity is not { } row ? null : new()
    {
        NotificationId = row.NotificationId,
        MessageId = row.MessageId,
        SecondsDelay = row.SecondsDelay,
        ApplySafeTimespan = row.ApplySafeTimespan,
        Text = LocalizationService.GetLocalizedText(row.Text),
        SoundFileName = row.SoundFileName,
        AndroidTitle = LocalizationService.GetLocalizedText(row.AndroidTitle),
        AndroidSummaryText = LocalizationService.GetLocalizedText(row.AndroidSummary),
        AndroidGroupName = row.GroupName,
        AndroidChannelId = row.ChannelId,
        AndroidIsStackable = row.AndroidIsStackable,
        AndroidPriority = (NotificationPriorityAndroid)row.AndroidPriority,
        IosCategory = row.IOSCategory,
        IosRepeatInterval = (uint)Math.Max(0, row.IOSRepeatInterval),
        IosThreadIdentifier = row.IOSThreadIdentifier,
    };
}
