namespace Game.Variables.Commands;

/// <summary>A signal that anything may give and anything may follow.</summary>
public class ScriptableEvent : DataAsset
{
    public event Action OnTriggered;

    public void Trigger() => OnTriggered?.Invoke();

    /// <summary>Subscriptions do not outlive a reload of the asset.</summary>
    protected override void OnAssetEnabled() => OnTriggered = null;
}
