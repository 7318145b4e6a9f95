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

    /// <summary>Whether the controls inside can be used. They look the same either way.</summary>
    public bool Interactable { get => interactable; set => interactable = value; }
    /// <summary>Keeps the controls from being used while something lies above them, whatever <see cref="Interactable"/> says.</summary>
    public bool IsCovered { get; set; }
    /// <summary>Whether presses land on what is inside. Otherwise they go through to what lies behind.</summary>
    public bool BlocksPointer { get => blocksPointer; set => blocksPointer = value; }
    public bool IgnoreParentGroups { get => ignoreParentGroups; set => ignoreParentGroups = value; }

    /// <summary>Whether the groups at and above a place leave its controls usable.</summary>
    internal static bool AllowsUse(Transform place)
    {
        for (; place is not null; place = place.Parent)
        {
            if (place is not UIRect { CanvasGroup: { } group }) continue;
            if (!group.interactable || group.IsCovered) return false;
            if (group.ignoreParentGroups) return true;
        }
        return true;
    }

    /// <summary>Whether a group at or above a place is covered.</summary>
    internal static bool IsCoveredAt(Transform place)
    {
        for (; place is not null; place = place.Parent)
            if (place is UIRect { CanvasGroup.IsCovered: true }) return true;
        return false;
    }

    internal override void Connect() => UIRect.CanvasGroup = this;

    internal override void Disconnect()
    {
        if (UIRect.CanvasGroup == this) UIRect.CanvasGroup = null;
    }
}
