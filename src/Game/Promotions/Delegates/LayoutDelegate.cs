using Engine.Scenes;
using Game.Promotions.Displays;
using Game.Promotions.Offers;

namespace Game.Promotions.Delegates;

/// <summary>Names the display types, and decides which components may show something at the same time.</summary>
public interface ILayoutDelegate
{
    Type GetPromotionDisplayEnumType();

    bool CanShowPromotionDisplayForComponent(IPromotionComponent component);

    void ComponentWillShowDisplay(IPromotionComponent component);

    void ComponentClosedDisplay(IPromotionComponent component);

    /// <summary>Lets those that had to wait try again.</summary>
    void RefreshPromotionComponents();
}

public abstract class PromoLayoutDelegate : ILayoutDelegate
{
    public virtual Type GetPromotionDisplayEnumType() => typeof(DefaultPromotionLayout);

    public abstract bool CanShowPromotionDisplayForComponent(IPromotionComponent component);

    public virtual void ComponentWillShowDisplay(IPromotionComponent component) { }

    public virtual void ComponentClosedDisplay(IPromotionComponent component) { }

    public virtual void RefreshPromotionComponents()
    {
        foreach (PromotionComponent component in GetIPromotionComponents().OfType<PromotionComponent>()) component.Refresh();
    }

    /// <summary>Only those below the scene's last root object count.</summary>
    protected virtual List<IPromotionComponent> GetIPromotionComponents() =>
        SceneManager.ActiveScene.Roots is [.., { } last]
            ? last.GetComponentsInChildren<IPromotionComponent>().FindAll(static found => found is not Behaviour { Enabled: false })
            : [];
}

/// <summary>Popups and carousels never stand above each other.</summary>
public sealed class DefaultPromotionLayoutDelegate : PromoLayoutDelegate
{
    public override bool CanShowPromotionDisplayForComponent(IPromotionComponent component) =>
        !IsExclusive(component) || !GetIPromotionComponents().Exists(other => other != component && IsExclusive(other) && other.IsShowingDisplay);

    private static bool IsExclusive(IPromotionComponent component) => component is CyclicTable or SingleDisplayComponent;
}
