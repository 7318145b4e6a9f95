using System.Runtime.Serialization;

namespace Game.Promotions.Triggers;

/// <summary>The events that a trigger waits for.</summary>
[Fields, DataContract]
public sealed class MultiTriggerEventInfo
{
    [Field, DataMember] public List<string> EventsNames { get; init; } = [];

    /// <summary>Whether any one of them is enough. Otherwise it takes all, in any order.</summary>
    [Field, DataMember] public bool ActivateOnFirstEvent { get; init; }
}

[DataContract]
public sealed class TriggerEventInfo(string eventName)
{
    [DataMember] public string EventName { get; private set; } = eventName;
    [DataMember] public bool WasTriggered { get; set; }
}

/// <summary>Listens for a set of events, and remembers which of them have come.</summary>
[DataContract]
public sealed class MultiTriggerEvent
{
    private Action callback;

    private MultiTriggerEvent(MultiTriggerEventInfo config)
    {
        Config = config;
        Events = config.EventsNames.ConvertAll(static name => new TriggerEventInfo(name));
    }

    [DataMember] private MultiTriggerEventInfo Config { get; set; }
    [DataMember] private List<TriggerEventInfo> Events { get; set; }
    [DataMember] private bool Enabled { get; set; }

    /// <summary>The saved one, listening again if it was; else a new one, which does not listen yet.</summary>
    public static MultiTriggerEvent Bind(MultiTriggerEvent saved, MultiTriggerEventInfo config, Action callback)
    {
        MultiTriggerEvent bound = saved is { Config: not null, Events: not null } ? saved : new(config);
        bound.callback = callback;
        bound.Events.RemoveAll(static awaited => awaited?.EventName == null);
        if (bound.Enabled) bound.Subscribe();
        return bound;
    }

    public void SetEnabled(bool enabled)
    {
        if (Enabled == enabled) return;
        Enabled = enabled;
        if (enabled) Subscribe();
        else PromoEventDispatcher.Instance.RemoveSubscriber(this);
    }

    public void ResetTriggerEvents() => Events.ForEach(static awaited => awaited.WasTriggered = false);

    private void Subscribe() => Events.ForEach(awaited => PromoEventDispatcher.Instance.AddSubscriber(awaited.EventName, Receive, this));

    private void Receive(string eventName, object argument)
    {
        foreach (TriggerEventInfo awaited in Events) awaited.WasTriggered |= awaited.EventName == eventName;
        if (!Config.ActivateOnFirstEvent && !Events.TrueForAll(static awaited => awaited.WasTriggered)) return;
        callback();
        ResetTriggerEvents();
    }
}
