using System.Collections;
using Game.App;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.StartUp;

/// <summary>Tells that progress came from the cloud, once the game has started anew with it.</summary>
public sealed class LoadRemoteCloudSyncOperation : LoadOperation
{
    [Field] private BoolVariable shouldTriggerRemoteCloudSync;
    [Field] private ScriptableEvent FinishedRemoteCloudSync;

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (!shouldTriggerRemoteCloudSync.Value) yield break;
        FinishedRemoteCloudSync.Trigger();
        shouldTriggerRemoteCloudSync.Value = false;
    }
}
