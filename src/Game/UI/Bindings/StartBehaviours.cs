using Game.Variables.Commands;

namespace Game.UI.Bindings;

/// <summary>Gives a signal when its object begins.</summary>
public sealed class EventOnStart : Behaviour
{
    [Field] private ScriptableEvent eventToSend;

    protected override void Begin() => eventToSend.Trigger();
}

/// <summary>Switches its object off once everything on it has been set up.</summary>
public sealed class HideOnStart : Behaviour
{
    protected override void Begin() => SceneObject.SetActive(false);
}
