namespace Game.Users;

/// <summary>Something the analytics backend knows about the player.</summary>
public sealed record UserProperty(string Name, string Value)
{
    /// <summary>The event under which new properties are published.</summary>
    public const string EventName = "user_property";
}
