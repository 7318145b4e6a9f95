namespace Game.App.Content;

/// <summary>Where newer content comes from: each environment keeps its own for every build of the program.</summary>
/// <param name="Name">Keeps what environments have downloaded apart.</param>
/// <param name="BaseUrl">The content server. Empty where there is none: then the game has what ships with it.</param>
/// <param name="GenerationVersion">The program's build number.</param>
public sealed record EnvironmentConfig(string Name, string BaseUrl, string GenerationVersion)
{
    public const string Platform = "Desktop";

    public string CompleteUrl => $"{BaseUrl.TrimEnd('/')}/{Platform}/{GenerationVersion}";
}
