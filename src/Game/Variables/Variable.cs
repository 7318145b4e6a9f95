using Game.Persistence;

namespace Game.Variables;

/// <summary>A variable that holds one value of a type.</summary>
public abstract class Variable<T> : BaseVariable
{
    [Field(Saved = false, Optional = true)] private T initialValue;
    [Field(Optional = true)] private T value;

    private bool setValueOnce;
    private bool resetToInitialValueOnce;

    /// <summary>Raised with the new value after every assignment, that of an equal value included.</summary>
    public event Action<T> OnValueChanged;

    public virtual T InitialValue => initialValue;

    public virtual T Value
    {
        get
        {
            if (!resetToInitialValueOnce) ResetToInitialValue(false);
            return value;
        }
        set
        {
            this.value = value;
            FireOnValueChanged(value);
            setValueOnce = true;
        }
    }

    /// <summary>Tells the listener of every change for as long as its owner lasts.</summary>
    public void Subscribe(Lifetime owner, Action<T> listener)
    {
        OnValueChanged += listener;
        owner.AtEnd(() => OnValueChanged -= listener);
    }

    /// <summary>Subscribes, and tells the listener of the present value at once.</summary>
    public void Follow(Lifetime owner, Action<T> listener)
    {
        Subscribe(owner, listener);
        listener(Value);
    }

    public void SetInitialValue(T value) => initialValue = value;

    /// <summary>Silently returns to the initial value. Without <paramref name="force"/>, only if nothing was assigned in this run.</summary>
    public virtual void ResetToInitialValue(bool force)
    {
        if (!setValueOnce || force) value = InitialValue;
        resetToInitialValueOnce = true;
    }

    public override void ResetVariable() => ResetToInitialValue(true);

    public override void Load(string key, string domain, PersistenceScope scope, string userId) =>
        Value = PersistenceService.Get(key + Name, domain, scope, userId, InitialValue);

    public override void Save(string key, string domain, PersistenceScope scope, string userId) =>
        PersistenceService.Set(key + Name, Value, domain, scope, userId);

    public override void Delete(string key, string domain, PersistenceScope scope, string userId) =>
        PersistenceService.Delete(key + Name, domain, scope, userId);

    public override string ValuesAsString() => $"{Value}";

    protected void FireOnValueChanged(T value)
    {
        OnValueChanged?.Invoke(value);
        FireOnUntypedValueChanged();
    }
}
