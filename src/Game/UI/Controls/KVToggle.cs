using Engine.Interface;

namespace Game.UI.Controls;

/// <summary>Shows one object while the toggle beside it is on, and another while it is off.</summary>
public sealed class KVToggle : Behaviour
{
    [Field] private UIRect objectOff;
    [Field] private UIRect objectOn;

    private Toggle toggle;

    protected override void Initialize()
    {
        toggle = GetComponent<Toggle>();
        toggle.ValueChanged += ValueChanged;
    }

    protected override void Activate() => ValueChanged(toggle.IsOn);
    protected override void Teardown() => toggle.ValueChanged -= ValueChanged;

    private void ValueChanged(bool value)
    {
        objectOff.SceneObject.SetActive(!value);
        objectOn.SceneObject.SetActive(value);
    }
}
