using System.Runtime.Serialization;
using Game.Promotions.Triggers;

namespace Game.Promotions.Offers;

public enum OfferState { NotStarted, WaitStartTrigger, Active, WaitWakeUpTrigger, Killed }

/// <summary>
/// An offer on its way through its states, moved by the clock, its triggers and its actions. A change of state arms triggers, which may
/// fire at once and change it again within the same call.
/// </summary>
[DataContract]
public sealed partial class Offer
{
    /// <summary>No journey takes a wall clock back further.</summary>
    private const long LongestWayBack = 26 * 3600;

    /// <summary>How often its state has changed in this run.</summary>
    private int changes;

    internal Offer(OfferConfig config)
    {
        Config = config;
        (StartTimestamp, EndOfActivationTimestamp, EndTimestamp) = (config.StartDate, config.EndOfActivationDate, config.EndDate);
        (isAuto, isVisible, IsEnabled, OfferPriority) = (config.IsAuto, config.IsVisible, config.IsEnabled, config.OfferPriority);
        BindTriggers(static (_, trigger, onFired) => trigger?.InstantiateTrigger(onFired));
    }

    public OfferConfig Config { get; private set; }

    [DataMember] public OfferState OfferState { get; private set; }
    [DataMember] public bool IsEnabled { get; private set; }

    /// <summary>Whether the interrupt trigger holds it back. Its state goes on meanwhile.</summary>
    [DataMember] public bool InterruptPromotion { get; private set; }

    // The dates of its configuration as they were when it was made.
    [DataMember] public long StartTimestamp { get; private set; }
    [DataMember] public long EndOfActivationTimestamp { get; private set; }
    [DataMember] public long EndTimestamp { get; private set; }

    [DataMember] public long LastActivationTimestamp { get; private set; } = PromoClock.None;

    /// <summary>Its own clock, which does not follow the player's backwards, unless that was wrong before.</summary>
    [DataMember] public long CurrentTimestamp { get; private set; } = PromoClock.None;

    /// <summary>Whether it was left out in this run because it cannot go on.</summary>
    internal bool IsGivenUp { get; private set; }

    /// <summary>The next time at which the clock changes something for it.</summary>
    internal long NextMoment
    {
        get
        {
            if (IsOfferKilled() || HasMissedTooMuch) return PromoClock.Never;
            long next = OfferState == OfferState.NotStarted ? StartTimestamp : FindNextMomentOfTriggers();
            if (EndTimestamp >= 0) next = Math.Min(next, EndTimestamp);
            if (EndOfActivationTimestamp > 0 && OfferState != OfferState.Active) next = Math.Min(next, EndOfActivationTimestamp);
            return Math.Max(next, CurrentTimestamp);
        }
    }

    internal bool IsRunning => IsEnabled && OfferState == OfferState.Active;

    private bool IsUnderWay => OfferState is not (OfferState.NotStarted or OfferState.Killed);

    public bool IsOfferKilled() => OfferState == OfferState.Killed;

    /// <summary>Lets an offer that is under way begin again, with no action counted.</summary>
    public void Reset()
    {
        if (!IsEnabled || !IsUnderWay) return;
        isAuto = Config.IsAuto;
        actionInfos.Clear();
        SetOfferState(OfferState.NotStarted, PromoClock.None);
    }

    internal void SetConfigAfterLoad(OfferConfig config)
    {
        Config = config;
        if (StartTimestamp > PromoClock.End) StartTimestamp = config.StartDate;
        if (EndOfActivationTimestamp > PromoClock.End) EndOfActivationTimestamp = config.EndOfActivationDate;
        if (EndTimestamp > PromoClock.End) EndTimestamp = config.EndDate;
        actionInfos ??= [];
        BindTriggers(Trigger.Restore);
    }

    /// <summary>Ends it for this run only: what is saved of it stays, so that a better version of its campaign can go on from there.</summary>
    internal void GiveUp(Exception fault)
    {
        if (IsGivenUp) return;
        IsGivenUp = true;
        Log.Error($"The offer {Config.OfferName} is left out. {fault}");
        Guard.Call(() => Stop(OfferState.Killed));
        RetireTriggers();
    }

    /// <summary>Comes before the moments since its last time. An offer that is new has missed nothing, unless it should have started before.</summary>
    internal void BeginCatchingUp(long now)
    {
        missed = 0;
        if (OfferState != OfferState.NotStarted || CurrentTimestamp != PromoClock.None) return;
        CurrentTimestamp = StartTimestamp >= 0 ? Math.Min(StartTimestamp, now) : now;
    }

    /// <summary>Goes on from now if a wrong clock has sent it ahead.</summary>
    internal void GoBackTo(long now)
    {
        if (IsOfferKilled() || CurrentTimestamp - now <= LongestWayBack) return;
        CurrentTimestamp = now;
        foreach (Trigger trigger in AllTriggers) trigger?.WaitFrom(now);
    }

    internal void SetCurrentTimestamp(long time)
    {
        if (IsOfferKilled()) return;
        if (time < CurrentTimestamp)
        {
            UpdateIsEnabled(CurrentTimestamp); // which is no question of time
            return;
        }
        if (time >= NextMoment) missed++;
        if (time > CurrentTimestamp) firings = 0;
        CurrentTimestamp = time;
        if (EndTimestamp >= 0 && time >= EndTimestamp || OfferState != OfferState.Active && IsTooLateToActivate(time))
        {
            CurrentTimestamp = EndTimestamp;
            SetOfferState(OfferState.Killed, time);
            return;
        }
        UpdateIsEnabled(time);
        ProcessTime(time);
    }

