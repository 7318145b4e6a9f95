/*
 * Lets content set a variable to a value chosen beforehand.
 */
namespace Game.Variables.Commands;

/// <summary>Assigns a fixed value to a variable.</summary>
public class ChangeVariableCommand<TVariable, TValue> : Command where TVariable : Variable<TValue>
{
    [Field] private TVariable variable;
    [Field] private TValue intendedValue;

    public TVariable Variable => variable;

    public TValue IntendedValue
    {
        get => intendedValue;
        set => intendedValue = value;
    }

    /// <summary>
    /// Goes through the Value setter, so a variable with the inherited setter tells its subscribers
    /// even when the value stays equal.
    /// </summary>
    public override void Execute() => variable.Value = intendedValue;
}

public class ChangeBoolCommand : ChangeVariableCommand<BoolVariable, bool>;
