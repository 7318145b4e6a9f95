using Engine.Interface;

namespace Game.Menus.NativeServices;

/// <summary>A developer's buttons for those parts of the services library that no screen of the game opens.</summary>
public sealed class TestVuRozivodu : Behaviour
{
    [Field] private Label counts;

    private (int Unread, int Total) shown = (-1, -1);

    public void OnCompanyInfo() => CompanyInfoManager.Instance.DisplayCorporateInfo();
    public void OnMoreGames() => CompanyInfoManager.Instance.DisplayMoreGamesPage();
    public void OnNewsfeed() => GameNewsfeed.Instance.ShowBoard();
    public void OnRateIt() => GameRate.Instance.ShowPopupOnConditions();

    protected override void Update()
    {
        (int Unread, int Total) now = (GameNewsfeed.Instance.UnreadNews, GameNewsfeed.Instance.TotalNews);
        if (now == shown) return;
        shown = now;
        counts.Text = $"{now.Unread} unread / {now.Total} total";
    }
}
