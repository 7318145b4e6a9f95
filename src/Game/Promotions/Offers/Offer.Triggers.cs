using System.Runtime.Serialization;
using Game.Promotions.Triggers;

namespace Game.Promotions.Offers;

// An offer's triggers, any of which but the last may be missing, and what each does when it fires.
public sealed partial class Offer
{
    private const string DismissTriggerName = "DismissTrigger";

    /// <summary>
    /// After so many moments and firings it goes on from now, instead of making up for all that it missed. A change every hour for a
    /// year takes fewer.
    /// </summary>
    private const int MostMissed = 20_000;

    /// <summary>One that others set off even then is given up.</summary>
    private const int MostInAll = 5 * MostMissed;

    /// <summary>One that fires so often at a single moment would never end.</summary>
    private const int MostAtOnce = 500;

    private int missed, firings;

    [DataMember] public Trigger StartTrigger { get; private set; }
    [DataMember] public Trigger BadgeEndTrigger { get; private set; }
    [DataMember] public Trigger WakeUpTrigger { get; private set; }
    [DataMember] public Trigger InterruptTrigger { get; private set; }
    [DataMember] public Trigger ResumeTrigger { get; private set; }
    [DataMember] public Trigger PopupTrigger { get; private set; }
    [DataMember] public Trigger ResetTrigger { get; private set; }
    [DataMember] public Trigger KillTrigger { get; private set; }
    [DataMember] public TriggerOnEvent DismissTrigger { get; private set; }

    /// <summary>All but those that end the offer or let it begin again.</summary>
    private Trigger[] TriggersOfOneRound => [StartTrigger, WakeUpTrigger, ResumeTrigger, BadgeEndTrigger, InterruptTrigger, PopupTrigger, DismissTrigger];

    private Trigger[] AllTriggers => [.. TriggersOfOneRound, KillTrigger, ResetTrigger];

    private bool HasMissedTooMuch => missed > MostMissed;

    private string DismissEvent => $"DismissDisplays_{Config.OfferName}";

    /// <summary>A display has come on screen.</summary>
    public void EnableDismissTrigger() => DismissTrigger.EnableTrigger();

    /// <summary>A display has been closed.</summary>
    public void ActivatePopUpTriggerAndDeactivateDismissTrigger()
    {
        if (PopupTrigger is { ReachedMaxActivations: false }) PopupTrigger.Arm(CurrentTimestamp);
        Disarm(DismissTrigger);
    }

    internal void RetireTriggers()
    {
        foreach (Trigger trigger in AllTriggers) trigger?.Retire();
    }

    private static void Disarm(Trigger trigger)
    {
        trigger?.ResetTrigger();
        trigger?.DisableTrigger();
    }

    /// <summary>In the order in which they are armed, since those that wait for the same event hear it in the order in which they began to.</summary>
    /// <param name="bind">Gives the trigger for what was saved, its configuration and its handler.</param>
    private void BindTriggers(Func<Trigger, TriggerConfig, Action, Trigger> bind)
    {
        KillTrigger = Bind(KillTrigger, Config.KillTriggerConfig, OnKill);
        ResetTrigger = Bind(ResetTrigger, Config.ResetTriggerConfig, OnReset);
        InterruptTrigger = Bind(InterruptTrigger, Config.InterruptTriggerConfig, OnInterrupt);
        ResumeTrigger = Bind(ResumeTrigger, Config.ResumeTriggerConfig, OnResume);
        StartTrigger = Bind(StartTrigger, Config.StartTriggerConfig, OnStart);
        PopupTrigger = Bind(PopupTrigger, Config.PopupTriggerConfig, OnPopup);
        BadgeEndTrigger = Bind(BadgeEndTrigger, Config.BadgeEndTriggerConfig, OnBadgeEnd);
        WakeUpTrigger = Bind(WakeUpTrigger, Config.WakeUpTriggerConfig, OnWakeUp);
        DismissTrigger = TriggerOnEvent.Generate(DismissTriggerName, DismissEvent, OnDismiss, DismissTrigger);

        Trigger Bind(Trigger saved, TriggerConfig config, Action onFired) => bind(saved, config, () => Handle(onFired));
    }

