using System.Net;
using Game.Core.Network;

namespace Game.Tests.App;

/// <summary>A content server without content. Whether this version still serves, it says when a test likes, or never.</summary>
internal static class UpgradeServer
{
    public const string Host = "content.invalid";

    public static Dictionary<string, string> Settings => new() { ["Address.content"] = $"https://{Host}/content/" };

    /// <summary>Sets up the server for the game that has just started.</summary>
    /// <param name="upgrade">What it says in the end.</param>
    public static void Answer(Task<string> upgrade) => SharedHttp.AnswerFor(Host, async (request, cancellation) =>
        request.RequestUri.AbsolutePath.EndsWith("/app_upgrade_config.json")
            ? new(HttpStatusCode.OK) { Content = new StringContent(await upgrade.WaitAsync(cancellation)) }
            : new(HttpStatusCode.NotFound));
}
