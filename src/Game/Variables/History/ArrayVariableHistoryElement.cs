/*
 * Gives array variables an undo history by snapshotting the whole array at each step.
 */
namespace Game.Variables.History;

public class ArrayVariableHistoryElement<T>(ArrayVariable<T> target)
    : HistoryElement<ArrayVariableMemento<T>, ArrayVariable<T>>(target)
{
    protected override ArrayVariableMemento<T> CreateMemento() => new(Target);
}

public class ArrayVariableMemento<T>(ArrayVariable<T> target) : Memento<ArrayVariable<T>>(target)
{
    /// <summary>
    /// A copy, so replacing elements in the variable's array later leaves this step intact; null is
    /// recorded as empty.
    /// </summary>
    public readonly T[] Values = [.. target.Values ?? []];

    public override void LoadToTarget() => Target.SetValues(Values);
}
