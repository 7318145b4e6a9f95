/*
 * Lists news items as rows on a sheet, each with a mark if it is unread, and shows how many are.
 * The opener calls Show once, and the action given there goes to Close on Cancel.
 */
using Engine.Interface;
using Engine.Objects;
using Game.Localization;
using Services.StandIns;

namespace Services.NativeLibrary;

public sealed class NewsSheet : StandInSheet
{
    [Field] private NewsRow rowTemplate;
    [Field] private UIRect rows;
    [Field] private Label unread;

    private Action whenClosed;

    public override void Cancel() => Close(whenClosed);

    internal void Show(NewsItem[] news, Func<NewsItem, bool> isUnread, Action whenClosed)
    {
        this.whenClosed = whenClosed;
        // Rows are added and none removed, so a second Show would repeat the list. The marks stay
        // as isUnread answered here.
        foreach (NewsItem item in news) Instantiate(rowTemplate, rows).Show(item, isUnread(item));
        unread.Text = new LocalizedKey("stand_in_news_unread").FormatLocalized(news.Count(isUnread));
    }
}

public sealed class NewsRow : Behaviour
{
    [Field] private Label title, text;
    [Field] private SceneObject unreadMark;

    internal void Show(NewsItem item, bool isUnread)
    {
        title.Text = LocalizationService.GetLocalizedText(item.Title);
        text.Text = LocalizationService.GetLocalizedText(item.Text);
        if (isUnread) title.Weight = 700;
        unreadMark.SetActive(isUnread);
    }
}
