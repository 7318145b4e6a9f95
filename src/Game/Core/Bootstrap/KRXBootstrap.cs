/*
 * Starts the services listed in BootstrapSettings and, where debug tools are present, a second
 * list named "DebugServices" after them.
 */
using Engine.Content;

namespace Game.Core.Bootstrap;

/// <summary>Brings the game's services to life.</summary>
[StartHooks]
public static class KRXBootstrap
{
    private static readonly PerRun<bool> initialized = new();

    /// <summary>Starts all services, once in a run.</summary>
    [AfterFirstScene]
    public static void Initialize()
    {
        if (initialized.Value) return;
        // Set before the work begins, so a start that throws is not repeated by a later call.
        initialized.Value = true;
        if (BootstrapSettings.Instance != null) BootstrapSettings.Instance.Initialize();
        else Log.Warning("The game has no services: content lacks the asset \"BootstrapSettings\".");
        if (Application.HasDebugTools) Library.Get<BootstrapSettings>("DebugServices").Initialize();
    }
}
