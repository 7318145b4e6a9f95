using System.Numerics;
using Engine.Interface;

namespace Game.Promotions.Layouts;

/// <summary>Opens the plainest shop. The game has a popup of its own for that.</summary>
public abstract class ShopSettings : DataAsset
{
    public virtual void InstantiateShop(SceneObject template) => Instantiate(template);
}

/// <summary>A scrolling screen of offers that can be closed.</summary>
public class ShopManager : Behaviour
{
    [Field] private SceneObject shopObject;
    [Field] private ScrollView scrollRect;

    public void OnExitButtonClick() => Destroy(shopObject);

    protected override void Begin() => scrollRect.NormalizedPosition = Vector2.Zero;
}
