namespace Game.Core.Bootstrap;

/// <summary>An asset with work to do before any screen needs it.</summary>
public abstract class PreloadedAsset : DataAsset
{
    public abstract void Initialize();

    /// <summary>Starts some assets, then makes of each template an object that outlasts the scenes.</summary>
    public static void StartAll(PreloadedAsset[] assets, SceneObject[] templates)
    {
        foreach (PreloadedAsset asset in assets) asset.Initialize();
        foreach (SceneObject template in templates) KeepAcrossScenes(Instantiate(template));
    }
}
