using Game.Variables;
using Game.Variables.Commands;

namespace Game.DebugTools.Menu;

/// <summary>A page of the debug menu.</summary>
public class CommandNode : DataAsset
{
    [Field] private string description = "";
    [Field] private List<CommandNode> nodes = [];
    [Field] private List<Command> commands = [];

    /// <summary>The root is its own parent.</summary>
    public CommandNode Parent { get; private set; }

    public virtual string Description => string.IsNullOrEmpty(description) ? Name : description;
    public virtual IReadOnlyList<CommandNode> Nodes => nodes;
    public virtual IReadOnlyList<Command> Commands => commands;

    /// <summary>Also tells every page below who its parent is.</summary>
    public void SetParent(CommandNode parent)
    {
        Parent = parent;
        foreach (CommandNode node in Nodes) node.SetParent(this);
    }

    public void SetDescription(string text) => description = text;
    public void AddCommand(Command command) => commands.Add(command);
}

public sealed class CommandNodeVariable : Variable<CommandNode>;

/// <summary>A page with a copy of one command for each of several values.</summary>
public abstract class GeneratedCommandNode<TCommand, TValue> : CommandNode where TCommand : Command
{
    [Field] private TCommand command;

    private readonly Dictionary<TValue, TCommand> copies = [];

    public sealed override IReadOnlyList<Command> Commands => [.. Values.Select(CopyFor)];

    protected abstract IEnumerable<TValue> Values { get; }

    protected abstract void Prepare(TCommand copy, TValue value);

    private TCommand CopyFor(TValue value)
    {
        if (copies.TryGetValue(value, out TCommand copy)) return copy;
        copies[value] = copy = Copy(command);
        Prepare(copy, value);
        copy.Name = copy.Description;
        return copy;
    }
}

/// <summary>A page with one button for each value that a variable can be given.</summary>
public abstract class ChangeVariableCommandNode<TCommand, TVariable, TValue> : GeneratedCommandNode<TCommand, TValue>
    where TCommand : ChangeVariableCommand<TVariable, TValue> where TVariable : Variable<TValue>
{
    [Field] private TValue[] values = [];

    protected override IEnumerable<TValue> Values => values;

    protected override void Prepare(TCommand copy, TValue value) => copy.IntendedValue = value;
}
