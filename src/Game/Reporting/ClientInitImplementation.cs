using Game.Analytics.Events;
using Game.Core;
using Game.Variables;

namespace Game.Reporting;

/// <summary>Adds to the device's facts what the game knows of it.</summary>
public sealed class ClientInitImplementation : ClientInitAsset
{
    [Field] private StringVariable pushToken;

    public override void Queue() => new TallyonEvent("client_init")
        .WithUnlessEmpty("fingerprint", AppInfo.GetFingerprint())
        .WithUnlessEmpty("push_token", pushToken.Value)
        .Queue();
}
