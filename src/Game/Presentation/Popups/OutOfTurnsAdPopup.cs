using System.Collections;
using Engine.Animation;
using Engine.Interface;
using Game.Ads;
using Game.Localization;
using Game.Matches;
using Game.UI.Popups;

namespace Game.Presentation.Popups;

/// <summary>Offers one more shot for a film, for a few seconds. However else it ends, the usual offer follows.</summary>
public sealed class OutOfTurnsAdPopup : Popup
{
    [Field] private Label countdownText;
    [Field] private Slider timeBar;
    [Field] private Popup outOfTurnsPopup;
    [Field] private RewardVideoAdPlacement outOfTurnsAdPlacement;
    [Field] private ExtraShotsEventDelegate extraShotsEventDelegate;

    private Routine countdown;
    private bool rewardGiven;

    public override void ClosePopup()
    {
        StopRoutine(countdown);
        ClosePopup(() =>
        {
            if (!rewardGiven) Open(outOfTurnsPopup);
        });
    }

    public void OnWatchAdClicked()
    {
        DisablePopup();
        StopRoutine(countdown);
        CanvasGroup.FadeTo(0, FadeDuration).OnComplete(outOfTurnsAdPlacement.ShowAd);
    }

    protected override void Begin()
    {
        base.Begin();
        outOfTurnsAdPlacement.OnRewarded += OnRewarded;
        outOfTurnsAdPlacement.OnAdDismissed += ClosePopup;
        outOfTurnsAdPlacement.OnAdFailed += ClosePopup;
        Life.AtEnd(() =>
        {
            outOfTurnsAdPlacement.OnRewarded -= OnRewarded;
            outOfTurnsAdPlacement.OnAdDismissed -= ClosePopup;
            outOfTurnsAdPlacement.OnAdFailed -= ClosePopup;
        });
        countdown = StartRoutine(CountDown(outOfTurnsAdPlacement.Settings.OutOfTurnsTimeLimitSeconds));
    }

    private IEnumerator CountDown(int limit)
    {
        int shown = -1;
        for (float left = limit; left > 0; left -= Time.Delta)
        {
            int seconds = (int)MathF.Round(left);
            if (seconds != shown) countdownText.Text = LocalizationKeys.OUT_OF_TURNS_ADPOPUP_TIME_LEFT.FormatLocalized(shown = seconds);
            timeBar.Value = left / limit;
            yield return null;
        }
        timeBar.Value = 0;
        ClosePopup();
    }

    private void OnRewarded()
    {
        rewardGiven = true;
        MatchVariables.Instance.ExtraShots.Value++;
        extraShotsEventDelegate.ExtraShotsPurchasedOnOutOfTurns();
        ClosePopup();
    }
}
