using System.Collections;
using Engine.Animation;
using Engine.Interface;
using Game.UI.Popups;

namespace Game.Ads;

/// <summary>Says that a film is about to begin.</summary>
public sealed class InterstitialADBreakPopup : Popup
{
    private const float DarkenSeconds = 0.2f;

    /// <summary>Covers the screen, and is unseen at first.</summary>
    [Field] private CanvasGroup fadeOutImage;

    public IEnumerator FadeInEnumerator()
    {
        fadeOutImage.FadeTo(1, DarkenSeconds);
        yield return new WaitSeconds(DarkenSeconds);
    }
}

/// <summary>Shows the hint that buying something ends the ad breaks, to those who have them.</summary>
public sealed class DisableADBreakByPayingGUI : Behaviour
{
    [Field] private SceneObject root;

    protected override void Initialize() => root.SetActive(AdsService.Instance.CanDisplayInterstitial());
}
