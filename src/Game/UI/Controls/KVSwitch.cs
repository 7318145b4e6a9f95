using System.Numerics;
using Engine.Hosting;
using Engine.Interface;

namespace Game.UI.Controls;

/// <summary>Is on or off; a click moves its knob to the other end of the track.</summary>
public sealed class KVSwitch : Selectable, IPointerClick
{
    [Field] private bool isOn;
    /// <summary>The knob, held by the end of the track at which it stands.</summary>
    [Field] private UIRect switchVisual;
    /// <summary>What the track shows while it is on.</summary>
    [Field(Optional = true)] private SceneObject onVisual;

    /// <summary>Raised with the new state after every change.</summary>
    public event Action<bool> OnValueChanged;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            isOn = value;
            ApplyVisual();
            Guard.CallEach(OnValueChanged, isOn);
        }
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Primary && IsUsable) IsOn = !isOn;
    }

    protected override void Activate() => ApplyVisual();

    private void ApplyVisual()
    {
        float end = isOn ? 1 : 0;
        switchVisual.AnchorMin = new(end, switchVisual.AnchorMin.Y);
        switchVisual.AnchorMax = new(end, switchVisual.AnchorMax.Y);
        Vector2 place = switchVisual.AnchoredPosition;
        switchVisual.AnchoredPosition = place with { X = isOn ? -MathF.Abs(place.X) : MathF.Abs(place.X) };
        if (onVisual != null) onVisual.SetActive(isOn);
    }
}
