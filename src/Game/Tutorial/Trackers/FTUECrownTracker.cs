/*
 * Shows the crown tutorial on a waiting turn while crowns are enabled, and stops the reminder
 * banner's timer meanwhile. ShowFTUE starts a short delay, after which HoldBanner looks the banner
 * up by tag and keeps it in crownReminderNotification; OnStep closes it at step 1.
 */
using Engine.Animation;
using Game.Progression.Crowns;
using Game.UI.Marks;

namespace Game.Tutorial.Trackers;

/// <summary>Explains crowns, and keeps their banner in view meanwhile.</summary>
public sealed class FTUECrownTracker : FTUEPopupTracker
{
    private const float SecondsToBanner = 0.2f;

    private CrownReminderNotification crownReminderNotification;

    public override void OnStep(int stepNumber)
    {
        if (stepNumber == 1 && crownReminderNotification != null) crownReminderNotification.Close();
    }

    protected override bool ShouldShowFTUE() => CrownsService.Instance.IsEnabled && IsTurnWaiting;

    protected override void ShowFTUE()
    {
        base.ShowFTUE();
        // The countdown starts on this line; only its Kill waits for the showing to end, so a
        // tutorial closed within 0.2 seconds holds no banner.
        Showing.AtEnd(Tween.Call(SecondsToBanner, HoldBanner).Kill);
    }

    private void HoldBanner()
    {
        if (!UIMark.ContainsAny(UITag.CrownReminderNotification)) return; // the player has sent it away
        crownReminderNotification = UIMark.GetComponentInTag<CrownReminderNotification>(UITag.CrownReminderNotification);
        crownReminderNotification.StopDurationTimer();
    }
}