    private bool IsTooLateToActivate(long time) => EndOfActivationTimestamp > 0 && time >= EndOfActivationTimestamp;

    private void UpdateIsEnabled(long time)
    {
        Config.ProcessDataAccess(nameof(OfferConfig.IsEnabled));
        if (IsEnabled == Config.IsEnabled) return;
        IsEnabled = Config.IsEnabled;
        if (IsEnabled)
        {
            SetOfferState(OfferState, time, enterAgain: true);
            return;
        }
        foreach (Trigger trigger in TriggersOfOneRound) trigger?.DisableTrigger();
        PromoSystem.Instance.OfferDeactivated(this);
    }

    private void ProcessTime(long time)
    {
        if (!IsEnabled && OfferState != OfferState.NotStarted)
        {
            KillTrigger?.SetCurrentTimestamp(time);
            return;
        }

        int before;
        do
        {
            before = changes;
            if (IsUnderWay) PassTimeToTriggers(time);
            else if (OfferState == OfferState.NotStarted && time >= StartTimestamp)
            {
                SetOfferState(OfferState.WaitStartTrigger, StartTimestamp >= 0 ? StartTimestamp : time);
            }
        }
        while (changes != before);
    }

    private void PassTimeToTriggers(long time)
    {
        KillTrigger?.SetCurrentTimestamp(time);
        ResetTrigger?.SetCurrentTimestamp(time);
        InterruptTrigger?.SetCurrentTimestamp(time);
        ResumeTrigger?.SetCurrentTimestamp(time);
        switch (OfferState)
        {
            case OfferState.WaitStartTrigger:
                StartTrigger?.SetCurrentTimestamp(time);
                break;
            case OfferState.Active:
                PopupTrigger?.SetCurrentTimestamp(time);
                BadgeEndTrigger?.SetCurrentTimestamp(time);
                break;
            case OfferState.WaitWakeUpTrigger:
                WakeUpTrigger?.SetCurrentTimestamp(time);
                break;
        }
    }

    /// <param name="time">When the change was due, which may be long ago.</param>
    private void SetOfferState(OfferState state, long time, bool enterAgain = false)
    {
        if (IsGivenUp || !IsEnabled && OfferState != OfferState.NotStarted && state is not (OfferState.NotStarted or OfferState.Killed)) return;
        if (state == OfferState && !enterAgain) return;
        changes++;
        switch (state)
        {
            case OfferState.NotStarted:
                StartOver();
                return;
            case OfferState.WaitStartTrigger when !IsTooLateToActivate(time):
                WaitForStart(time);
                break;
            case OfferState.Active:
                Activate(time);
                break;
            case OfferState.WaitWakeUpTrigger:
                Sleep(time);
                break;
            default:
                Stop(OfferState.Killed);
                break;
        }
        PromoSystem.Instance.SaveOfferData(this);
    }

    private void StartOver()
    {
        Stop(OfferState.NotStarted);
        foreach (Trigger trigger in (Trigger[])[.. TriggersOfOneRound, KillTrigger]) trigger?.ResetTrigger();
        CurrentTimestamp = LastActivationTimestamp = PromoClock.None;
    }

    private void WaitForStart(long time)
    {
        bool isFirstRound = OfferState == OfferState.NotStarted;
        OfferState = OfferState.WaitStartTrigger;
        if (isFirstRound)
        {
            KillTrigger?.Arm(time);
            ResetTrigger?.Arm(time);
        }
        if (!IsEnabled || OfferState != OfferState.WaitStartTrigger) return; // one of the two may have fired at once

        InterruptPromotion = false;
        InterruptTrigger?.Arm(time);
        if (StartTrigger == null) SetOfferState(OfferState.Active, time, enterAgain: true);
        else StartTrigger.Arm(time);
    }

    private void Activate(long time)
    {
        OfferState = OfferState.Active;
        LastActivationTimestamp = time;
        PromoSystem.Instance.OfferActivated(this);
        PopupTrigger?.Arm(time);
        BadgeEndTrigger?.Arm(time);
        PromoManager.Instance.DeliveryDelegate.RequestVisualAssets(Config);
    }

    private void Sleep(long time)
    {
        Enter(OfferState.WaitWakeUpTrigger);
        if (WakeUpTrigger == null)
        {
            SetOfferState(OfferState.WaitStartTrigger, time, enterAgain: true);
            return;
        }
        WakeUpTrigger.Arm(time);
        if (InterruptTrigger == null) return;
        InterruptTrigger.Arm(time);
        ResumeTrigger?.DisableTrigger();
        InterruptPromotion = false;
    }

    private void Stop(OfferState state)
    {
        Enter(state);
        foreach (Trigger trigger in (Trigger[])[.. TriggersOfOneRound, KillTrigger]) trigger?.DisableTrigger();
    }

    /// <summary>Enters a state other than the active one. That comes first: components that close publish events, and so move the clock.</summary>
    private void Enter(OfferState state)
    {
        bool wasActive = OfferState == OfferState.Active;
        OfferState = state;
        if (wasActive && !PromoSystem.Instance.IsOfferInFocusForAnyDisplay(this, DeactivateUnlessBack)) DeactivateOffer();
    }

    private void DeactivateUnlessBack()
    {
        if (!IsRunning) DeactivateOffer();
    }

    private void DeactivateOffer()
    {
        ActionManager.RemoveActionsForOffer(Config.OfferName);
        PromoSystem.Instance.OfferDeactivated(this);
        ResetPromotionDisplays();
    }
}
