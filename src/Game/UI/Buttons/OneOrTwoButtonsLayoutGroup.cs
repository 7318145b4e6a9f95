/*
 * Switches between a pair of buttons arranged by a horizontal group and the primary button alone
 * at the guide's horizontal position. SetButtonLayout applies the choice and remembers it in
 * buttonLayout, from which Toggle picks the other one.
 */
using Engine.Interface;

namespace Game.UI.Buttons;

public enum ButtonLayout { One, Two }

/// <summary>Shows two buttons side by side, or one alone in its own place.</summary>
public sealed class OneOrTwoButtonsLayoutGroup : Behaviour
{
    [Field] private ButtonLayout defaultButtonLayout;
    [Field] private UIRect horizontalPositionGuide;
    [Field] private HorizontalGroup horizontalLayoutGroup;
    [Field] private UIRect primaryButton;
    [Field] private UIRect secondaryButton;

    private ButtonLayout buttonLayout;

    public void Toggle() => SetButtonLayout(buttonLayout == ButtonLayout.One ? ButtonLayout.Two : ButtonLayout.One);

    public void SetButtonLayout(ButtonLayout layout)
    {
        buttonLayout = layout;
        horizontalLayoutGroup.Enabled = layout == ButtonLayout.Two;
        secondaryButton.SceneObject.SetActive(layout == ButtonLayout.Two);
        // Comes after the group is disabled, which would otherwise be free to place the button
        // itself. Only X changes.
        if (layout == ButtonLayout.One) primaryButton.Position = primaryButton.Position with { X = horizontalPositionGuide.Position.X };
    }

    protected override void Initialize() => SetButtonLayout(defaultButtonLayout);
}
