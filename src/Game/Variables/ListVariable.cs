using Game.Persistence;

namespace Game.Variables;

/// <summary>A variable that holds a growable list and can be stored.</summary>
public abstract class ListVariable<T> : BaseVariable
{
    [Field(Saved = false)] private T[] initialValue = [];
    [Field] private List<T> value;

    private bool setValueOnce;
    private bool resetToInitialValueOnce;

    /// <summary>Raised with the list after every assignment, <see cref="Add"/> and <see cref="Remove"/>.</summary>
    public event Action<List<T>> OnValueChanged;

    public T[] InitialValue => initialValue;

    public virtual List<T> Value
    {
        get
        {
            if (!resetToInitialValueOnce) ResetToInitialValue(false);
            return value ??= [];
        }
        set
        {
            this.value = value;
            FireOnValueChanged();
            setValueOnce = true;
        }
    }

    /// <summary>Tells the listener of every change for as long as its owner lasts.</summary>
    public void Subscribe(Lifetime owner, Action<List<T>> listener)
    {
        OnValueChanged += listener;
        owner.AtEnd(() => OnValueChanged -= listener);
    }

    /// <summary>Subscribes, and tells the listener of the present value at once.</summary>
    public void Follow(Lifetime owner, Action<List<T>> listener)
    {
        Subscribe(owner, listener);
        listener(Value);
    }

    public void SetInitialValue(List<T> value) => initialValue = [.. value];

    /// <summary>Silently returns to a copy of the initial list. Without <paramref name="force"/>, only if nothing was assigned in this run.</summary>
    public void ResetToInitialValue(bool force)
    {
        if (!setValueOnce || force) value = [.. initialValue];
        resetToInitialValueOnce = true;
    }

    public override void ResetVariable() => ResetToInitialValue(true);

    public void Add(T item)
    {
        Value.Add(item);
        FireOnValueChanged();
    }

    public void Remove(T item)
    {
        Value.Remove(item);
        FireOnValueChanged();
    }

    public override void Load(string key, string domain, PersistenceScope scope, string userId) =>
        Value = PersistenceService.Get<List<T>>(key + Name, domain, scope, userId, [.. initialValue]);

    public override void Save(string key, string domain, PersistenceScope scope, string userId) =>
        PersistenceService.Set(key + Name, Value, domain, scope, userId);

    public override void Delete(string key, string domain, PersistenceScope scope, string userId) =>
        PersistenceService.Delete(key + Name, domain, scope, userId);

    public override string ValuesAsString() => Value.ToString();

    private void FireOnValueChanged()
    {
        OnValueChanged?.Invoke(value);
        FireOnUntypedValueChanged();
    }
}

public class IntListVariable : ListVariable<int>;

public class StringListVariable : ListVariable<string>;
