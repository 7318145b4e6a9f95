/*
 * Fades the listed graphics to the colour of the button's current state, and returns them to white
 * at once when the state is cleared. OnStateChanged picks the colour and scales it, and
 * StartColorTween applies it to the whole list.
 */
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Controls;

/// <summary>A button whose states tint any number of graphics, all alike.</summary>
public sealed class KVTintTransitionButton : Button
{
    [Field] private List<Graphic> graphics = [];

    /// <summary>What is tinted. It may grow and shrink at any time.</summary>
    public List<Graphic> Graphics => graphics;

    protected override void OnStateChanged(SelectionState state, bool instant)
    {
        // The disabled colour is made opaque before scaling, and states without a case take the
        // normal colour.
        Color color = state switch
        {
            SelectionState.Highlighted => Colors.Highlighted,
            SelectionState.Pressed => Colors.Pressed,
            SelectionState.Disabled => Colors.Disabled.WithAlpha(1),
            _ => Colors.Normal,
        };
        float strength = Colors.Multiplier;
        StartColorTween(color * new Color(strength, strength, strength, strength), instant);
    }

    protected override void OnStateCleared() => StartColorTween(Color.White, true);

    private void StartColorTween(Color target, bool instant)
    {
        foreach (Graphic graphic in graphics)
        {
            // An empty entry is logged and skipped, so the others are still tinted.
            if (graphic == null) Log.Error(Name + ": Graphic Reference is null");
            else graphic.CrossFadeColor(target, instant ? 0 : Colors.FadeDuration, true, true);
        }
    }
}
