namespace Game.Promotions.Offers;

public enum NotificationType { BeforeBegin, AfterBegin, BeforeEnd, AfterStartDate, BeforeEndDate }

/// <summary>A reminder that an offer carries along. The game sends none for offers.</summary>
[Fields]
public sealed record NotificationConfig
{
    [Field] public string Identifier { get; init; } = "";
    [Field] public string Message { get; init; } = "";
    [Field] public NotificationType NotificationType { get; init; }
    [Field] public int DeltaTime { get; init; }
}
