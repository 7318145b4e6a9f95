namespace Game.Variables;

/// <summary>Stands for another variable, which may change while the game runs.</summary>
public class BaseVariableReference : DataAsset
{
    [Field] private BaseVariable referencedVariable;

    private Action<BaseVariable> forwarded;

    /// <summary>
    /// Raised when the reference changes. Those subscribed at that moment also hear of every change of the referenced variable.
    /// </summary>
    public event Action<BaseVariable> OnReferencedVariableUntypedValueChanged;

    public BaseVariable ReferencedVariable
    {
        get => referencedVariable;
        set
        {
            if (referencedVariable != null) referencedVariable.OnUntypedValueChanged -= forwarded;
            referencedVariable = value;
            forwarded = OnReferencedVariableUntypedValueChanged;
            if (value != null) value.OnUntypedValueChanged += forwarded;
            forwarded?.Invoke(value);
        }
    }
}

/// <summary>Stands for another variable of a known type and passes its changes on.</summary>
public abstract class VariableReference<T> : DataAsset
{
    [Field] private Variable<T> referencedVariable;

    public event Action<T> OnValueChanged;

    public Variable<T> Value
    {
        get => referencedVariable;
        set
        {
            if (!IsNull()) referencedVariable.OnValueChanged -= OnReferencedVariableValueChanged;
            referencedVariable = value;
            if (!IsNull()) value.OnValueChanged += OnReferencedVariableValueChanged;
            OnReferencedVariableValueChanged(IsNull() ? default : value.Value);
        }
    }

    public bool IsNull() => referencedVariable == null;

    private void OnReferencedVariableValueChanged(T value) => OnValueChanged?.Invoke(value);
}
