/*
 * Runs a timed offer of one extra shot for a rewarded ad. Begin hooks up the ad's events and the
 * match state and starts the countdown; running out, a dismissed or failed ad and a state with
 * turns left all end in ClosePopup. That one stops the countdown, takes back the highlight and, if
 * the match is still out of turns, shows outOfTurnsPopup. A reward only adds the shot and raises
 * its event.
 */
using System.Collections;
using Engine.Animation;
using Engine.Input;
using Engine.Interface;
using Game.Ads;
using Game.Localization;
using Game.Matches;
using Game.UI.Motion;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Presentation.Popups;

/// <summary>Offers one more shot for a film, for a few seconds. However else it ends, the usual offer follows.</summary>
public sealed class OutOfTurnsAdPopup : Popup
{
    /// <summary>The usual offer's price stands where the free button was: a press that comes just too late must not pay it.</summary>
    private const float SecondsForLatePress = 1;

    [Field] private Label countdownText;
    [Field] private Slider timeBar;
    [Field] private Popup outOfTurnsPopup;
    [Field] private RewardVideoAdPlacement outOfTurnsAdPlacement;
    [Field] private ExtraShotsEventDelegate extraShotsEventDelegate;
    [Field] private TransformVariable gameStats;
    /// <summary>Takes the part of the match's screen that stays bright.</summary>
    [Field] private Transform safeArea;

    private Routine countdown;
    private HighlightableObject stats;
    private bool hasRunOut;

    private static MatchVariables Shared => MatchVariables.Instance;

    public override void ShowPopup() => ShowPopup(onShown: LiftStats);

    public override void ClosePopup()
    {
        EndOffer();
        ClosePopup(() =>
        {
            // Asked in the callback, so a shot rewarded before the popup closed keeps the usual
            // offer away.
            if (!Shared.IsOutOfTurns) return;
            GameplayService.Instance.CurrentMatch.Show(outOfTurnsPopup, hasRunOut ? static usual => usual.DisableInputForSeconds(SecondsForLatePress) : null);
        });
    }

    public void OnWatchAdClicked()
    {
        DisablePopup();
        Input.WithholdBackKey(this); // the film comes in any case now, and its reward needs this popup
        // Stops the countdown, which would otherwise run out during the film and close the popup.
        EndOffer();
        CanvasGroup.FadeTo(0, FadeDuration).OnComplete(outOfTurnsAdPlacement.ShowAd);
    }

    protected override void Begin()
    {
        base.Begin();
        outOfTurnsAdPlacement.OnRewarded += OnRewarded;
        outOfTurnsAdPlacement.OnAdDismissed += ClosePopup;
        outOfTurnsAdPlacement.OnAdFailed += ClosePopup;
        // The placement's events are taken back with this popup's life, so that a later ad does
        // not call into a popup that is gone.
        Life.AtEnd(() =>
        {
            outOfTurnsAdPlacement.OnRewarded -= OnRewarded;
            outOfTurnsAdPlacement.OnAdDismissed -= ClosePopup;
            outOfTurnsAdPlacement.OnAdFailed -= ClosePopup;
        });
        Shared.CurrentMatchState.Subscribe(this, _ =>
        {
            if (!Shared.IsOutOfTurns) ClosePopup();
        });
        countdown = StartRoutine(CountDown(outOfTurnsAdPlacement.Settings.OutOfTurnsTimeLimitSeconds));
    }

    private void LiftStats()
    {
        stats = gameStats.Value.GetComponent<HighlightableObject>();
        stats.ShowHighlight(safeArea);
    }

    private void EndOffer()
    {
        StopRoutine(countdown);
        // The highlight is null until the popup has been shown, and the offer can end before that.
        if (stats != null) stats.HideHighlight();
    }

    private IEnumerator CountDown(int limit)
    {
        // No rounded time is -1, so the first pass always writes the text; after that it changes
        // only with the second.
        int shown = -1;
        for (float left = limit; left > 0; left -= Time.Delta)
        {
            // With 4.6 seconds left this gives 5, with 4.4 it gives 4, while the bar moves on
            // every frame.
            int seconds = (int)MathF.Round(left);
            if (seconds != shown) countdownText.Text = LocalizationKeys.OUT_OF_TURNS_ADPOPUP_TIME_LEFT.FormatLocalized(shown = seconds);
            timeBar.Value = left / limit;
            yield return null;
        }
        timeBar.Value = 0;
        // Set before closing, because ClosePopup reads it to decide whether the next popup ignores
        // input at first.
        hasRunOut = true;
        ClosePopup();
    }

    private void OnRewarded()
    {
        Shared.ExtraShots.Value++;
        extraShotsEventDelegate.ExtraShotsPurchasedOnOutOfTurns();
    }
}
