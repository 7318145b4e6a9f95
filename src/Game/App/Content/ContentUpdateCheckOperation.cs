using System.Collections;
using Engine.Scenes;
using Game.Variables;

namespace Game.App.Content;

/// <summary>Leads the game to the install scene if new content waits there.</summary>
public sealed class ContentUpdateCheckOperation : LoadOperation
{
    [Field] private BoolVariable pendingUpdatesReadyToInstall;
    [Field] private SceneIdentifier installScene;
    /// <summary>Set when the player's groups changed: the tables are loaded anew on the same way.</summary>
    [Field] private BoolVariable hasUserPropertiesToLoad;

    private bool simulateContentUpdate;

    public bool HasPendingUpdates() => simulateContentUpdate || pendingUpdatesReadyToInstall.Value;

    /// <summary>Has the game go through the install scene without new content, for tests.</summary>
    public void ToggleContentUpdate() => simulateContentUpdate = !simulateContentUpdate;

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (!HasPendingUpdates()) yield break;
        hasUserPropertiesToLoad.Value = false;
        Log.Info("Content updates pending install detected... redirecting to install scene.");
        SceneManager.Load(installScene.Name);
    }
}
