namespace Game.Variables.Registration;

/// <summary>Lists a component of its own scene object in an array variable for as long as the object lives.</summary>
public class RegisterArrayVariable<TComponent, TArrayVariable> : Behaviour
    where TComponent : Component
    where TArrayVariable : ArrayVariable<TComponent>
{
    [Field] private TArrayVariable componentVariable;

    private TComponent component;

    protected override void Initialize()
    {
        component = GetComponent<TComponent>();
        if (!componentVariable.Contains(component)) componentVariable.AddValue(component);
    }

    protected override void Teardown() => componentVariable.RemoveValue(component);
}
