using Game.Variables.Commands;

namespace Game.UI.Bindings;

/// <summary>Switches its object on and off by signals.</summary>
public sealed class ActivateOnTrigger : Behaviour
{
    [Field] private bool startHidden = true;
    [Field] private ScriptableEvent activateTrigger;
    [Field] private ScriptableEvent deactivateTrigger;

    protected override void Initialize()
    {
        if (activateTrigger != null) activateTrigger.OnTriggered += Show;
        if (deactivateTrigger != null) deactivateTrigger.OnTriggered += Hide;
        SceneObject.SetActive(!startHidden);
    }

    protected override void Teardown()
    {
        if (activateTrigger != null) activateTrigger.OnTriggered -= Show;
        if (deactivateTrigger != null) deactivateTrigger.OnTriggered -= Hide;
    }

    private void Show() => SceneObject.SetActive(true);
    private void Hide() => SceneObject.SetActive(false);
}
