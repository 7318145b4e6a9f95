namespace Services.Analytics;

/// <summary>Files of one entry a line, to which stand-ins add what they are told. A full one becomes "….old", and the older one goes.</summary>
internal static class Journal
{
    private const long FullBytes = 1 << 20;

    private static readonly Lock writing = new();

    public static void Append(string folder, string file, string line)
    {
        string path = Path.Combine(folder, file);
        lock (writing)
        {
            if (new FileInfo(path) is { Exists: true, Length: >= FullBytes }) File.Move(path, path + ".old", overwrite: true);
            File.AppendAllText(path, line + '\n');
        }
    }
}
