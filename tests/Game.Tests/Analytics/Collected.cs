using System.Text.Json.Nodes;
using Engine.Content;
using Game.Analytics.Client;
using Services.StandIns;

namespace Game.Tests.Analytics;

/// <summary>An event as it stands in the collector's file.</summary>
public sealed record Collected(string Type, JsonObject Members, string Session, string User)
{
    /// <summary>The member as text, or null.</summary>
    public string this[string key] => Members[key]?.ToString();

    /// <summary>Has the game upload all that waits, and gives all that the collector has.</summary>
    public static List<Collected> Flush()
    {
        while (Tallyon.Instance.Transmit().Result) { }
        SpinWait.SpinUntil(static () => !Tallyon.Instance.IsUploading, 10_000);
        return
        [
            .. from body in Journal("Collector", "events.jsonl")
               let ids = body["global_parameters"]
               from type in body["events"].AsObject()
               from members in type.Value.AsArray()
               select new Collected(type.Key, members.AsObject(), (string)ids["session_id"], (string)ids["user_id"]),
        ];
    }

    public static List<Collected> Flush(string type) => Flush().FindAll(arrived => arrived.Type == type);

    /// <summary>The whole lines of a stand-in's file, to which it may be adding another.</summary>
    public static JsonNode[] Journal(string standIn, string file)
    {
        string path = Path.Combine(Library.Get<StandIn>(standIn).Folder, file);
        if (!File.Exists(path)) return [];
        using StreamReader journal = new(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return [.. journal.ReadToEnd().Split('\n')[..^1].Select(static line => JsonNode.Parse(line))];
    }

    /// <summary>Some members with spaces between them, for comparing; "-" for one that is missing.</summary>
    public string Say(params string[] keys) => string.Join(' ', keys.Select(key => this[key] ?? "-"));
}
