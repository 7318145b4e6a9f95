using System.Runtime.Serialization;

namespace Game.Promotions.Triggers;

public sealed class TriggerOnEventConfig : TriggerConfig
{
    [Field] private int maxCount;
    [Field] private MultiTriggerEventInfo activationEventConfig = new();

    /// <summary>How often the events have to come for one firing.</summary>
    public int MaxCount => maxCount;

    public MultiTriggerEventInfo ActivationEventInfo => activationEventConfig;

    public override Trigger InstantiateTrigger(Action onFired) => new TriggerOnEvent(this, onFired);

    public override void OnValidate()
    {
        maxCount = Math.Max(1, maxCount);
        List<string> names = activationEventConfig.EventsNames;
        if (names.Count == 0) Log.Error($"{Name} must define at least 1 activation event");
        for (int i = 0; i < names.Count; i++)
        {
            if (string.IsNullOrEmpty(names[i])) Log.Error($"{Name} - element {i} in activation events is empty.");
        }
    }

    /// <summary>For a trigger that nobody authors: it fires once, on one event.</summary>
    internal static TriggerOnEventConfig Generate(string name, string eventName)
    {
        TriggerOnEventConfig config = Create<TriggerOnEventConfig>(name);
        config.MaxActivations = 1;
        config.activationEventConfig = new() { EventsNames = [eventName], ActivateOnFirstEvent = true };
        return config;
    }
}

/// <summary>Fires when its events have come often enough.</summary>
[DataContract]
public sealed class TriggerOnEvent : Trigger
{
    [DataMember] private MultiTriggerEvent activationEvent;

    internal TriggerOnEvent(TriggerOnEventConfig config, Action onFired) : base(config, onFired) => BindActivationEvent();

    /// <summary>How often they have come since it last fired.</summary>
    [DataMember] public int Count { get; private set; }

    private TriggerOnEventConfig Settings => (TriggerOnEventConfig)Config;

    public override long TimeOfFiring(long now) => now;

    public override void ResetTrigger()
    {
        base.ResetTrigger();
        activationEvent.ResetTriggerEvents();
        Count = 0;
    }

    public override void SoftResetTrigger()
    {
        base.SoftResetTrigger();
        Count = 0;
    }

    /// <summary>A trigger that fires once, on one event. It takes over the state of a saved one, but listens only once it is enabled anew.</summary>
    internal static TriggerOnEvent Generate(string name, string eventName, Action onFired, TriggerOnEvent saved) =>
        new(TriggerOnEventConfig.Generate(name, eventName), onFired) { Enabled = saved?.Enabled ?? false, NumActivations = saved?.NumActivations ?? 0 };

    internal override bool Fits(TriggerConfig config) => config is TriggerOnEventConfig;

    internal override void SetConfigAfterLoad(TriggerConfig config, Action onFired)
    {
        base.SetConfigAfterLoad(config, onFired);
        BindActivationEvent();
    }

    internal override void Retire()
    {
        base.Retire();
        activationEvent.SetEnabled(false);
    }

    protected override void UpdateState()
    {
        activationEvent.SetEnabled(Enabled);
        base.UpdateState();
    }

    private void BindActivationEvent() => activationEvent = MultiTriggerEvent.Bind(activationEvent, Settings.ActivationEventInfo, OnEventsCame);

    private void OnEventsCame()
    {
        if (++Count < Settings.MaxCount || !IsArmed || IsFiring) return;
        Count = 0;
        Activate(CurrentTimestamp);
    }
}
