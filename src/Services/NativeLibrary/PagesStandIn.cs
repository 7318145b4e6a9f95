/*
 * Opens information pages for the game. Each public method names a page, and Show picks the way: a
 * warning while failing or offline, the browser if the website has a real address, else a
 * PageSheet with localized texts from the pages dictionary.
 */
using Engine.Interface;
using Engine.Objects;
using Engine.Running;
using Game.Localization;
using Game.Menus.NativeServices;
using Services.StandIns;

namespace Services.NativeLibrary;

/// <summary>Shows help, terms and the other pages: from the website if there is one, else from the game's own texts.</summary>
public sealed class PagesStandIn : StandIn, CompanyInfoImplementation
{
    /// <summary>For each page the keys of its title and its paragraphs.</summary>
    [Field] private Dictionary<string, string[]> pages = [];

    /// <summary>
    /// A device without network therefore does not turn the condition to Offline; the texts in the
    /// game can still be shown.
    /// </summary>
    protected override bool NeedsNetwork => false;

    public void DisplayCustomerSupportPage() => Show("support");
    public void DisplayMoreGamesPage() => Show("more-games");
    public void DisplayCorporateInfo() => Show("about");
    public void DisplayPrivacyPolicy() => Show("privacy");
    public void DisplayTermsAndConditions() => Show("terms");
    /// <summary>
    /// A null id becomes an empty one. Escaping keeps the id a single value: "a&amp;b" is sent as
    /// "?game=a%26b".
    /// </summary>
    public void DisplayQuillonCustomerSupportPage(string gameID) => Show("support", $"?game={Uri.EscapeDataString(gameID ?? "")}");
    public void DisplayQuillonPrivacyPolicy() => Show("privacy");
    public void DisplayQuillonTermsAndConditions() => Show("terms");

    protected override void Connect() => ServicesLibrary.CompanyInfo = this;

    /// <summary>
    /// The query matters to the website alone. Without one, the page must be a key of pages, or the
    /// lookup throws.
    /// </summary>
    private void Show(string page, string query = "")
    {
        if (Condition is Condition.Failing or Condition.Offline) Log.Warning($"The page \"{page}\" cannot be shown.");
        else if (WebsiteStandIn.HasRealAddress) Application.OpenAddress(WebsiteStandIn.Placeholder + page + query);
        else StandInSheet.Open<PageSheet>(nameof(PageSheet)).Show([.. pages[page].Select(LocalizationService.GetLocalizedText)]);
    }
}

public sealed class PageSheet : StandInSheet
{
    [Field] private Label title, text;

    public override void Cancel() => Close(static () => { });

    /// <summary>
    /// Needs at least the title. "Help", "A", "B" gives the title "Help" and a text of "A" and "B"
    /// with a blank line between; a lone title leaves the text empty.
    /// </summary>
    internal void Show(string[] texts) => (title.Text, text.Text) = (texts[0], string.Join("\n\n", texts[1..]));
}
