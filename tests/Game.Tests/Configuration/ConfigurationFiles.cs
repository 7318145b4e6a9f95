/*
 * Hands texts from a dictionary to the configuration code in place of real files, and counts the
 * reads.
 */
using Game.Configuration;

namespace Game.Tests.Configuration;

/// <summary>Configuration files that a test writes.</summary>
internal sealed class ConfigurationFiles : Dictionary<string, string>, IFileReader
{
    private int reads;

    public int Reads => reads;
    public Action<string> OnRead { get; set; }

    public bool FileExists(string fileName) => ContainsKey(fileName);

    public string ReadFileAsText(string fileName)
    {
        // Counted atomically, since several threads may read at once.
        Interlocked.Increment(ref reads);
        // Called before the text is looked up, so a test can hold a reader here.
        OnRead?.Invoke(fileName);
        return this.GetValueOrDefault(fileName);
    }
}
