using Game.Analytics.Client;
using Game.Variables;

namespace Game.Analytics.Events;

/// <summary>The session and the player that an event belongs to, as they are when it is queued.</summary>
public sealed class GlobalParametersImplementation : DataAsset, IInitializable, Tallyon.IGlobalParameters
{
    [Field] private StringVariable sessionId;
    [Field] private StringVariable userId;

    public void Initialize() => Tallyon.Instance.GlobalParameters = this;

    public string Serialize() => TallyonJson.Write(new OrderedDictionary<string, object> { ["session_id"] = sessionId.Value, ["user_id"] = userId.Value });
}
