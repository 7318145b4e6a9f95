namespace Game.Variables.Commands;

/// <summary>A command with a switch. Whoever runs it looks at the switch first.</summary>
public class ConditionalCommand : DataAsset
{
    [Field] private BoolVariable isActive;
    [Field] private Command command;

    public bool IsActive
    {
        get => isActive.Value;
        set => isActive.Value = value;
    }

    /// <summary>Runs the command whether or not it is switched on.</summary>
    public void ExecuteCommand() => command.Execute();
}
