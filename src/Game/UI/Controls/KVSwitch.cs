using System.Numerics;
using Engine.Animation;
using Engine.Interface;

namespace Game.UI.Controls;

/// <summary>Is on or off; a click moves its knob to the other end of the track.</summary>
public sealed class KVSwitch : Selectable, IPointerClick
{
    private const float SlideSeconds = 0.14f;

    [Field] private bool isOn;
    /// <summary>The knob, held by the end of the track at which it stands.</summary>
    [Field] private UIRect switchVisual;
    /// <summary>The knob's picture, which follows it after a click.</summary>
    [Field(Optional = true)] private UIRect slidingKnob;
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
        if (!IsUsable) return;
        Vector3 before = switchVisual.LocalPosition;
        IsOn = !isOn;
        if (slidingKnob == null) return;
        slidingKnob.AnchoredPosition += new Vector2(before.X - switchVisual.LocalPosition.X, 0);
        Tween.KillAll(slidingKnob);
        slidingKnob.SlideToX(0, SlideSeconds).WithEase(Ease.QuadOut);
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
