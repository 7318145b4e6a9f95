using Engine.Content;

namespace Game.Configuration;

/// <summary>Where the files of tables and A/B tests come from. Callable from any thread.</summary>
public interface IFileReader
{
    bool FileExists(string fileName);
    /// <summary>The file's text, or null when there is no such file.</summary>
    string ReadFileAsText(string fileName);
    /// <summary>Has another file of that name stand in for one that cannot be used. False if there is none.</summary>
    bool PassOver(string fileName, string reason) => false;
}

/// <summary>
/// Reads the configuration files of one environment from the content. Where an environment has no file of its own, it is as in production.
/// </summary>
public sealed class AddressablesConfigurationReader(Environments environment) : IFileReader
{
    public bool FileExists(string fileName) => PathOf(fileName) != null;

    public string ReadFileAsText(string fileName) => PathOf(fileName) is { } path ? ContentFiles.ReadText(path) : null;

    public bool PassOver(string fileName, string reason) => PathOf(fileName) is { } path && ContentFiles.PassOver(path, reason);

    private string PathOf(string fileName)
    {
        string own = $"configuration/{environment}/{fileName}", production = $"configuration/{Environments.Production}/{fileName}";
        return ContentFiles.Exists(own) ? own : ContentFiles.Exists(production) ? production : null;
    }
}
