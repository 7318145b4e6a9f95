using System.Buffers;
using System.Collections;
using System.Numerics;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Engine.Objects;

namespace Engine.Content;

/// <summary>
/// The saved form of assets and records: compact JSON of their saved fields by exact name. Other assets stand in it by
/// name. It names no types, so a text cannot choose what it becomes.
/// </summary>
public static class SavedForm
{
    private static readonly JsonSerializerOptions options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepToAuthoredFields, DropNullItems } },
        Converters = { new AssetByName(), new VectorAsList() },
    };

    public static string Write(object owner)
    {
        ArrayBufferWriter<byte> text = new();
        using (Utf8JsonWriter writer = new(text, new JsonWriterOptions { Encoder = options.Encoder }))
        {
            (owner as IFieldListener)?.BeforeFieldsWritten();
            writer.WriteStartObject();
            foreach (AuthoredField field in FieldModel.Of(owner.GetType()).Fields)
            {
                if (!field.Saved) continue;
                writer.WritePropertyName(field.Name);
                JsonSerializer.Serialize(writer, field.Get(owner), field.Type, options);
            }
            writer.WriteEndObject();
        }
        return Encoding.UTF8.GetString(text.WrittenSpan);
    }

    /// <summary>
    /// Overwrites the fields that the text names and passes over names it does not know. A null replaces nothing.
    /// Throws a <see cref="JsonException"/> for a text it cannot use; the object then stays as it was.
    /// </summary>
    public static void Read(string json, object owner)
    {
        using JsonDocument document = JsonDocument.Parse(json);
        if (document.RootElement.ValueKind != JsonValueKind.Object) throw new JsonException("The saved form of an object is a record of its fields.");
        List<(AuthoredField Field, object Value)> read = [];
        foreach (AuthoredField field in FieldModel.Of(owner.GetType()).Fields)
        {
            if (field.Saved && document.RootElement.TryGetProperty(field.Name, out JsonElement saved))
                read.Add((field, saved.Deserialize(field.Type, options)));
        }
        foreach ((AuthoredField field, object value) in read) Set(field, owner, value);
        (owner as IFieldListener)?.AfterFieldsRead();
    }

    private static void Set(AuthoredField field, object owner, object value)
    {
        if (value != null || field.Get(owner) == null) field.Set(owner, value);
    }

    /// <summary>Writes and reads a first text, which takes longer than all that follow.</summary>
    internal static void WarmUp() => Read(Write(new Sample { parts = [new Sample()] }), new Sample());

    [Fields]
    private sealed class Sample
    {
        [Field] public List<Sample> parts;
    }

    private static void KeepToAuthoredFields(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        type.Properties.Clear();
        foreach (AuthoredField field in FieldModel.Of(type.Type).Fields)
        {
            if (!field.Saved) continue;
            JsonPropertyInfo property = type.CreateJsonPropertyInfo(field.Type, field.Name);
            property.Get = field.Get;
            property.Set = (owner, value) => Set(field, owner, value);
            type.Properties.Add(property);
        }
        if (!type.Type.IsAbstract) type.CreateObject = () => Activator.CreateInstance(type.Type, true);
        type.OnSerializing = static owner => (owner as IFieldListener)?.BeforeFieldsWritten();
        type.OnDeserialized = static owner => (owner as IFieldListener)?.AfterFieldsRead();
    }

    private static void DropNullItems(JsonTypeInfo type)
    {
        if (type.Kind == JsonTypeInfoKind.Enumerable) type.OnDeserialized = static read =>
        {
            if (read is not IList { IsFixedSize: false } items) return;
            while (items.Contains(null)) items.Remove(null);
        };
    }

    /// <summary>An asset is written as "@name". Anything else of the running game has no saved form and reads as nothing.</summary>
    private sealed class AssetByName : JsonConverter<EngineObject>
    {
        public override bool CanConvert(Type type) => typeof(EngineObject).IsAssignableFrom(type);

        public override EngineObject Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType != JsonTokenType.String) throw new JsonException($"A {type.Name} is saved by its name.");
            return reader.GetString() is ['@', .. string name] ? Library.Find(name, type) : null;
        }

        public override void Write(Utf8JsonWriter writer, EngineObject value, JsonSerializerOptions options)
        {
            if (value is DataAsset && value != null) writer.WriteStringValue("@" + value.Name);
            else writer.WriteNullValue();
        }
    }

    private sealed class VectorAsList : JsonConverter<Vector2>
    {
        public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<float[]>(ref reader, options) is [float x, float y]
                ? new Vector2(x, y)
                : throw new JsonException("A vector has two numbers.");

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options)
        {
            writer.WriteStartArray();
            writer.WriteNumberValue(value.X);
            writer.WriteNumberValue(value.Y);
            writer.WriteEndArray();
        }
    }
}
