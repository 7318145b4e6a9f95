using Engine.Interface;
using Game.States;

namespace Game.UI.Popups;

/// <summary>Lets the back key press the button beside it, in a popup that cannot simply be closed but has a harmless way on.</summary>
public sealed class BackKeyButton : Behaviour
{
    protected override void Activate() =>
        GetComponentInParent<Popup>().StateIdentifier.Subscribe(WhileActive, StateEventType.OnUserPressEscape, GetComponent<Button>().Press);
}
