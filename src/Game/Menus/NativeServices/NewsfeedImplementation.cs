namespace Game.Menus.NativeServices;

/// <summary>The services library's board of news. It is called on the main thread.</summary>
public interface NewsfeedImplementation
{
    int MessagesCount { get; }
    int UnreadMessagesCount { get; }
    int UnreadUrgentMessagesCount { get; }
    bool IsRunning { get; }
    /// <summary>Seconds that the game has to run before urgent news may interrupt it.</summary>
    int MinimumSessionDuration { get; set; }
    /// <summary>Seconds between two such interruptions.</summary>
    int UrgentMessagesDelay { get; set; }

    void SetCallbacks(NewsfeedCallbacks callbacks);
    void SetSandBox(bool isSandbox);
    void SetShowBadge(bool showBadge);
    void SetPayingUser(bool isPayingUser);
    void SetLogsEnabled(bool isEnabled);
    void Start(string applicationId);

    bool ShowBoard();
    bool CanShowUrgentBoard();
    bool ShowUrgentBoard();
    void DismissBoard();
    /// <summary>Forgets what the player has read.</summary>
    void Reset();
}

/// <summary>What the board tells, on any thread.</summary>
public sealed record NewsfeedCallbacks(
    Action BoardWillAppear, Action BoardDidAppear, Action BoardWillDisappear, Action BoardDidDisappear,
    Action<uint> AvailabilityChanged, Action<uint> UnreadMessagesCountChanged);