    /// <summary>Of those to which <see cref="PassTimeToTriggers"/> leads.</summary>
    private long FindNextMomentOfTriggers()
    {
        long next = Of(KillTrigger);
        if (!IsEnabled) return next;
        next = Math.Min(Math.Min(next, Of(ResetTrigger)), Math.Min(Of(InterruptTrigger), Of(ResumeTrigger)));
        return OfferState switch
        {
            OfferState.WaitStartTrigger => Math.Min(next, Of(StartTrigger)),
            OfferState.Active => Math.Min(next, Math.Min(Of(PopupTrigger), Of(BadgeEndTrigger))),
            _ => Math.Min(next, Of(WakeUpTrigger)),
        };

        static long Of(Trigger trigger) => trigger?.NextMoment ?? PromoClock.Never;
    }

    private void Handle(Action onFired)
    {
        try
        {
            if (++firings > MostAtOnce || ++missed > MostInAll) throw new InvalidOperationException("Its triggers set each other off without an end.");
            onFired();
        }
        catch (Exception fault)
        {
            GiveUp(fault);
        }
    }

    /// <summary>Puts a trigger that has fired aside until the next round, and tells when it was due.</summary>
    private long Spend(Trigger trigger)
    {
        long time = HasMissedTooMuch ? CurrentTimestamp : trigger.TimeOfFiring(CurrentTimestamp);
        trigger.SoftResetTrigger();
        trigger.DisableTrigger();
        return time;
    }

    private void OnStart()
    {
        if (!IsEnabled || OfferState != OfferState.WaitStartTrigger) return;
        if (IsTooLateToActivate(CurrentTimestamp)) SetOfferState(OfferState.Killed, CurrentTimestamp);
        else SetOfferState(OfferState.Active, Spend(StartTrigger));
    }

    private void OnWakeUp()
    {
        if (!IsEnabled) return;
        if (OfferState == OfferState.WaitWakeUpTrigger) SetOfferState(OfferState.WaitStartTrigger, Spend(WakeUpTrigger));
        else Log.Info($"PromotionOffer {Config.OfferName} WakeUpTriggerActivated: Not waiting for wake up trigger, skipping...");
    }

    private void OnBadgeEnd()
    {
        if (!IsRunning) return;
        long time = Spend(BadgeEndTrigger);
        Disarm(PopupTrigger);
        if (InterruptTrigger != null && InterruptPromotion)
        {
            InterruptPromotion = false;
            InterruptTrigger.EnableTrigger();
            InterruptTrigger.SoftResetTrigger();
        }
        if (ResumeTrigger is { Enabled: true }) Spend(ResumeTrigger);
        SetOfferState(OfferState.WaitWakeUpTrigger, time);
    }

    private void OnPopup()
    {
        PopupTrigger.SoftResetTrigger();
        if (!IsEnabled) return;
        ResetPromotionDisplays();
        PopupTrigger.DisableTrigger();
        PromoSystem.Instance.ShowOfferDisplay(this);
    }

    private void OnDismiss()
    {
        PromoSystem.Instance.HideOfferDisplay(this);
        ActivatePopUpTriggerAndDeactivateDismissTrigger();
    }

    private void OnKill()
    {
        if (IsUnderWay) SetOfferState(OfferState.Killed, KillTrigger.TimeOfFiring(CurrentTimestamp));
    }

    private void OnReset()
    {
        if (!IsUnderWay) return;
        SetOfferState(OfferState.NotStarted, PromoClock.None);
        CurrentTimestamp = PromoSystem.Instance.CurrentTimestamp; // it begins again from here, though the clock may have been put back
    }

    private void OnInterrupt()
    {
        InterruptPromotion = true;
        PromoSystem.Instance.OfferDeactivated(this);
        if (ResumeTrigger == null) return;
        ResumeTrigger.Arm(InterruptTrigger.LastActivationTimestamp);
        InterruptTrigger.DisableTrigger();
    }

    private void OnResume()
    {
        InterruptPromotion = false;
        if (IsRunning)
        {
            PromoSystem.Instance.OfferActivated(this);
            PromoSystem.Instance.ShowOfferDisplay(this);
        }
        InterruptTrigger?.EnableTrigger();
        ResumeTrigger.DisableTrigger();
    }
}
