using Engine.Content;
using MessagePack;
using MessagePack.Formatters;
using MessagePack.Resolvers;

namespace Game.Persistence;

/// <summary>The bytes of one stored value. Saved games depend on every form.</summary>
[StartHooks]
internal static class StoredValue
{
    public static readonly MessagePackSerializerOptions Options =
        new MessagePackSerializerOptions(new Formatters()).WithSecurity(MessagePackSecurity.UntrustedData);

    /// <summary>Throws for a type that has no stored form.</summary>
    public static byte[] Write<T>(T value) => value is DataAsset asset
        ? MessagePackSerializer.Serialize(SavedForm.Write(asset), Options)
        : MessagePackSerializer.Serialize(value, Options);

    /// <summary>Throws for bytes of another type. An asset comes back as a new one.</summary>
    public static T Read<T>(byte[] bytes)
    {
        if (!typeof(T).IsAssignableTo(typeof(DataAsset))) return MessagePackSerializer.Deserialize<T>(bytes, Options);
        DataAsset asset = DataAsset.Create(typeof(T));
        SavedForm.Read(MessagePackSerializer.Deserialize<string>(bytes, Options), asset);
        return (T)(object)asset;
    }

    [WarmUp]
    private static void WarmUp() => Read<string>(Write(""));

    /// <summary>Knows the usual types by itself: the library's search for all others would hold up the first frame.</summary>
    private sealed class Formatters : IFormatterResolver
    {
        public IMessagePackFormatter<T> GetFormatter<T>() => Found<T>.Formatter;

        private static class Found<T>
        {
            public static readonly IMessagePackFormatter<T> Formatter = new Vector2Formatter() as IMessagePackFormatter<T>
                ?? new DictionaryFormatter<string, byte[]>() as IMessagePackFormatter<T>
                ?? new ListFormatter<Dictionary<string, object>>() as IMessagePackFormatter<T>
                ?? new DictionaryFormatter<string, object>() as IMessagePackFormatter<T>
                ?? (typeof(T) == typeof(object) ? (IMessagePackFormatter<T>)PrimitiveObjectFormatter.Instance : null)
                ?? BuiltinResolver.Instance.GetFormatter<T>()
                ?? StandardResolver.Instance.GetFormatter<T>();
        }
    }
}
