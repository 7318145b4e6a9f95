namespace Game.Menus.NativeServices;

/// <summary>The services library's pages about the maker and the studio. It shows them itself and tells nothing back.</summary>
public interface CompanyInfoImplementation
{
    void DisplayCustomerSupportPage();
    void DisplayMoreGamesPage();
    void DisplayCorporateInfo();
    void DisplayPrivacyPolicy();
    void DisplayTermsAndConditions();
    void DisplayQuillonCustomerSupportPage(string gameID);
    void DisplayQuillonPrivacyPolicy();
    void DisplayQuillonTermsAndConditions();
}

/// <summary>Opens help, terms, the privacy policy and the maker's other pages.</summary>
public sealed class CompanyInfoManager : Behaviour, CompanyInfoImplementation
{
    private static readonly PerRun<CompanyInfoManager> instance = new();

    public static CompanyInfoManager Instance => instance.Value;

    private static CompanyInfoImplementation Library => ServicesLibrary.CompanyInfo;

    /// <summary>Whether a page can be asked for. If not, the log says so.</summary>
    public static bool IsThere()
    {
        if (Instance == null) Log.Warning("The page cannot be shown: there is no CompanyInfoManager.");
        return Instance != null;
    }

    public void DisplayCustomerSupportPage() => Library?.DisplayCustomerSupportPage();
    public void DisplayMoreGamesPage() => Library?.DisplayMoreGamesPage();
    public void DisplayCorporateInfo() => Library?.DisplayCorporateInfo();
    public void DisplayPrivacyPolicy() => Library?.DisplayPrivacyPolicy();
    public void DisplayTermsAndConditions() => Library?.DisplayTermsAndConditions();
    public void DisplayQuillonCustomerSupportPage(string gameID) => Library?.DisplayQuillonCustomerSupportPage(gameID);
    public void DisplayQuillonPrivacyPolicy() => Library?.DisplayQuillonPrivacyPolicy();
    public void DisplayQuillonTermsAndConditions() => Library?.DisplayQuillonTermsAndConditions();

    protected override void Initialize() => instance.Value = this;
    protected override void Teardown() => instance.Value = null;
}
