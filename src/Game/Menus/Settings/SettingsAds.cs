using Engine.Interface;
using Game.Ads.Consent;

namespace Game.Menus.Settings;

/// <summary>Lets the player change the answer about adverts that fit, where that question is asked at all.</summary>
public sealed class SettingsAds : Behaviour
{
    [Field] private SceneObject adSettingsObject;
    [Field] private Toggle targetAdsAllowToggle, targetAdsDontAllowToggle;

    protected override void Begin()
    {
        GDPRService consent = GDPRService.Instance;
        (consent.GetTargetedAdsConsent() ? targetAdsAllowToggle : targetAdsDontAllowToggle).IsOn = true;
        targetAdsAllowToggle.ValueChanged += consent.SetTargetedAdsConsent; // of two in a group, it tells every change
        adSettingsObject.SetActive(consent.CanAnswerTargetedAdConsent);
    }
}
