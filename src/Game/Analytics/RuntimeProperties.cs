using Game.Core;
using Game.Players;
using Game.Users;

namespace Game.Analytics;

/// <summary>The latest value of everything that the analytics backend has told about the player.</summary>
public sealed class RuntimeProperties : SingletonAsset<RuntimeProperties>, IInitializable
{
    private readonly Dictionary<string, string> properties = [];
    private readonly EventDispatcher<string, string, string> changes = new();

    public void Initialize()
    {
        EventDispatcher.GlobalInstance.AddSubscriber(UserProperty.EventName, (_, arguments) => OnUserProperty((UserProperty)arguments[0]), this);
        PlayerRecords.GetStringProperty = GetStringProperty;
    }

    public string GetStringProperty(string propertyName, string defaultValue) => properties.GetValueOrDefault(propertyName, defaultValue);

    /// <summary>Whoever follows the property is told, also if the value stays the same.</summary>
    public void SetStringUserProperty(string propertyName, string value)
    {
        string oldValue = GetStringProperty(propertyName, null);
        properties[propertyName] = value;
        changes.Publish(propertyName, value, oldValue);
    }

    /// <param name="handler">Gets the name, the new value and the old one.</param>
    /// <param name="subscriber">By which the subscription is ended; the handler itself if left out.</param>
    public void RegisterForStringProperty(string propertyName, Action<string, string, string> handler, object subscriber = null) =>
        changes.AddSubscriber(propertyName, handler, subscriber);

    /// <summary>Follows a property, beginning with the value that it has now, if any.</summary>
    public void RegisterAndFireStringProperty(string propertyName, Action<string, string, string> handler, object subscriber = null)
    {
        RegisterForStringProperty(propertyName, handler, subscriber);
        if (GetStringProperty(propertyName, null) is { } value) handler(propertyName, value, null);
    }

    public void UnregisterForStringProperty(string propertyName, Action<string, string, string> handler, object subscriber = null) =>
        changes.RemoveSubscriber(propertyName, subscriber ?? handler);

    public void UnregisterSubscriber(object subscriber) => changes.RemoveSubscriber(subscriber);

    private void OnUserProperty(UserProperty property) => SetStringUserProperty(property.Name, property.Value);
}
