/*
 * Plays the part of a news service with items from its own asset. Start reads the titles already
 * read on a worker, then makes the news available; ShowBoard lists it on a NewsSheet, and closing
 * that sheet marks the listed items read. The read array is swapped whole and never altered in
 * place, so the main thread and workers can share it without a lock.
 */
using Engine.Objects;
using Engine.Running;
using Game.Core;
using Game.Menus.NativeServices;
using Services.StandIns;

namespace Services.NativeLibrary;

/// <summary>A board of the news that its asset lists. It remembers which of them were read on this device.</summary>
public sealed class NewsStandIn : StandIn, NewsfeedImplementation
{
    [Field] private NewsItem[] news = [];

    private NewsfeedCallbacks callbacks;
    private NewsSheet board;
    private volatile string[] read = [];
    private volatile bool isRunning;
    /// <summary>
    /// Negative infinity lets the first urgent board through whatever the delay.
    /// </summary>
    private double urgentShownAt = double.NegativeInfinity;

    public bool IsRunning => isRunning;
    public int MessagesCount => News.Length;
    public int UnreadMessagesCount => News.Count(IsUnread);
    public int UnreadUrgentMessagesCount => News.Count(item => item.IsUrgent && IsUnread(item));
    public int MinimumSessionDuration { get; set; }
    public int UrgentMessagesDelay { get; set; }

    /// <summary>
    /// The pattern covers both conditions, so isRunning is needed for either. Otherwise the list is
    /// empty, and with it the counts are 0 and ShowBoard returns false.
    /// </summary>
    private NewsItem[] News => isRunning && Condition is Condition.Working or Condition.Slow ? news : [];
    private static string File => $"{DeviceInfo.UniqueId}.json";

    public void SetCallbacks(NewsfeedCallbacks callbacks) => this.callbacks = callbacks;

    // Everybody gets the same board.
    public void SetSandBox(bool isSandbox) { }
    public void SetShowBadge(bool showBadge) { }
    public void SetPayingUser(bool isPayingUser) { }
    public void SetLogsEnabled(bool isEnabled) { }

    public void Start(string applicationId) => Later(() =>
    {
        read = Recall<string[]>(File, []);
        // Set after read, so whoever sees it true also sees the recalled titles, and before the
        // callbacks, since News is empty until then.
        isRunning = true;
        callbacks.AvailabilityChanged(News.Length > 0 ? 1u : 0u);
        callbacks.UnreadMessagesCountChanged((uint)UnreadMessagesCount);
    });

    public bool ShowBoard()
    {
        if (board != null || News.Length == 0) return false;
        Later(callbacks.BoardWillAppear + callbacks.BoardDidAppear);
        board = StandInSheet.Open<NewsSheet>(nameof(NewsSheet));
        board.Show(news, IsUnread, whenClosed: () =>
        {
            Later(callbacks.BoardWillDisappear + callbacks.BoardDidDisappear);
            // Replaces the former titles instead of adding to them, so titles that the asset no
            // longer lists drop out.
            SetRead([.. news.Select(static item => item.Title)]);
        });
        return true;
    }

    /// <summary>
    /// With a delay of 60 and an urgent board shown at 100, the next can come from 160 on, if
    /// something urgent is unread.
    /// </summary>
    public bool CanShowUrgentBoard() =>
        UnreadUrgentMessagesCount > 0 && Time.RealNow >= MinimumSessionDuration && Time.RealNow >= urgentShownAt + UrgentMessagesDelay;

    public bool ShowUrgentBoard()
    {
        if (!CanShowUrgentBoard()) return false;
        urgentShownAt = Time.RealNow;
        return ShowBoard();
    }

    public void DismissBoard()
    {
        if (board != null) board.Cancel();
    }

    public void Reset() => SetRead([]);

    protected override void Connect() => ServicesLibrary.Newsfeed = this;

    /// <summary>
    /// The title key is an item's identity: items that share one are read together, and a changed
    /// key makes an item unread again.
    /// </summary>
    private bool IsUnread(NewsItem item) => !read.Contains(item.Title);

    private void SetRead(string[] titles)
    {
        // Changes at once, so counts are right straight away; the file and the callback follow on
        // a worker.
        read = titles;
        Later(() =>
        {
            Remember(File, titles);
            callbacks.UnreadMessagesCountChanged((uint)UnreadMessagesCount);
        });
    }
}

/// <summary>Its texts are keys.</summary>
[Fields]
public sealed class NewsItem
{
    [Field] private string title = "", text = "";
    [Field] private bool isUrgent;

    public string Title => title;
    public string Text => text;
    public bool IsUrgent => isUrgent;
}
