using System.Collections;
using Game.App;

namespace Game.Map.Tours;

/// <summary>Takes the strip out of a map that is about to be loaded anew.</summary>
public sealed class PrepareSagamapToReload : LoadOperation
{
    protected override IEnumerator LoadInternalEnumerator()
    {
        foreach (SceneObject slice in Loaded.All<SceneObject>())
            if (slice.Tag == "SagaMapTourSlice") Destroy(slice);
        yield break;
    }
}
