using Game.Variables.History;

namespace Game.Variables;

/// <summary>A variable that keeps a register of things in the running game, such as all balls. It has undo but no stored form.</summary>
public class ArrayVariable<T> : BaseVariable
{
    /// <summary>What <see cref="IndexOfValue"/> gives when nothing matches.</summary>
    public const int InvalidIndex = -1;

    [Field] private T[] values;

    /// <summary>Raised with the array after every change but a <see cref="Sort"/>.</summary>
    public event Action<T[]> OnValuesChanged;

    public T[] Values => values;

    /// <summary>An array has nothing to return to.</summary>
    protected override void OnAssetEnabled() { }

    /// <summary>Tells the listener of every change for as long as its owner lasts.</summary>
    public void Subscribe(Lifetime owner, Action<T[]> listener)
    {
        OnValuesChanged += listener;
        owner.AtEnd(() => OnValuesChanged -= listener);
    }

    public int IndexOfValue(T item) => values == null ? InvalidIndex : Array.IndexOf(values, item);

    public bool Contains(T item) => IndexOfValue(item) != InvalidIndex;

    public virtual void AddValue(T item) => Replace([.. values ?? [], item]);

    /// <summary>Takes the given array itself, not a copy.</summary>
    public virtual void SetValues(T[] values) => Replace(values);

    /// <summary>Removes the first match. Without one nothing happens.</summary>
    public virtual void RemoveValue(T item)
    {
        int index = IndexOfValue(item);
        if (index != InvalidIndex) Replace([.. values.AsSpan(0, index), .. values.AsSpan(index + 1)]);
    }

    public virtual void Clear() => Replace([]);

    public void Sort(IComparer<T> comparer)
    {
        if (values != null) Array.Sort(values, comparer);
    }

    public override void ResetVariable() => Log.Warning("Reset is not implemented for ArrayVariable yet.");

    public override IHistoryElement GetHistoryElement() => historyElement ??= new ArrayVariableHistoryElement<T>(this);

    private void Replace(T[] values)
    {
        this.values = values;
        OnValuesChanged?.Invoke(values);
        FireOnUntypedValueChanged();
    }
}
