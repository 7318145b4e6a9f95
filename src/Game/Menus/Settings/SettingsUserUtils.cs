using Engine.Interface;
using Game.Configuration.Tables;
using Game.Menus.NativeServices;
using Game.UI.Popups;

namespace Game.Menus.Settings;

/// <summary>The links at the foot of the settings: help, terms, privacy and credits.</summary>
public sealed class SettingsUserUtils : Behaviour
{
    /// <summary>Seconds that a page may need to come up, in which a second press must not ask for it again.</summary>
    private const float PageDelay = 1.5f;

    [Field] private Button customerSupportButton, termsAndConditionsButton, privacyPolicyButton, creditsButton;
    [Field] private ConfigurableSettingsEntityObserver settingsConfig;
    [Field] private Popup creditsPopup;

    private static CompanyInfoManager Pages => CompanyInfoManager.Instance;

    protected override void Initialize()
    {
        Link(customerSupportButton,
            static () => Pages.DisplayCustomerSupportPage(), () => Pages.DisplayQuillonCustomerSupportPage(settingsConfig.Entity?.CustomerSupportGameId));
        Link(termsAndConditionsButton, static () => Pages.DisplayTermsAndConditions(), static () => Pages.DisplayQuillonTermsAndConditions());
        Link(privacyPolicyButton, static () => Pages.DisplayPrivacyPolicy(), static () => Pages.DisplayQuillonPrivacyPolicy());
        creditsButton.OnClick.Add(creditsPopup.Open);
    }

    private void Link(Button button, Action makersPage, Action studiosPage) => button.OnClick.Add(() =>
    {
        GetComponent<SettingsPopup>().DisableInputForSeconds(PageDelay);
        if (!CompanyInfoManager.IsThere()) return;
        if (settingsConfig.Entity is { UseCorvaneDisplayInfo: true }) makersPage();
        else studiosPage();
    });
}
