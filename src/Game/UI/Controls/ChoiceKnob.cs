/*
 * Joins the child toggles into one ToggleGroup and moves the knob to the chosen one. Follow runs
 * when a toggle changes and once from Begin, recolours the labels and moves the knob through
 * Place, with place holding its position in units of one choice.
 */
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;

namespace Game.UI.Controls;

/// <summary>Makes one group of the toggles below it, which share the width, and slides a knob beneath the one that is on.</summary>
public sealed class ChoiceKnob : Behaviour
{
    private const float SlideSeconds = 0.14f;

    [Field] private UIRect knob;
    [Field] private Color chosenColor, otherColor;

    private Toggle[] choices;
    private float? place;

    protected override void Initialize()
    {
        choices = [.. GetComponentsInChildren<Toggle>()];
        foreach (Toggle choice in choices)
        {
            choice.Group = GetComponent<ToggleGroup>();
            choice.ValueChanged += Follow;
        }
    }

    protected override void Begin() => Follow(true);

    private void Follow(bool isOn)
    {
        int chosen = Array.FindIndex(choices, static choice => choice.IsOn);
        // The toggle going off reports a change as well; only the one going on moves the knob.
        if (!isOn || chosen < 0) return;
        foreach (Toggle choice in choices) choice.GetComponentInChildren<Label>().Color = choice.IsOn ? chosenColor : otherColor;
        Tween.KillAll(this);
        // With no place yet, the knob is set down without a slide.
        if (place is { } from) Tween.Value(from, chosen, SlideSeconds, Place).WithEase(Ease.QuadOut).OwnedBy(this);
        else Place(chosen);
    }

    private void Place(float at)
    {
        place = at;
        // Of three choices, index 1 spans the anchors from 1/3 to 2/3.
        knob.AnchorMin = new(at / choices.Length, 0);
        knob.AnchorMax = new((at + 1) / choices.Length, 1);
    }
}
