using Game.UI.Buttons;
using Game.UI.Popups;
using Game.Variables.Commands;

namespace Game.Ads.Consent;

/// <summary>Says what the game keeps about the player, and leads to the whole policy.</summary>
public sealed class PrivacyPolicyPopup : Popup
{
    private const float SecondsForPageToOpen = 1.5f;

    [Field] private NonDrawingButton link;
    [Field] private Command openPolicy;

    protected override void Initialize()
    {
        base.Initialize();
        link.OnClicked += _ => OpenPolicy();
    }

    private void OpenPolicy()
    {
        if (!CanvasGroup.Interactable) return;
        DisableInputForSeconds(SecondsForPageToOpen);
        openPolicy.Execute();
    }
}

/// <summary>Asks whether films may be chosen by what is known of the device.</summary>
public sealed class TargetedAdsConsentPopup : Popup
{
    public void OnClickAccept() => Answer(true);
    public void OnClickDecline() => Answer(false);

    private void Answer(bool consents)
    {
        GDPRService.Instance.SetTargetedAdsConsent(consents);
        ClosePopup();
    }
}
