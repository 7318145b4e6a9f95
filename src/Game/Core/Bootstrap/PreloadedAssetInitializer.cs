using Engine.Scenes;

namespace Game.Core.Bootstrap;

/// <summary>Starts its assets and makes its lasting objects when the first scene has loaded.</summary>
public sealed class PreloadedAssetInitializer : DataAsset
{
    [Field] private SceneObject[] preloadedTemplates = [];
    [Field] private PreloadedAsset[] preloadedAssets = [];

    private bool initialized;

    /// <summary>Does its work once in a run. A failing asset ends it.</summary>
    public void InitializeAssets()
    {
        if (initialized) return;
        initialized = true;
        PreloadedAsset.StartAll(preloadedAssets, preloadedTemplates);
    }

    protected override void OnAssetEnabled() => SceneManager.Loaded += OnSceneLoaded;
    protected override void OnAssetDisabled() => SceneManager.Loaded -= OnSceneLoaded;

    private void OnSceneLoaded(Scene scene, SceneMode mode) => InitializeAssets();
}
