/*
 * Runs content updates from start to install and passes their state on through shared variables.
 * Initialize starts KVAddressables with this object as its listener, and the listener calls then
 * set Initialized, the version in use and the debug log. A finished download is only kept and
 * flagged. ContentUpdateCheckOperation reads that flag to lead to the install scene, where the
 * event triggered by ContentUpdateInstallOperation ends in InstallPendingUpdates.
 */
using System.Globalization;
using System.Text;
using Game.Configuration;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.App.Content;

/// <summary>Downloads newer content while the player plays, and installs it when a change of scene makes room for it.</summary>
public sealed class KVAddressablesController : DataAsset, IGlobalAddressablesListener
{
    [Field] private EnvironmentVariable environmentVariable;
    [Field] private IntVariable playerBuildNumber;
    [Field] private IntVariable contentBuildNumber;
    [Field] private KVAddressablesContentToDownloadOnBackground contentToDownloadOnBackground;
    [Field] private BoolVariable pendingUpdatesReadyToInstall;
    [Field] private ScriptableEvent installPendingUpdatesEvent;
    /// <summary>For the debug menu.</summary>
    [Field] private StringVariable kvAddressablesDebugLog;

    private readonly StringBuilder log = new();
    /// <summary>
    /// Never cleared, so a start that failed is not tried again.
    /// </summary>
    private Task starting;
    private ContentDownloadOperationResult latestContentDownloadOperationResult;

    /// <summary>Whether the content is there to be used.</summary>
    public bool Initialized { get; private set; }
    /// <summary>Whether it will never be.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Starts once, however often it is called.</summary>
    public void Initialize()
    {
        if (starting != null) return;
        installPendingUpdatesEvent.OnTriggered += InstallPendingUpdates;
        starting = Start(new(
            environmentVariable.Value.ToString(),
            environmentVariable.Settings.KVAddressablesRemoteLoadUrl,
            playerBuildNumber.Value.ToString(CultureInfo.InvariantCulture)));
    }

    public void InstallPendingUpdates()
    {
        // The event also comes after a simulated update, when there may be no result to install.
        if (!pendingUpdatesReadyToInstall.Value) return;
        // Lowered before the install, so a second trigger does not install the same result again.
        pendingUpdatesReadyToInstall.Value = false;
        latestContentDownloadOperationResult.InstallContent();
    }

    void IGlobalAddressablesListener.OnInitialized(int version, bool isFastMode)
    {
        // In fast mode the build number keeps its former value.
        if (!isFastMode) contentBuildNumber.Value = version;
        Initialized = true;
        Note($"Content {version}");
    }

    void IGlobalAddressablesListener.OnStartedCheckingForUpdates()
    {
    }

    void IGlobalAddressablesListener.OnFinishedCheckingForUpdates(bool isNewContentAvailable, int newVersion)
    {
        if (isNewContentAvailable) Note($"Downloading {newVersion}");
    }

    /// <summary>
    /// Written past the log, so each report replaces the one before and the next note drops it.
    /// </summary>
    void IGlobalAddressablesListener.OnDownloadProgress(int newVersion, IReadOnlyList<string> bundles, float progress) =>
        kvAddressablesDebugLog.Value = $"{log}{newVersion}: {progress:P0} {string.Join(", ", bundles)}";

    void IGlobalAddressablesListener.OnContentDownloadFinished(ContentDownloadOperationResult result)
    {
        // Kept before the flag goes up, since whoever sees the flag may install at once.
        latestContentDownloadOperationResult = result;
        pendingUpdatesReadyToInstall.Value = true;
        Note($"Downloaded {result.Version}");
    }

    void IGlobalAddressablesListener.OnNewContentInstalled(int version)
    {
        contentBuildNumber.Value = version;
        Note($"Installed {version}");
    }

    private async Task Start(EnvironmentConfig config)
    {
        try
        {
            await KVAddressables.InitializeAsync(config, contentToDownloadOnBackground.KeysOrLabels, this);
        }
        catch (Exception fault)
        {
            // Nothing here awaits the task, so the fault is logged and HasFailed tells those who
            // wait for Initialized.
            Log.Exception(fault);
            HasFailed = true;
        }
    }

    private void Note(string message)
    {
        log.Append($"{Clock.LocalNow:mm:ss.fff}: {message}\n");
        kvAddressablesDebugLog.Value = log.ToString();
    }
}
