/*
 * Keeps an on/off state, shows it through an optional mark and, within a group, keeps other
 * toggles off. Clicks and the property both end in Set, which asks the group before going off,
 * stores the state, and has the group switch off the rest before raising the event. Toggles join
 * the group's list in Connect and leave it in Disconnect, so inactive ones do not count.
 */
using Engine.Objects;
using Engine.Running;

namespace Engine.Interface;

/// <summary>A control that is on or off and changes with each click.</summary>
public class Toggle : Selectable, IPointerClick
{
    [Field] private bool isOn;
    [Field(Optional = true)] private SceneObject mark;
    [Field(Optional = true)] private ToggleGroup group;

    /// <summary>Raised with the new state after every change.</summary>
    public event Action<bool> ValueChanged;

    /// <summary>
    /// Hides the inherited IsOn, which tells whether the behaviour is turned on, not the toggle's
    /// state.
    /// </summary>
    public new bool IsOn
    {
        get => isOn;
        set => Set(value, true);
    }

    /// <summary>Toggles of one group go off when another goes on.</summary>
    public ToggleGroup Group
    {
        get => group;
        set
        {
            if (group != null) group.Remove(this);
            group = value;
            // An inactive toggle only remembers the group; Connect adds it later.
            if (group != null && IsActiveAndEnabled) group.Add(this);
        }
    }

    public void SetWithoutEvent(bool value) => Set(value, false);

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (IsUsable) IsOn = !isOn;
    }

    internal override void Connect()
    {
        base.Connect();
        if (group != null) group.Add(this);
        ShowMark();
    }

    internal override void Disconnect()
    {
        if (group != null) group.Remove(this);
        base.Disconnect();
    }

    private void Set(bool value, bool raise)
    {
        // Going off is refused while the toggle is active and its group needs it: with allowsNone
        // false and no other toggle on, a click on the lit one changes nothing.
        if (isOn == value || !value && group != null && IsActiveAndEnabled && !group.MayGoOff(this)) return;
        // Stored before the others are switched off, as each of them asks MayGoOff, which must
        // find this one on.
        isOn = value;
        ShowMark();
        if (value && group != null) group.SwitchOffOthers(this);
        if (raise) Guard.CallEach(ValueChanged, isOn);
    }

    private void ShowMark()
    {
        if (mark != null) mark.SetActive(isOn);
    }
}

/// <summary>Lets at most one of its toggles be on.</summary>
public sealed class ToggleGroup : Behaviour
{
    [Field] private bool allowsNone;

    private readonly List<Toggle> toggles = [];

    /// <summary>Whether the player may switch the last one off.</summary>
    public bool AllowsNone { get => allowsNone; set => allowsNone = value; }

    public IEnumerable<Toggle> ActiveToggles => toggles.Where(static toggle => toggle.IsOn);

    internal void Add(Toggle toggle)
    {
        if (!toggles.Contains(toggle)) toggles.Add(toggle);
        // A toggle that joins while on wins over those already there.
        if (toggle.IsOn) SwitchOffOthers(toggle);
    }

    internal void Remove(Toggle toggle) => toggles.Remove(toggle);

    internal bool MayGoOff(Toggle toggle) => allowsNone || toggles.Exists(other => other != toggle && other.IsOn);

    internal void SwitchOffOthers(Toggle chosen)
    {
        // Goes through a copy, since listeners called by the change may add or remove toggles.
        foreach (Toggle other in toggles.ToArray())
            if (other != chosen) other.IsOn = false;
    }
}
