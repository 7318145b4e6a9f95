/*
 * Gives the image activeColor while the followed flag is true and inactiveColor while it is false,
 * starting to follow in Begin; both are white unless set.
 */
using Engine.Drawing;
using Engine.Interface;
using Game.Variables;

namespace Game.UI.Bindings;

/// <summary>Colours an image by a flag.</summary>
public sealed class ChangeImageColorOnBool : Behaviour
{
    [Field] private Image image;
    [Field] private BoolVariable boolTracker;
    [Field] private Color activeColor = Color.White;
    [Field] private Color inactiveColor = Color.White;

    protected override void Begin() => boolTracker.Follow(this, OnBoolValueChanged);

    private void OnBoolValueChanged(bool value) => image.Color = value ? activeColor : inactiveColor;
}
