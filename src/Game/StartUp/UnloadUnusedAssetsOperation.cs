using System.Collections;
using Game.App;

namespace Game.StartUp;

/// <summary>Gives back the memory of what the last scene left behind, without holding up a frame.</summary>
public sealed class UnloadUnusedAssetsOperation : LoadOperation
{
    protected override IEnumerator LoadInternalEnumerator()
    {
        yield return Task.Run(static () => GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false));
    }
}
