using Engine.Interface;

namespace Game.UI.Buttons;

/// <summary>Tells when a press on its object begins, and when it ends.</summary>
public sealed class PressArea : Behaviour, IPointerDown, IPointerUp
{
    [Field] private AuthoredEvent onDown = new();
    [Field] private AuthoredEvent onUp = new();

    public void OnPointerDown(PointerEvent pointer) => onDown.Invoke();
    public void OnPointerUp(PointerEvent pointer) => onUp.Invoke();
}
