/*
 * Sets its object's starting state from startHidden, and shows or hides it whenever one of two
 * optional events is raised. Initialize subscribes before it sets that state, and an event left
 * empty is skipped.
 */
using Game.Variables.Commands;

namespace Game.UI.Bindings;

/// <summary>Switches its object on and off by signals.</summary>
public sealed class ActivateOnTrigger : Behaviour
{
    [Field] private bool startHidden = true;
    [Field(Optional = true)] private ScriptableEvent activateTrigger;
    [Field(Optional = true)] private ScriptableEvent deactivateTrigger;

    protected override void Initialize()
    {
        if (activateTrigger != null) activateTrigger.Subscribe(this, Show);
        if (deactivateTrigger != null) deactivateTrigger.Subscribe(this, Hide);
        SceneObject.SetActive(!startHidden);
    }

    private void Show() => SceneObject.SetActive(true);
    private void Hide() => SceneObject.SetActive(false);
}
