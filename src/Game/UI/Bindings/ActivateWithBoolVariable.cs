using Game.Variables;

namespace Game.UI.Bindings;

/// <summary>Shows objects while a flag is set, or while it is not.</summary>
public sealed class ActivateWithBoolVariable : Behaviour
{
    [Field] private SceneObject[] sceneObjectsToActivate = [];
    [Field] private BoolVariable variable;
    [Field] private bool invert;

    protected override void Initialize() => variable.Follow(this, Apply);

    private void Apply(bool value)
    {
        foreach (SceneObject shown in sceneObjectsToActivate) shown.SetActive(value != invert);
    }
}
