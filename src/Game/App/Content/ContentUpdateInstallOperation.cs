using System.Collections;
using Game.Variables.Commands;

namespace Game.App.Content;

/// <summary>Installs new content and lets the steps that read the old one run again.</summary>
public sealed class ContentUpdateInstallOperation : LoadOperation
{
    [Field] private ScriptableEvent installPendingUpdatesEvent;
    [Field] private LoadOperation[] operationsToBeRestarted = [];

    protected override IEnumerator LoadInternalEnumerator()
    {
        foreach (LoadOperation operation in operationsToBeRestarted) operation.ResetOperation(true);
        Log.Info("Installing updates.....");
        installPendingUpdatesEvent.Trigger();
        yield break;
    }
}
