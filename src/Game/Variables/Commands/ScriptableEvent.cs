namespace Game.Variables.Commands;

/// <summary>A signal that anything may give and anything may follow.</summary>
public class ScriptableEvent : DataAsset
{
    public event Action OnTriggered;

    /// <summary>Tells the listener of every signal for as long as its owner lasts.</summary>
    public void Subscribe(Lifetime owner, Action listener)
    {
        OnTriggered += listener;
        owner.AtEnd(() => OnTriggered -= listener);
    }

    public void Trigger() => OnTriggered?.Invoke();

    /// <summary>Subscriptions do not outlive a reload of the asset.</summary>
    protected override void OnAssetEnabled() => OnTriggered = null;
}
