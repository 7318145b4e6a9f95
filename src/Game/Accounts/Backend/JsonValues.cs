using System.Buffers;
using System.Collections;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Game.Accounts.Backend;

/// <summary>JSON as plain values: maps, lists, texts, numbers, flags and null.</summary>
public static class JsonValues
{
    private static readonly JsonWriterOptions compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Null for a text that is no JSON. A whole number is an int if it fits, else a long.</summary>
    public static object Read(string text)
    {
        try
        {
            using JsonDocument document = JsonDocument.Parse(text ?? "");
            return Read(document.RootElement);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return null;
        }
    }

    /// <summary>A member that is a text; any other counts as missing.</summary>
    public static string GetString(this Dictionary<string, object> members, string name) => members.GetValueOrDefault(name) as string;

    /// <summary>
    /// Maps are written in the order of their keys, so the same data always gives the same text.
    /// A list of pairs is a map that keeps its order.
    /// </summary>
    public static string Write(object value)
    {
        ArrayBufferWriter<byte> text = new();
        using (Utf8JsonWriter writer = new(text, compact)) Write(writer, value);
        return Encoding.UTF8.GetString(text.WrittenSpan);
    }

    /// <summary>An object with these members, in this order. Those without a value are left out.</summary>
    public static string WriteObject(params (string Name, object Value)[] members) => Write(members.Where(static member => member.Value != null));

    private static object Read(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Object => ReadMembers(element),
        JsonValueKind.Array => element.EnumerateArray().Select(Read).ToList(),
        JsonValueKind.String => element.GetString(),
        JsonValueKind.Number when element.TryGetInt32(out int small) => small,
        JsonValueKind.Number when element.TryGetInt64(out long large) => large,
        JsonValueKind.Number => element.GetDouble(),
        JsonValueKind.True or JsonValueKind.False => element.GetBoolean(),
        _ => null,
    };

    private static Dictionary<string, object> ReadMembers(JsonElement element)
    {
        Dictionary<string, object> members = [];
        foreach (JsonProperty member in element.EnumerateObject()) members[member.Name] = Read(member.Value);
        return members;
    }

    private static void Write(Utf8JsonWriter writer, object value)
    {
        switch (value)
        {
            case null: writer.WriteNullValue(); break;
            case string text: writer.WriteStringValue(text); break;
            case bool flag: writer.WriteBooleanValue(flag); break;
            case float or double: writer.WriteNumberValue(Convert.ToDouble(value)); break;
            case IDictionary map: Write(writer, map.Keys.Cast<string>().Order(StringComparer.Ordinal).Select(key => (key, map[key]))); break;
            case IEnumerable<(string, object)> members: Write(writer, members); break;
            case IEnumerable items: WriteItems(writer, items); break;
            default: writer.WriteNumberValue(Convert.ToInt64(value)); break;
        }
    }

    private static void Write(Utf8JsonWriter writer, IEnumerable<(string Name, object Value)> members)
    {
        writer.WriteStartObject();
        foreach ((string name, object value) in members)
        {
            writer.WritePropertyName(name);
            Write(writer, value);
        }
        writer.WriteEndObject();
    }

    private static void WriteItems(Utf8JsonWriter writer, IEnumerable items)
    {
        writer.WriteStartArray();
        foreach (object item in items) Write(writer, item);
        writer.WriteEndArray();
    }
}
