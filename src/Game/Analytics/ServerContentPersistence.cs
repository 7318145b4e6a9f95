using Game.Analytics.Client;
using Game.Core;
using Game.Persistence;
using Game.Users;

namespace Game.Analytics;

/// <summary>Publishes the user properties that the collector replies with, and keeps them to publish them again at the next start.</summary>
public sealed class ServerContentPersistence : DataAsset, IInitializable
{
    private const string TagName = "events", PersistenceDomain = "ServerContentPersistence";

    /// <summary>The reply to one of these tells all that the backend knows, so what is kept no longer counts.</summary>
    [Field] private string[] eventsThatClearPersistence = ["client_init"];

    /// <summary>The records as they came, by the names of their properties.</summary>
    private readonly OrderedDictionary<string, Dictionary<string, object>> storedEvents = [];

    public void Initialize()
    {
        EventDispatcher.GlobalInstance.AddSubscriber(
            Tallyon.ServerRespose.EventDispatcherEventName, (_, arguments) => OnServerResponse((Tallyon.ServerRespose)arguments[0]), this);
        UserService.UserUpdated += OnUserUpdated;
        PublishStored();
    }

    /// <summary>The first reply may come before the first guest's account, which then takes it along. All others have their own.</summary>
    private void OnUserUpdated(IUser from, IUser to)
    {
        if (from?.UserId == null)
        {
            Save();
            return;
        }
        storedEvents.Clear();
        PublishStored();
    }

    private void PublishStored()
    {
        foreach (Dictionary<string, object> record in PersistenceService.Get<List<Dictionary<string, object>>>(TagName, PersistenceDomain) ?? [])
            OnServerEvent(record);
    }

    private void OnServerResponse(Tallyon.ServerRespose reply)
    {
        if (reply.ClientEventsThatOriginatedEvent.Overlaps(eventsThatClearPersistence)) storedEvents.Clear();
        foreach (Dictionary<string, object> record in reply.ServerEvents) OnServerEvent(record);
    }

    private void OnServerEvent(Dictionary<string, object> record)
    {
        TallyonLogger log = TallyonLogger.Instance;
        if (!record.TryGetValue("type", out object type)) log.Error($"Malformated server event (type key was not found) {Describe(record)}");
        else if (type is not string) log.Error($"Malformated server event (type key is not a string) {Describe(record)}");
        else if (type is not UserProperty.EventName) log.Error($"Unknown event {type}: {Describe(record)}");
        else if (UserProperty.FromDictionary(record) is { } property) SendUserProperty(property, record);
        else log.Error($"Malformated UserProperty Server Event {Describe(record)}");
    }

    private void SendUserProperty(UserProperty property, Dictionary<string, object> record)
    {
        EventDispatcher.GlobalInstance.Publish(UserProperty.EventName, property);
        TallyonLogger.Instance.Info($"Sent event {nameof(UserProperty)}");
        storedEvents[property.Name] = record;
        Save();
    }

    private void Save()
    {
        if (storedEvents.Count > 0) PersistenceService.Set(TagName, storedEvents.Values.ToList(), PersistenceDomain);
    }

    private static string Describe(Dictionary<string, object> record) => string.Join(", ", record);
}
