using Game.Variables;

namespace Game.Analytics.Events;

/// <summary>The player chose between the device's progress and the cloud's.</summary>
public sealed class ConflictResolutionPopupImplementation : DataAsset
{
    [Field] private StringVariable conflictUserId;

    public void Queue() => new TallyonEvent("conflict_resolution_popup") { ["conflict_user_id"] = conflictUserId.Value }.Queue();
}

/// <summary>The player is known by another id elsewhere.</summary>
public sealed class ExternalIdUpdateImplementation : DataAsset
{
    /// <summary>Sent by their names.</summary>
    public enum Types { apple, google_gamer, facebook, facebook_for_business }

    public void QueueWithIdAndType(string id, Types type) => new TallyonEvent("external_id_update") { ["id"] = id, ["type"] = type.ToString() }.Queue();
}
