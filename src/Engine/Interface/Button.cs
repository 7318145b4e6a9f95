using Engine.Objects;

namespace Engine.Interface;

/// <summary>A control that does something when it is clicked.</summary>
public class Button : Selectable, IPointerClick
{
    [Field] private AuthoredEvent onClick = new();

    /// <summary>What a click calls.</summary>
    public AuthoredEvent OnClick => onClick;

    public virtual void OnPointerClick(PointerEvent pointer) => Press();

    /// <summary>Does what a click does, if the player could click.</summary>
    public void Press()
    {
        if (IsUsable) onClick.Invoke();
    }
}
