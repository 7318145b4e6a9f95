namespace Game.Variables.Registration;

/// <summary>Lets buttons and animations switch a flag.</summary>
public class ExposeBoolVariable : Behaviour
{
    [Field] private BoolVariable variable;

    public new void Activate() => variable.Value = true;

    public new void Deactivate() => variable.Value = false;
}
