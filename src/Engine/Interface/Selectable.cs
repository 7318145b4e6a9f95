using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>A control: something the player can point at, press and use, and that shows it.</summary>
public class Selectable : InterfaceBehaviour, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, ISelect, IDeselect
{
    [Field] private bool interactable = true;
    [Field(Optional = true)] private Graphic targetGraphic;
    [Field] private ColorBlock colors = new();

    private bool isPointerInside, isPressed, isSelected;

    /// <summary>The control's own flag. See <see cref="IsUsable"/>.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            ShowState(false);
        }
    }

    /// <summary>Whether the player can use the control: it is active, interactable, and no group above forbids it.</summary>
    public bool IsUsable => interactable && IsActiveAndEnabled && CanvasGroup.AllowsUse(Transform);

    /// <summary>The graphic that the colours tint; the one on the same object unless set.</summary>
    public Graphic TargetGraphic
    {
        get => targetGraphic != null ? targetGraphic : GetComponent<Graphic>();
        set => targetGraphic = value;
    }

    public ColorBlock Colors
    {
        get => colors;
        set
        {
            colors = value;
            ShowState(true);
        }
    }

    /// <summary>What the control looks like. A group that shuts it off for a while does not show.</summary>
    public SelectionState State =>
        !interactable ? SelectionState.Disabled
        : isPressed ? SelectionState.Pressed
        : isPointerInside ? SelectionState.Highlighted
        : isSelected ? SelectionState.Selected
        : SelectionState.Normal;

    /// <summary>Shows a state. Without a call to the base nothing is tinted.</summary>
    protected virtual void OnStateChanged(SelectionState state, bool instant)
    {
        if (TargetGraphic is { } graphic && graphic != null) graphic.CrossFadeColor(colors.Of(state), instant ? 0 : colors.FadeDuration, true, true);
    }

    /// <summary>Called when the control is switched off: undoes at once what its states did.</summary>
    protected virtual void OnStateCleared()
    {
        if (TargetGraphic is { } graphic && graphic != null) graphic.CrossFadeColor(Color.White, 0, true, true);
    }

    public virtual void OnPointerEnter(PointerEvent pointer) => Show(ref isPointerInside, true);
    public virtual void OnPointerExit(PointerEvent pointer) => Show(ref isPointerInside, false);
    public virtual void OnPointerDown(PointerEvent pointer) => Show(ref isPressed, true);
    public virtual void OnPointerUp(PointerEvent pointer) => Show(ref isPressed, false);
    public virtual void OnSelect() => Show(ref isSelected, true);
    public virtual void OnDeselect() => Show(ref isSelected, false);

    internal override void Connect() => ShowState(true);

    internal override void Disconnect()
    {
        isPointerInside = isPressed = isSelected = false;
        OnStateCleared();
    }

    private void Show(ref bool flag, bool value)
    {
        if (flag == value) return;
        flag = value;
        ShowState(false);
    }

    private void ShowState(bool instant)
    {
        if (IsOn) OnStateChanged(State, instant);
    }
}
