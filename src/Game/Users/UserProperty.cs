namespace Game.Users;

/// <summary>Something the analytics backend knows about the player.</summary>
public sealed record UserProperty(string Name, string Value)
{
    /// <summary>The event under which new properties are published.</summary>
    public const string EventName = "user_property";

    /// <summary>The property that a server's event tells, if it tells one.</summary>
    public static UserProperty FromDictionary(IReadOnlyDictionary<string, object> record) =>
        record.GetValueOrDefault("name") is string name && record.GetValueOrDefault("value") is string value ? new(name, value) : null;
}
