using System.Runtime.Serialization;

namespace Game.Promotions.Offers;

/// <summary>What a button of an offer does, and what becomes of the offer when that has succeeded.</summary>
[Fields, DataContract]
public sealed record ActionConfig
{
    /// <summary>How often it may succeed; 0 for no limit.</summary>
    [Field, DataMember] public int ActionLimit { get; init; }

    [Field, DataMember] public bool ActionDismissesVisual { get; init; }
    [Field, DataMember] public bool LimitDismissesVisual { get; init; }
    [Field, DataMember] public bool LimitDeactivatesOffer { get; init; }
    [Field, DataMember] public bool LimitKillsOffer { get; init; }
    [Field, DataMember] public string ActionId { get; init; } = "";

    /// <summary>"Purchase", "RedirectToTarget", "OpenURL" or "Dismiss".</summary>
    [Field, DataMember] public string MethodName { get; init; } = "";

    /// <summary>The transaction, display type or address.</summary>
    [Field, DataMember] public string Parameter { get; init; } = "";

    /// <summary>Whose it is. An action that has to wait for its outcome is told that by itself.</summary>
    [Field, DataMember] public string OfferName { get; init; } = "";
}

/// <summary>How often an action of an offer has succeeded.</summary>
[DataContract]
public sealed class ActionInfo(string actionId)
{
    [DataMember] public string ActionId { get; private set; } = actionId;
    [DataMember] public int Count { get; set; }
}
