using Engine.Content;
using MessagePack;
using MessagePack.Resolvers;

namespace Game.Persistence;

/// <summary>The bytes of one stored value. Saved games depend on every form.</summary>
internal static class StoredValue
{
    public static readonly MessagePackSerializerOptions Options = MessagePackSerializerOptions.Standard
        .WithResolver(CompositeResolver.Create([new Vector2Formatter()], [StandardResolver.Instance]))
        .WithSecurity(MessagePackSecurity.UntrustedData);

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
}
