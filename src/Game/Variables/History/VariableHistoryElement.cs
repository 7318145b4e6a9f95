using Game.Core.Encryption;

namespace Game.Variables.History;

/// <summary>Records the value of a variable that holds a single one.</summary>
public abstract class VariableHistoryElement<T>(Variable<T> target)
    : HistoryElement<VariableMemento<T>, Variable<T>>(target)
{
    protected override VariableMemento<T> CreateMemento() => new(Target);
}

public sealed class VariableMemento<T>(Variable<T> target) : Memento<Variable<T>>(target)
{
    /// <summary>What will be restored. It can be put right when something happens that is not to be undone.</summary>
    public T Value { get; set; } = target.Value;

    public override void LoadToTarget() => Target.Value = Value;
}

public sealed class BoolVariableHistoryElement(BoolVariable target) : VariableHistoryElement<bool>(target);

public sealed class IntVariableHistoryElement(IntVariable target) : VariableHistoryElement<int>(target);

public sealed class LongVariableHistoryElement(LongVariable target) : VariableHistoryElement<long>(target);

public sealed class FloatVariableHistoryElement(FloatVariable target) : VariableHistoryElement<float>(target);

// An encrypted variable's value is its holder, which is never changed once it is replaced: the memento keeps the holder itself.

public sealed class EncryptedIntVariableHistoryElement(EncryptedIntVariable target) : VariableHistoryElement<EncryptedInt>(target);

public sealed class EncryptedLongVariableHistoryElement(EncryptedLongVariable target) : VariableHistoryElement<EncryptedLong>(target);
