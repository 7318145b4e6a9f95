namespace Game.Variables.History;

/// <summary>A variable's state at one moment.</summary>
public abstract class Memento<T>(T target)
{
    protected readonly T Target = target;

    /// <summary>Writes the recorded state back, which tells the variable's subscribers.</summary>
    public abstract void LoadToTarget();
}

/// <summary>A stack of mementos, newest on top.</summary>
public abstract class HistoryElement<TMemento, TTarget>(TTarget target) : IHistoryElement
    where TMemento : Memento<TTarget>
{
    protected readonly TTarget Target = target;
    protected readonly Stack<TMemento> Mementos = new();

    /// <summary>Stands for the present; empty once all steps were taken back.</summary>
    public TMemento CurrentMemento { get; private set; }

    /// <summary>From the newest to the oldest.</summary>
    public IEnumerator<TMemento> MementosEnumerator => Mementos.GetEnumerator();

    public virtual bool HasMementos() => Mementos.Count > 0;

    public virtual void SaveMemento()
    {
        CurrentMemento = CreateMemento();
        Mementos.Push(CurrentMemento);
    }

    public virtual void DeletePreviousMemento()
    {
        if (Mementos.TryPop(out _)) CurrentMemento = Mementos.TryPeek(out TMemento top) ? top : null;
    }

    public virtual void LoadPreviousMemento()
    {
        DeletePreviousMemento();
        CurrentMemento?.LoadToTarget();
    }

    public virtual void ClearMementos() => Mementos.Clear();

    protected abstract TMemento CreateMemento();
}
