using Engine.Drawing;
using Engine.Interface;
using Game.Levels;

namespace Game.Map.Tours;

/// <summary>Shows a button on the side where the pin has left the view: with the pin, or with the vehicle of the tour it is on.</summary>
public sealed class SideScrollButtons : Behaviour
{
    [Field] private SagaMapPlayerPin playerPin;
    [Field] private TourLayoutVariable currentTourLayout, visibleTourLayout;
    [Field] private UIRect leftScrollButton, rightScrollButton;
    [Field] private Image leftPicture, rightPicture;
    [Field] private Sprite pinPicture;
    /// <summary>How far above the pin's tip they stand.</summary>
    [Field] private float height = 60;
    [Field] private SceneObject inputBlocker;

    protected override void Update()
    {
        RelativePosition side = inputBlocker.IsActive ? RelativePosition.Current : playerPin.GetPositionRelativeToView();
        Show(leftScrollButton, leftPicture, side == RelativePosition.Previous);
        Show(rightScrollButton, rightPicture, side == RelativePosition.Next);
    }

    private void Show(UIRect button, Image picture, bool isShown)
    {
        button.SceneObject.SetActive(isShown);
        if (!isShown) return;
        button.AnchoredPosition = button.AnchoredPosition with { Y = playerPin.Position.Y + height };
        picture.Sprite = currentTourLayout.Value == visibleTourLayout.Value ? pinPicture : currentTourLayout.Value.Vehicle;
    }
}
