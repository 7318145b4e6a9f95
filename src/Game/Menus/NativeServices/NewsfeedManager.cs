namespace Game.Menus.NativeServices;

public sealed record NewsfeedSettings(string ApplicationId, bool IsSandbox, bool HasToShowBadge, int MinimumSessionDuration);

/// <summary>Starts the board of news, and tells on the main thread what happens to it.</summary>
public abstract class NewsfeedManager : Behaviour
{
    private static readonly PerRun<NewsfeedManager> instance = new();

    public static NewsfeedManager Instance => instance.Value;

    /// <summary>The board itself, for all that is not asked here; nothing on a device without the library.</summary>
    public NewsfeedImplementation Implementation { get; private set; }
    public bool IsShowingNewsfeed { get; private set; }
    public int TotalNews => Implementation?.MessagesCount ?? 0;
    public int UnreadNews => Implementation?.UnreadMessagesCount ?? 0;
    public int UnreadUrgents => Implementation?.UnreadUrgentMessagesCount ?? 0;

    public bool ShowBoard() => Implementation?.ShowBoard() ?? false;

    protected abstract NewsfeedSettings GetSettings();
    protected virtual void OnBoardWillAppear() { }
    protected virtual void OnBoardDidAppear() => IsShowingNewsfeed = true;
    protected virtual void OnBoardWillDisappear() { }
    protected virtual void OnBoardDidDisappear() => IsShowingNewsfeed = false;
    protected virtual void OnAvailabilityChanged(uint availability) { }
    protected virtual void OnUnreadMessagesCountChanged(uint currentUnreadMessagesCount) { }

    protected override void Initialize()
    {
        instance.Value = this;
        Implementation = ServicesLibrary.Newsfeed;
        if (Implementation == null) return;
        NewsfeedSettings settings = GetSettings();
        Implementation.SetCallbacks(new(
            () => this.Queue(OnBoardWillAppear), () => this.Queue(OnBoardDidAppear),
            () => this.Queue(OnBoardWillDisappear), () => this.Queue(OnBoardDidDisappear),
            availability => this.Queue(() => OnAvailabilityChanged(availability)), count => this.Queue(() => OnUnreadMessagesCountChanged(count))));
        Implementation.SetSandBox(settings.IsSandbox);
        Implementation.SetShowBadge(settings.HasToShowBadge);
        Implementation.MinimumSessionDuration = settings.MinimumSessionDuration;
        Implementation.Start(settings.ApplicationId);
    }

    protected override void Teardown() => instance.Value = null;
}

public sealed class GameNewsfeed : NewsfeedManager
{
    public static new GameNewsfeed Instance => (GameNewsfeed)NewsfeedManager.Instance;

    public bool AreThereShowableUrgents() => UnreadUrgents > 0 && Implementation.CanShowUrgentBoard();

    protected override NewsfeedSettings GetSettings() => new("com.corvane.testgame", IsSandbox: false, HasToShowBadge: false, MinimumSessionDuration: 300);
}
