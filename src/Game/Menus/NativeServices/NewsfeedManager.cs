/*
 * Wraps the services library's news board for the rest of the game. On Initialize the manager
 * publishes itself as Instance, fetches the library's board, hands it callbacks and settings, and
 * starts it. Calls from the game go straight to the board, while its callbacks come back through a
 * queue to the virtual methods, which a subclass may override. GameNewsfeed supplies the settings
 * and the typed Instance.
 */
namespace Game.Menus.NativeServices;

public sealed record NewsfeedSettings(string ApplicationId, bool IsSandbox, bool HasToShowBadge, int MinimumSessionDuration);

/// <summary>Starts the board of news, and tells on the main thread what happens to it.</summary>
public abstract class NewsfeedManager : Behaviour
{
    private static readonly PerRun<NewsfeedManager> instance = new();

    /// <summary>Nothing on a device without the library.</summary>
    private NewsfeedImplementation implementation;

    public static NewsfeedManager Instance => instance.Value;

    public bool IsShowingNewsfeed { get; private set; }
    /// <summary>
    /// Without the library, counts read as 0 and questions as false, so callers need no check of
    /// their own.
    /// </summary>
    public int TotalNews => implementation?.MessagesCount ?? 0;
    public int UnreadNews => implementation?.UnreadMessagesCount ?? 0;
    public int UnreadUrgents => implementation?.UnreadUrgentMessagesCount ?? 0;

    public bool IsRunning() => implementation?.IsRunning ?? false;
    public bool ShowBoard() => implementation?.ShowBoard() ?? false;
    public bool CanShowUrgentBoard() => implementation?.CanShowUrgentBoard() ?? false;
    public bool ShowUrgentBoard() => implementation?.ShowUrgentBoard() ?? false;
    public void DismissBoard() => implementation?.DismissBoard();
    public void Reset() => implementation?.Reset();

    public int GetMinimumSessionDuration() => implementation?.MinimumSessionDuration ?? 0;
    /// <summary>
    /// Does nothing when there is no library; the value is not kept for later.
    /// </summary>
    public void SetMinimumSessionDuration(int duration) => implementation?.MinimumSessionDuration = duration;
    public int GetUrgentMessagesDelay() => implementation?.UrgentMessagesDelay ?? 0;
    public void SetUrgentMessagesDelay(int duration) => implementation?.UrgentMessagesDelay = duration;
    public void SetPayingUser(bool isPayingUser) => implementation?.SetPayingUser(isPayingUser);
    public void SetSandBox(bool isSandbox) => implementation?.SetSandBox(isSandbox);
    public void SetShowBadge(bool showBadge) => implementation?.SetShowBadge(showBadge);
    public void SetNativeLogsEnabled(bool isEnabled) => implementation?.SetLogsEnabled(isEnabled);

    protected abstract NewsfeedSettings GetSettings();
    protected virtual void OnBoardWillAppear() { }
    /// <summary>
    /// IsShowingNewsfeed is set only here and in OnBoardDidDisappear, so an override of either has
    /// to call the base.
    /// </summary>
    protected virtual void OnBoardDidAppear() => IsShowingNewsfeed = true;
    protected virtual void OnBoardWillDisappear() { }
    protected virtual void OnBoardDidDisappear() => IsShowingNewsfeed = false;
    protected virtual void OnAvailabilityChanged(uint availability) { }
    protected virtual void OnUnreadMessagesCountChanged(uint currentUnreadMessagesCount) { }

    protected override void Initialize()
    {
        instance.Value = this;
        implementation = ServicesLibrary.Newsfeed;
        // Instance stays set even so, and GetSettings is not asked.
        if (implementation == null) return;
        NewsfeedSettings settings = GetSettings();
        // The board may call on any thread, so each callback only queues its work. Callbacks and
        // settings are in place before Start, so the board does not begin without them.
        implementation.SetCallbacks(new(
            () => this.Queue(OnBoardWillAppear), () => this.Queue(OnBoardDidAppear),
            () => this.Queue(OnBoardWillDisappear), () => this.Queue(OnBoardDidDisappear),
            availability => this.Queue(() => OnAvailabilityChanged(availability)), count => this.Queue(() => OnUnreadMessagesCountChanged(count))));
        SetSandBox(settings.IsSandbox);
        SetShowBadge(settings.HasToShowBadge);
        SetMinimumSessionDuration(settings.MinimumSessionDuration);
        implementation.Start(settings.ApplicationId);
    }

    protected override void Teardown() => instance.Value = null;
}

public sealed class GameNewsfeed : NewsfeedManager
{
    /// <summary>
    /// The cast lets null through but throws if a different NewsfeedManager has registered itself.
    /// </summary>
    public static new GameNewsfeed Instance => (GameNewsfeed)NewsfeedManager.Instance;

    /// <summary>
    /// Unread urgent news is not enough: the board must also allow the interruption.
    /// </summary>
    public bool AreThereShowableUrgents() => UnreadUrgents > 0 && CanShowUrgentBoard();

    /// <summary>
    /// 300 seconds means five minutes of play before urgent news may interrupt.
    /// </summary>
    protected override NewsfeedSettings GetSettings() => new("com.corvane.testgame", IsSandbox: false, HasToShowBadge: false, MinimumSessionDuration: 300);
}
