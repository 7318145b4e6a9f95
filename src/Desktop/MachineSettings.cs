using Engine.Content;
using Engine.Running;

namespace Desktop;

/// <summary>
/// What has no place in the repository: keys, addresses, and how the stand-ins behave. Each setting comes from an environment
/// variable such as <c>ONEOLDCUE_PRODUCTION_APIKEY</c>, or from <c>secrets.json</c> beside the program: {"Production": {"apiKey": "…"}}.
/// </summary>
internal static class MachineSettings
{
    private static readonly Lazy<ContentNode> file = new(ReadFile);

    public static string Read(string group, string name)
    {
        string set = Environment.GetEnvironmentVariable($"ONEOLDCUE_{group}_{name}".ToUpperInvariant());
        return string.IsNullOrEmpty(set) ? file.Value?[group]?[name]?.Text : set;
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
            Log.Error("secrets.json can't be read; the game goes on without its settings.");
            return null;
        }
    }
}
