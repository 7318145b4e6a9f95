using Engine.Objects;

namespace Engine.Interface;

/// <summary>Fades, or shuts off, everything at and below its object.</summary>
public sealed class CanvasGroup : InterfaceBehaviour
{
    [Field] private float alpha = 1;
    [Field] private bool interactable = true;
    [Field] private bool blocksPointer = true;
    [Field] private bool ignoreParentGroups;

    public float Alpha
    {
        get => alpha;
        set => alpha = Math.Clamp(value, 0, 1);
    }

    /// <summary>Whether the controls inside can be used.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            TellControls();
        }
    }

    /// <summary>Whether presses land on what is inside. Otherwise they go through to what lies behind.</summary>
    public bool BlocksPointer
    {
        get => blocksPointer;
        set => blocksPointer = value;
    }

    public bool IgnoreParentGroups
    {
        get => ignoreParentGroups;
        set
        {
            if (ignoreParentGroups == value) return;
            ignoreParentGroups = value;
            TellControls();
        }
    }

    /// <summary>Whether the groups at and above a place leave its controls usable.</summary>
    internal static bool AllowsUse(Transform place)
    {
        for (; place is not null; place = place.Parent)
        {
            if (place is not UIRect { CanvasGroup: { } group }) continue;
            if (!group.interactable) return false;
            if (group.ignoreParentGroups) return true;
        }
        return true;
    }

    internal override void Connect()
    {
        UIRect.CanvasGroup = this;
        if (!interactable) TellControls();
    }

    internal override void Disconnect()
    {
        if (UIRect.CanvasGroup == this) UIRect.CanvasGroup = null;
        if (!interactable) TellControls();
    }

    private void TellControls()
    {
        if (!IsInitialized) return;
        foreach (Selectable control in GetComponentsInChildren<Selectable>()) control.GroupsChanged();
    }
}
