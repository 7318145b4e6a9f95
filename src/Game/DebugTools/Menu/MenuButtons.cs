/*
 * Buttons that the menu fills with a page or a command after creating them. Initialize must run
 * before OnPress, since it stores what the press acts on. A page button shows no page itself: it
 * sets currentNode, which the menu follows.
 */
using Engine.Interface;
using Game.Variables.Commands;

namespace Game.DebugTools.Menu;

/// <summary>Opens a page.</summary>
public sealed class CommandNodeButton : Behaviour
{
    [Field] private CommandNodeVariable currentNode;
    [Field] private Label textComponent;
    /// <summary>Points onward, or back for the parent page.</summary>
    [Field] private Label arrow;

    private CommandNode node;

    public void Initialize(CommandNode page)
    {
        node = page;
        textComponent.Text = page.Description;
        // The root is its own parent, so the second test keeps a button for the page on show from
        // pointing back.
        arrow.Text = page == currentNode.Value.Parent && page != currentNode.Value ? "‹" : "›";
    }

    public void OnPress() => currentNode.Value = node;
}

/// <summary>Runs a command, and says which.</summary>
public class CommandTextButton : CommandButton
{
    [Field] private Label textComponent;

    public override void Initialize(Command command)
    {
        base.Initialize(command);
        if (textComponent == null) Log.Error($"Command Text button {Name} with null textComponent");
        else if (command == null) Log.Error($"Command Text button {Name} with null command");
        else textComponent.Text = command.Description;
    }
}

public sealed class ToggleCommandButton : CommandTextButton
{
    [Field] private Toggle toggle;

    private ToggleCommand toggleCommand;

    public override void Initialize(Command command)
    {
        base.Initialize(command);
        toggleCommand = (ToggleCommand)command;
        toggle.IsOn = toggleCommand.Active;
    }

    public override void OnPress()
    {
        base.OnPress();
        // Read after the command has run, so the toggle shows the state it ended in.
        toggle.IsOn = toggleCommand.Active;
    }
}
