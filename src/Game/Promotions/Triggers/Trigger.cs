using System.Runtime.Serialization;

namespace Game.Promotions.Triggers;

/// <summary>A trigger as it is authored. Several offers may share one: each has a <see cref="Trigger"/> of its own.</summary>
public abstract class TriggerConfig : DataAsset
{
    /// <summary>How often it fires until it is reset; 0 for no limit.</summary>
    [Field] public int MaxActivations { get; protected set; }

    [Field] public bool ResetOnDisable { get; private set; }

    /// <summary>Published after each firing, so that one offer can move another.</summary>
    [Field] public List<string> OnActivateEvents { get; private set; } = [];

    [Field] public MultiTriggerEventInfo ResetEventInfo { get; private set; } = new();
    [Field] public MultiTriggerEventInfo EnableEventInfo { get; private set; } = new();
    [Field] public MultiTriggerEventInfo DisableEventInfo { get; private set; } = new();

    public abstract Trigger InstantiateTrigger(Action onFired);

    /// <summary>Tells a designer what is wrong. The game itself does not ask.</summary>
    public virtual void OnValidate() { }
}

/// <summary>Decides when something happens to an offer. It is made disabled; its offer arms it, and so may events.</summary>
[DataContract]
[KnownType(typeof(TriggerOnDate)), KnownType(typeof(TriggerOnRecurringDate)), KnownType(typeof(TriggerOnDeltaTime)), KnownType(typeof(TriggerOnEvent))]
[KnownType(typeof(TriggerOnNestedAndTriggers)), KnownType(typeof(TriggerOnNestedOrTriggers)), KnownType(typeof(TriggerOnNestedSequencedTriggers))]
public abstract class Trigger
{
    [DataMember] private MultiTriggerEvent resetTriggerEvent;
    [DataMember] private MultiTriggerEvent enableTriggerEvent;
    [DataMember] private MultiTriggerEvent disableTriggerEvent;

    // The stored form has these two besides the properties of the same names.
    [DataMember] private long lastActivationTimestamp = PromoClock.None;
    [DataMember(Name = "numActivations")] private int AlwaysZero { get; set; }

    private Action callback;
    private bool isRetired;

    protected Trigger(TriggerConfig config, Action onFired) => Bind(config, onFired);

    public TriggerConfig Config { get; private set; }

    [DataMember] public bool Enabled { get; protected set; }

    /// <summary>Counted only where there is a limit.</summary>
    [DataMember] public int NumActivations { get; protected set; }

    [DataMember] public long LastActivationTimestamp { get => lastActivationTimestamp; private set => lastActivationTimestamp = value; }

    public bool ReachedMaxActivations => Config.MaxActivations > 0 && NumActivations >= Config.MaxActivations;

    /// <summary>When it will fire, or -1 if there is no telling.</summary>
    public virtual long TimeOfNextActivation => PromoClock.None;

    /// <summary>The next time at which the clock changes something for it; <see cref="PromoClock.None"/> if that is at once.</summary>
    internal long NextMoment => IsArmed && !IsFiring ? FindNextMoment() : PromoClock.Never;

    [DataMember(Name = "currentTimestamp")] protected long CurrentTimestamp { get; set; } = PromoClock.None;

    protected bool IsArmed => Enabled && !ReachedMaxActivations;

    /// <summary>What a firing sets off can lead back to its trigger, which does not fire again before that is done.</summary>
    protected bool IsFiring { get; private set; }

    /// <summary>A saved trigger, ready to go on; nothing if its configuration is gone or has become another kind.</summary>
    public static Trigger Restore(Trigger saved, TriggerConfig config, Action onFired)
    {
        if (saved == null || !saved.Fits(config)) return null;
        saved.SetConfigAfterLoad(config, onFired);
        return saved;
    }

    /// <summary>When the last firing was due, which may be earlier than it was noticed. An event is due <paramref name="now"/>.</summary>
    public virtual long TimeOfFiring(long now) => LastActivationTimestamp;

    public void Arm(long time)
    {
        EnableTrigger();
        SetCurrentTimestamp(time);
    }

    public void EnableTrigger() => SetEnableAndUpdate(true);

    public void DisableTrigger() => SetEnableAndUpdate(false);

    public void SetEnableAndUpdate(bool enabled)
    {
        if (Enabled == enabled || isRetired) return;
        Enabled = enabled;
        UpdateState();
    }

    public virtual void SetCurrentTimestamp(long time)
    {
        if (IsArmed && time > CurrentTimestamp) CurrentTimestamp = time;
    }

    /// <summary>Forgets all that it has seen, and how often it fired.</summary>
    public virtual void ResetTrigger()
    {
        resetTriggerEvent.ResetTriggerEvents();
        enableTriggerEvent.ResetTriggerEvents();
        disableTriggerEvent.ResetTriggerEvents();
        CurrentTimestamp = LastActivationTimestamp = PromoClock.None;
        NumActivations = 0;
    }

    /// <summary>Begins to wait anew, and remembers its firings.</summary>
    public virtual void SoftResetTrigger() => CurrentTimestamp = PromoClock.None;

    /// <summary>Forgets the times of a clock that was wrong, and keeps all else.</summary>
    internal virtual void WaitFrom(long now) => CurrentTimestamp = PromoClock.None;

    /// <summary>It never fires again.</summary>
    internal virtual void Retire()
    {
        isRetired = true;
        Enabled = false;
        resetTriggerEvent.SetEnabled(false);
        enableTriggerEvent.SetEnabled(false);
        disableTriggerEvent.SetEnabled(false);
    }

    internal abstract bool Fits(TriggerConfig config);

    internal virtual void SetConfigAfterLoad(TriggerConfig config, Action onFired) => Bind(config, onFired);

    /// <summary>While it is armed. Events may move it at any time.</summary>
    protected virtual long FindNextMoment() => PromoClock.Never;

    protected virtual void UpdateState()
    {
        resetTriggerEvent.SetEnabled(Enabled || !Config.ResetOnDisable);
        enableTriggerEvent.SetEnabled(true);
        disableTriggerEvent.SetEnabled(Enabled);
        if (!Enabled && Config.ResetOnDisable) ResetTrigger();
    }

    protected void Activate(long time)
    {
        LastActivationTimestamp = time;
        if (Config.MaxActivations > 0) NumActivations++;
        IsFiring = true;
        try
        {
            callback();
            PromoEventDispatcher.PublishPromoEvents(Config.OnActivateEvents);
        }
        finally
        {
            IsFiring = false;
        }
    }

    private void Bind(TriggerConfig config, Action onFired)
    {
        (Config, callback) = (config, onFired);
        resetTriggerEvent = MultiTriggerEvent.Bind(resetTriggerEvent, config.ResetEventInfo, ResetTrigger);
        enableTriggerEvent = MultiTriggerEvent.Bind(enableTriggerEvent, config.EnableEventInfo, EnableTrigger);
        disableTriggerEvent = MultiTriggerEvent.Bind(disableTriggerEvent, config.DisableEventInfo, DisableTrigger);
    }
}
