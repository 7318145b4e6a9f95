using Game.Analytics.Client;

namespace Game.Analytics.Events;

/// <summary>One value of a type of event.</summary>
/// <param name="Key">Its name on the wire.</param>
/// <param name="Kind">The type of its values.</param>
internal sealed record EventMember(string Key, Type Kind)
{
    public bool IsRequired { get; init; } = true;
    /// <summary>The longest text that the collector expects.</summary>
    public int MaxLength { get; init; } = int.MaxValue;
    /// <summary>Where the value comes from if the game gives none.</summary>
    public Func<object> Default { get; init; }
    /// <summary>Its name in warnings.</summary>
    public string Property { get; init; } = string.Concat(Key.Split('_').Select(static word => char.ToUpperInvariant(word[0]) + word[1..]));

    public EventMember Optional => this with { IsRequired = false };

    public static EventMember Text(string key, int maxLength = int.MaxValue) => new(key, typeof(string)) { MaxLength = maxLength };
    public static EventMember Int(string key) => new(key, typeof(int));
    public static EventMember Long(string key) => new(key, typeof(long));
    public static EventMember Number(string key) => new(key, typeof(double));
    public static EventMember Flag(string key) => new(key, typeof(bool));
    public static EventMember Texts(string key) => new(key, typeof(string[]));

    /// <summary>A fact that the event finds by itself, among the <see cref="TallyonDefaults"/>.</summary>
    public static EventMember Device<T>(string key, Func<T> read) => new(key, typeof(T)) { IsRequired = false, Default = () => read() };
}
