/*
 * Turns a JSON content file into a tree of nodes that each remember their byte offset. Parse
 * checks the size, steps over a byte order mark, moves a JSON reader to the first token and lets
 * Read build the tree by recursion. The nodes of one file share a ContentFile with its name and
 * bytes, which works out a line number when Place is asked for. JSON errors come out as a
 * ContentException with file and line; whether a value suits its use is left to whoever reads the
 * node.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Engine.Content;

public enum NodeKind { Null, Text, Number, Flag, List, Record }

/// <summary>A piece of a content file that knows where it stands, so that a mistake in it can be pointed at.</summary>
public sealed class ContentNode
{
    /// <summary>In bytes. What is read takes a hundred times the memory.</summary>
    private const int LargestFile = 2 << 20;

    private readonly ContentFile file;
    private readonly int offset;

    private ContentNode(ContentFile file, int offset, NodeKind kind)
    {
        this.file = file;
        this.offset = offset;
        Kind = kind;
    }

    public NodeKind Kind { get; }
    /// <summary>A text, or a number or flag as it is written.</summary>
    public string Text { get; private init; } = "";
    public IReadOnlyList<ContentNode> Items { get; private init; } = [];
    public IReadOnlyList<KeyValuePair<string, ContentNode>> Members { get; private init; } = [];

    /// <summary>File and line, for messages.</summary>
    public string Place => $"{file.Name}:{file.LineAt(offset)}";

    /// <summary>The member of a record, or null.</summary>
    public ContentNode this[string name]
    {
        // The search is linear and the first of two equal names wins. A node that is no record has
        // no members and gives null, whereas a member written as null gives a node of kind Null.
        get
        {
            foreach ((string key, ContentNode value) in Members)
                if (key == name) return value;
            return null;
        }
    }

    /// <summary>
    /// Parses the text anew at each call and throws a FormatException if it is no number, so check
    /// Kind first.
    /// </summary>
    public double Number => double.Parse(Text, CultureInfo.InvariantCulture);
    public bool Flag => Text == "true";

    /// <summary>Reads JSON; comments and trailing commas are welcome.</summary>
    public static ContentNode Parse(string fileName, byte[] utf8)
    {
        if (utf8.Length > LargestFile) throw new ContentException($"{fileName} is larger than {LargestFile >> 20} MB.");
        ContentFile file = new(fileName, utf8);
        // The JSON reader does not accept a byte order mark, so its three bytes are cut off. The
        // reader then counts from behind them, which is why start is added to its positions to get
        // offsets into the whole file.
        int start = utf8.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? 3 : 0;
        Utf8JsonReader reader = new(utf8.AsSpan(start), new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        try
        {
            reader.Read();
            ContentNode root = Read(ref reader, file, start);
            if (reader.Read()) throw new ContentException($"{fileName}:{file.LineAt((int)reader.TokenStartIndex)}: nothing may follow the first value.");
            return root;
        }
        catch (JsonException fault)
        {
            throw new ContentException($"{fileName}:{fault.LineNumber + 1}: {fault.Message}");
        }
        catch (InvalidOperationException)
        {
            throw new ContentException($"{fileName}:{file.LineAt(start + (int)reader.TokenStartIndex)}: this text is not written in UTF-8.");
        }
    }

    public static ContentNode Parse(string fileName, string text) => Parse(fileName, Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Expects the reader on the first token of a value and leaves it on the last one, so that the
    /// caller's next Read moves on to what follows. The reader's default limit of 64 levels also
    /// bounds this recursion.
    /// </summary>
    private static ContentNode Read(ref Utf8JsonReader reader, ContentFile file, int start)
    {
        int offset = start + (int)reader.TokenStartIndex;
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                List<KeyValuePair<string, ContentNode>> members = [];
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    string name = reader.GetString();
                    // Steps from the name to its value. The result can be ignored, because a file
                    // that breaks off here throws a JsonException.
                    reader.Read();
                    members.Add(new(name, Read(ref reader, file, start)));
                }
                return new(file, offset, NodeKind.Record) { Members = members };
            case JsonTokenType.StartArray:
                List<ContentNode> items = [];
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray) items.Add(Read(ref reader, file, start));
                return new(file, offset, NodeKind.List) { Items = items };
            case JsonTokenType.String:
                return new(file, offset, NodeKind.Text) { Text = reader.GetString() };
            case JsonTokenType.Number:
                // Keeps the digits as written, so that a large whole number is not rounded by a
                // detour through double.
                return new(file, offset, NodeKind.Number) { Text = Encoding.UTF8.GetString(reader.ValueSpan) };
            case JsonTokenType.True:
            case JsonTokenType.False:
                return new(file, offset, NodeKind.Flag) { Text = reader.GetBoolean() ? "true" : "false" };
            default:
                return new(file, offset, NodeKind.Null);
        }
    }

    private sealed class ContentFile(string name, byte[] utf8)
    {
        public string Name { get; } = name;
        public int LineAt(int offset) => 1 + utf8.AsSpan(0, offset).Count((byte)'\n');
    }
}

/// <summary>A mistake in a content file. The message names file and line.</summary>
public sealed class ContentException(string message) : Exception(message);
