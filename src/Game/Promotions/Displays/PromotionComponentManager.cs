using System.Numerics;
using Engine.Interface;

namespace Game.Promotions.Displays;

/// <summary>Puts the displays of the <see cref="PromotionComponent"/> beside it on screen, and takes them away.</summary>
public abstract class PromotionComponentManager : Behaviour
{
    [Field] private Transform displayPlaceholderTransform;

    protected PromotionComponent Component => GetComponent<PromotionComponent>();

    public virtual void ShowDisplay(SceneObject display)
    {
        Place(display);
        PromoManager.Instance.LayoutDelegate.ComponentWillShowDisplay(Component);
    }

    /// <summary>The display goes out of sight; it is the component's to destroy.</summary>
    public virtual void RemoveDisplay(SceneObject display)
    {
        display.SetActive(false);
        PromoManager.Instance.LayoutDelegate.ComponentClosedDisplay(Component);
    }

    protected void Place(SceneObject display)
    {
        display.Transform.SetParent(displayPlaceholderTransform, keepWorldPlacement: false);
        display.SetActive(true);
    }

    /// <summary>Puts a copy of the component's exit button at a point of a rectangle, if it has one that can be pressed.</summary>
    protected SceneObject AddExitButton(Transform parent, Vector2 anchor, Action onPress)
    {
        if (Component.ExitButtonPrefab == null || Component.ExitButtonPrefab.GetComponent<Button>() == null) return null;
        Button button = Instantiate(Component.ExitButtonPrefab, parent).GetComponent<Button>();
        (button.UIRect.AnchorMin, button.UIRect.AnchorMax, button.UIRect.AnchoredPosition) = (anchor, anchor, default);
        button.OnClick.Add(onPress);
        return button.SceneObject;
    }
}
