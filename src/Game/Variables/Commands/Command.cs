namespace Game.Variables.Commands;

/// <summary>An action that content can wire to a button, a rule or an event.</summary>
public abstract class Command : DataAsset
{
    [Field] private string description = "";

    /// <summary>What it does in words, or the asset's name.</summary>
    public virtual string Description => string.IsNullOrEmpty(description) ? Name : description;

    /// <summary>Whether it would do anything now. Whoever charges for it asks first.</summary>
    public virtual bool CanExecute => true;

    public abstract void Execute();
}
