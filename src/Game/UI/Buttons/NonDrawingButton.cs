using Engine.Interface;

namespace Game.UI.Buttons;

/// <summary>An area without a picture that can be clicked.</summary>
public sealed class NonDrawingButton : InterfaceBehaviour, IPointerClick
{
    public event Action<PointerEvent> OnClicked;

    public void OnPointerClick(PointerEvent pointer) => Guard.CallEach(OnClicked, pointer);
}
