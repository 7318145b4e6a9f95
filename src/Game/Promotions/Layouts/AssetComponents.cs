using Engine.Drawing;
using Engine.Interface;

namespace Game.Promotions.Layouts;

/// <summary>Shows something that is loaded by its name. It counts as filled also when nothing came.</summary>
public abstract class AssetComponent : ReloadableComponent
{
    [Field] private string assetName = "";
    [Field] private string assetBundleName = "";

    public void SetAssetName(string name) => assetName = name;

    public void SetAssetBundleName(string name) => assetBundleName = name;

    protected override void Deactivate() => PromoManager.Instance.DeliveryDelegate.UnloadGameAsset(assetBundleName, assetName);

    protected void Load<T>(Action<T> show) where T : EngineObject
    {
        string asked = assetName;
        PromoManager.Instance.DeliveryDelegate.LoadGameAsset<T>(assetBundleName, asked, asset =>
        {
            if (this == null || asked != assetName) return;
            if (asset != null) show(asset);
            IsReady = true;
        });
    }
}

/// <summary>Gives the image beside it its picture.</summary>
public sealed class SpriteAssetComponent : AssetComponent
{
    public override void ReloadComponent() => Load<Sprite>(picture => GetComponent<Image>().Sprite = picture);
}

/// <summary>Holds a copy of a template.</summary>
public sealed class PrefabAssetComponent : AssetComponent
{
    private SceneObject copy;

    public override void ReloadComponent() => Load<SceneObject>(template =>
    {
        Destroy(copy);
        copy = Instantiate(template, Transform);
    });
}
