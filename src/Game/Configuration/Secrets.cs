using Engine.Content;

namespace Game.Configuration;

/// <summary>
/// Keys that have no place in the repository or in the log. Each comes from an environment variable such as
/// <c>ONEOLDCUE_PRODUCTION_APIKEY</c>, or from <c>secrets.json</c> beside the program: {"Production": {"apiKey": "…"}}.
/// </summary>
internal static class Secrets
{
    /// <summary>What a service is given, and refuses, when nobody has set the key.</summary>
    public const string Missing = "INVALID-KEY";

    private static readonly PerRun<ContentNode> file = new(ReadFile);

    public static string Read(string group, string name)
    {
        string set = Environment.GetEnvironmentVariable($"ONEOLDCUE_{group}_{name}".ToUpperInvariant());
        if (!string.IsNullOrEmpty(set)) return set;
        return file.Value?[group]?[name]?.Text ?? Missing;
    }

    private static ContentNode ReadFile()
    {
        string path = Path.Combine(AppContext.BaseDirectory, "secrets.json");
        if (!File.Exists(path)) return null;
        try
        {
            return ContentNode.Parse(path, File.ReadAllText(path));
        }
        catch (Exception fault) when (fault is ContentException or IOException or UnauthorizedAccessException)
        {
            // Its message may quote the text, and with it a key.
            Log.Error("secrets.json can't be read; the services that need its keys stay off.");
            return null;
        }
    }
}
