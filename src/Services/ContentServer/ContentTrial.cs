using Engine.Content;
using Engine.Running;
using Game.Configuration;

namespace Services.ContentServer;

/// <summary>
/// Tries new content in the running game: the files below the folder that ONEOLDCUE_NEW_CONTENT names are offered as the
/// next release, in the development environment. Players' content is left alone.
/// </summary>
[StartHooks]
internal static class ContentTrial
{
    private const string Label = "game";

    [BeforeFirstScene]
    private static void Begin()
    {
        string offered = Environment.GetEnvironmentVariable("ONEOLDCUE_NEW_CONTENT");
        if (string.IsNullOrEmpty(offered)) return;
        EnvironmentVariable environment = Library.Get<EnvironmentVariable>("Environment");
        environment.Value = Environments.Development;
        string folder = Path.Combine(Application.CacheFolder, "content-trial");
        int build = environment.Settings.PlayerBuildNumber;
        ContentRelease.Publish(folder, build, ContentRelease.FindLatest(folder, build) + 1, (Label, offered));
        LocalContentServer server = new(folder);
        environment.Settings.OverriteRemoteLoadUrl(server.Address);
        Application.Closed += server.Dispose;
    }
}
