using System.Runtime.Serialization;

namespace Game.Promotions.Offers;

/// <summary>A product that takes another's place in the store while an offer is active.</summary>
[Fields, DataContract]
public sealed record StoreChanges
{
    [Field, DataMember] public string ProductToActivate { get; init; } = "";
    [Field, DataMember] public string ProductToDeactivate { get; init; } = "";
}
