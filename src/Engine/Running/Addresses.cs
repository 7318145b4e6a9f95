namespace Engine.Running;

/// <summary>Decides which addresses may leave the game: they come from content, and content can be downloaded.</summary>
public static class Addresses
{
    private static readonly PerRun<HashSet<string>> schemes = new(static () => new(StringComparer.OrdinalIgnoreCase) { "https", "http", "mailto" });
    private static readonly PerRun<Func<Uri, Uri>> redirect = new();

    /// <summary>Has the last word on every allowed address: answers the one to open, or nothing.</summary>
    public static Func<Uri, Uri> Redirect { get => redirect.Value; set => redirect.Value = value; }

    /// <summary>Lets addresses of one more kind be opened, such as a store's or a messenger's.</summary>
    public static void AllowScheme(string scheme) => schemes.Value.Add(scheme);

    internal static void Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri target)) Log.Warning($"\"{address}\" is no address, so nothing is opened.");
        else if (!schemes.Value.Contains(target.Scheme)) Log.Warning($"Addresses that begin with \"{target.Scheme}:\" are not opened.");
        else if ((Redirect == null ? target : Redirect(target)) is { } final) Run.Host.OpenAddress(final);
    }
}
