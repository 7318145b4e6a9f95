namespace Game.Variables.Commands;

/// <summary>Runs a command when its button is pressed.</summary>
public class CommandButton : Behaviour
{
    [Field] private Command command;

    protected Command Command => command;

    /// <summary>Replaces the command, for buttons built while the game runs.</summary>
    public virtual void Initialize(Command command) => this.command = command;

    public virtual void OnPress()
    {
        if (command == null)
        {
            Log.Error("Command doesn't have a scriptable object to call during OnPress");
            return;
        }
        command.Execute();
    }
}
