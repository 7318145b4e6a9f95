using System.Collections;
using Game.App;

namespace Game.Ads.Consent;

/// <summary>Holds up the start while a new player reads the privacy notice.</summary>
public sealed class PrivacyPolicyPopupOperation : LoadOperation
{
    protected override IEnumerator LoadInternalEnumerator() => GDPRService.Instance.TryToShowPrivacyPolicyPopupEnumerator();
}
