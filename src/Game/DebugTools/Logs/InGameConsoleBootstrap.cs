using System.Globalization;
using System.Net;
using System.Runtime.InteropServices;
using Game.Configuration;
using Game.Core.Bootstrap;
using Game.Variables;

namespace Game.DebugTools.Logs;

/// <summary>Brings up the log console, and mails what it holds.</summary>
public sealed class InGameConsoleBootstrap : AssetServiceBase
{
    /// <summary>The address reaches the mail program on a command line, and the shortest of those holds 8191 characters.</summary>
    private const int LongestAddress = 8000;

    [Field] private LogConsole consolePrefab;
    [Field] private string forwardEmail = "";
    [Field] private EnvironmentVariable currentEnvironment;
    [Field] private IntVariable buildNumber, contentBuildNumber;

    private LogConsole consoleInstance;

    public static string EscapeURL(string text) => WebUtility.UrlEncode(text).Replace("+", "%20");

    public override void Initialize()
    {
        consoleInstance = Instantiate(consolePrefab);
        KeepAcrossScenes(consoleInstance.SceneObject);
    }

    /// <summary>A log that is too long loses its beginning.</summary>
    public void ForwardLogByEmail()
    {
        string subject = $"Device: {Environment.MachineName} Model: {RuntimeInformation.OSDescription} Environment:{currentEnvironment.Value} "
            + $"Build Number: {buildNumber.Value} Content Number: {contentBuildNumber.Value} Date:{Clock.UtcNow.ToString(CultureInfo.InvariantCulture)}";
        string log = consoleInstance.GetAllLogs();
        while (AddressOf(subject, log).Length > LongestAddress && log != "") log = log[(log.Length / 10 + 1)..];
        Application.OpenAddress(AddressOf(subject, log));
    }

    private string AddressOf(string subject, string log) => $"mailto:{forwardEmail}?subject={EscapeURL(subject)}&body="
        + EscapeURL($"\n\n\n-----------------LOG------------------\n\n\n{log}\n\n-------------END OF LOG------------------\n");
}
