/*
 * Keeps a label in step with a variable by listening to its change event while the component is
 * active. Begin writes the first text, and later ones come through OnChange unless updateOnce is
 * set.
 */
using Engine.Interface;

namespace Game.Variables.Labels;

/// <summary>Shows a variable's value in a label, with a fixed text before and after it.</summary>
public abstract class UIVariableLogger<TVariable, TValue> : Behaviour where TVariable : Variable<TValue>
{
    [Field] protected TVariable variable;
    [Field] protected Label label;
    /// <summary>Whether the first text stays for good.</summary>
    [Field] protected bool updateOnce;
    [Field] protected string prefix = "";
    [Field] protected string suffix = "";

    protected override void Begin()
    {
        if (variable == null) return;
        Follow();
        OnChange(variable.Value);
    }

    protected override void Activate()
    {
        if (variable != null) Follow();
    }

    protected override void Deactivate() => StopFollowing();

    protected override void Teardown() => StopFollowing();

    /// <summary>
    /// The text comes from the variable, not from the argument, so a type's own ValuesAsString
    /// decides the format.
    /// </summary>
    protected virtual void OnChange(TValue value) => label.Text = prefix + variable.ValuesAsString() + suffix;

    private void Follow()
    {
        // Begin and Activate can both get here; removing first keeps a single subscription.
        StopFollowing();
        if (!updateOnce) variable.OnValueChanged += OnChange;
    }

    private void StopFollowing()
    {
        if (variable != null) variable.OnValueChanged -= OnChange;
    }
}
