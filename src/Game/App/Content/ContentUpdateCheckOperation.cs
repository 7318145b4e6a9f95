using System.Collections;
using Engine.Scenes;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.App.Content;

/// <summary>Leads the game to the install scene if new content waits there.</summary>
public sealed class ContentUpdateCheckOperation : LoadOperation
{
    [Field] private BoolVariable pendingUpdatesReadyToInstall;
    [Field] private SceneIdentifier installScene;
    [Field] private ScriptableEvent installPendingUpdatesEvent;
    /// <summary>Set when the player's groups changed. Cleared here, as the tables are loaded anew after an install.</summary>
    [Field] private BoolVariable hasUserPropertiesToLoad;

    private bool simulateContentUpdate;

    public bool HasPendingUpdates() => simulateContentUpdate || pendingUpdatesReadyToInstall.Value;

    /// <summary>Has the game go through the install scene without new content, once, for tests.</summary>
    public void ToggleContentUpdate()
    {
        simulateContentUpdate = !simulateContentUpdate;
        installPendingUpdatesEvent.Subscribe(this, () => simulateContentUpdate = false);
    }

    /// <summary>Sets out for the install scene if new content waits there.</summary>
    public bool TryLeadToInstall()
    {
        if (!HasPendingUpdates()) return false;
        hasUserPropertiesToLoad.Value = false;
        Log.Info("Content updates pending install detected... redirecting to install scene.");
        SceneManager.Load(installScene.Name);
        return true;
    }

    protected override IEnumerator LoadInternalEnumerator()
    {
        TryLeadToInstall();
        yield break;
    }
}
