namespace Game.Promotions.Delegates;

/// <summary>The place of whoever would send the reminders that offers carry. Nothing is asked of it.</summary>
public interface INotificationDelegate;

public sealed class DefaultNotificationDelegate : INotificationDelegate;
