using System.Collections;
using Game.App;

namespace Game.StartUp;

/// <summary>Gives back the memory of what the last scenes left behind. That holds up a frame, so it belongs behind a dark screen.</summary>
public sealed class UnloadUnusedAssetsOperation : LoadOperation
{
    protected override IEnumerator LoadInternalEnumerator()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        yield break;
    }
}
