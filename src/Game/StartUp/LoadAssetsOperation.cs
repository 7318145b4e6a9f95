using System.Collections;
using Game.App;
using Game.Core.Bootstrap;

namespace Game.StartUp;

/// <summary>Starts assets and makes lasting objects, each time it runs.</summary>
public sealed class LoadAssetsOperation : LoadOperation
{
    [Field] private SceneObject[] preloadedTemplates = [];
    [Field] private PreloadedAsset[] preloadedAssets = [];

    protected override IEnumerator LoadInternalEnumerator()
    {
        PreloadedAsset.StartAll(preloadedAssets, preloadedTemplates);
        yield break;
    }
}
