using Game.Analytics.Client;
using Game.Variables;

namespace Game.Analytics.Events;

/// <summary>The session and the player that events belong to. A progress that is replaced silently counts from the next session on.</summary>
public sealed class GlobalParametersImplementation : DataAsset, IInitializable
{
    [Field] private StringVariable sessionId;
    [Field] private StringVariable userId;

    public void Initialize()
    {
        sessionId.Follow(this, OnGlobalParameterChanged);
        userId.Subscribe(this, OnGlobalParameterChanged);
    }

    private void OnGlobalParameterChanged(string changed) => Tallyon.Instance.GlobalParameters = new GlobalParameters(sessionId.Value, userId.Value);

    private sealed class GlobalParameters(string session, string user) : Tallyon.IGlobalParameters
    {
        private readonly string json = TallyonJson.Write(new OrderedDictionary<string, object> { ["session_id"] = session, ["user_id"] = user });

        public string Serialize() => json;
    }
}
