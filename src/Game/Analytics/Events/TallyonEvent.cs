using Game.Analytics.Client;
using Game.Core;

namespace Game.Analytics.Events;

/// <summary>
/// One event of a type of the <see cref="EventCatalogue"/>: filled, queued once and dropped. What it lacks or has too much of
/// is a warning; it is sent with what it has.
/// </summary>
internal sealed class TallyonEvent(string type)
{
    private readonly EventMember[] members = EventCatalogue.Types[type];
    private readonly Dictionary<string, object> values = [];
    private readonly TallyonLogger log = TallyonLogger.Instance;
    private readonly Tallyon client = Tallyon.Instance;

    /// <summary>Sets a member. One that is set to nothing is sent as null; one that is never set is left out.</summary>
    public object this[string key]
    {
        set
        {
            EventMember member = Find(key);
            if (member == null || value != null && value.GetType() != member.Kind)
                throw new ArgumentException($"A {type} event has no {value?.GetType().Name} \"{key}\".");
            if (values.ContainsKey(key)) log.Warning($"Field '{member.Property}' was already set, overwriting");
            values[key] = value;
        }
    }

    /// <summary>Sets a member only if there is a value for it.</summary>
    public TallyonEvent WithOptional(string key, object value)
    {
        if (value != null) this[key] = value;
        return this;
    }

    /// <summary>Sets a member only if there is a text for it that is not empty.</summary>
    public TallyonEvent WithUnlessEmpty(string key, string text) => WithOptional(key, text == "" ? null : text);

    /// <summary>Completes and checks the event, and hands it to the client: at once, or when the device's id has come.</summary>
    public void Queue()
    {
        foreach (EventMember member in members)
            if (member.Default != null && !values.ContainsKey(member.Key)) this[member.Key] = member.Default();

        if (Find(EventCatalogue.DeviceIdKey) == null || values.ContainsKey(EventCatalogue.DeviceIdKey)) Post();
        else TallyonDefaults.DeviceId(id => EngineThreadDispatcher.Invoke(() => PostWith(id), runImmediately: false));
    }

    private void PostWith(string deviceId)
    {
        this[EventCatalogue.DeviceIdKey] = deviceId;
        Post();
    }

    private void Post()
    {
        OrderedDictionary<string, object> sent = [];
        foreach (EventMember member in members)
        {
            if (values.TryGetValue(member.Key, out object value)) sent[member.Key] = value;
            else if (member.IsRequired) log.Warning($"Field '{member.Property}' is required but wasn't set");
            if (value is string text && text.Length > member.MaxLength)
                log.Warning($"Field '{member.Property}' is too big, maximum size is {member.MaxLength}");
        }
        client.Queue(type, TallyonJson.Write(sent));
    }

    private EventMember Find(string key) => Array.Find(members, member => member.Key == key);
}
