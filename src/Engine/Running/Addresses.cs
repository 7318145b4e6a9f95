namespace Engine.Running;

/// <summary>Decides which addresses may leave the game: they come from content, and content can be downloaded.</summary>
public static class Addresses
{
    private static readonly PerRun<HashSet<string>> schemes = new(static () => new(StringComparer.OrdinalIgnoreCase) { "https", "http", "mailto" });
    private static readonly PerRun<Func<string, string>> redirect = new(static () => static address => address);

    /// <summary>Sees every address first, and answers the one to open in its place, or nothing.</summary>
    public static Func<string, string> Redirect { get => redirect.Value; set => redirect.Value = value; }

    /// <summary>Lets addresses of one more kind be opened, such as a store's or a messenger's.</summary>
    public static void AllowScheme(string scheme) => schemes.Value.Add(scheme);

    internal static void Open(string address)
    {
        if (!Uri.TryCreate(Redirect(address ?? ""), UriKind.Absolute, out Uri target)) Log.Warning($"\"{address}\" leads nowhere, so nothing is opened.");
        else if (!schemes.Value.Contains(target.Scheme)) Log.Warning($"Addresses that begin with \"{target.Scheme}:\" are not opened.");
        else Run.Host.OpenAddress(target);
    }
}
