namespace Game.Variables.Registration;

/// <summary>Puts a component of its own scene object into a variable for as long as the object lives.</summary>
public abstract class RegisterComponentVariable<TComponent, TVariable> : Behaviour
    where TComponent : class
    where TVariable : Variable<TComponent>
{
    [Field] private TVariable componentVariable;

    private TComponent component;

    protected override void Initialize()
    {
        component = GetComponent<TComponent>();
        componentVariable.Value = component;
    }

    protected override void Teardown()
    {
        // A newer object may have taken the place meanwhile.
        if (ReferenceEquals(componentVariable.Value, component)) componentVariable.ResetVariable();
    }
}
