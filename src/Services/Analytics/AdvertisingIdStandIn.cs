using Game.Analytics.Client;
using Game.Core;
using Services.StandIns;

namespace Services.Analytics;

/// <summary>Gives each installation an advertising id drawn by chance. While it is failing or offline, the device has none.</summary>
public sealed class AdvertisingIdStandIn : StandIn, IAdvertisingIdentifier
{
    protected override bool NeedsNetwork => false;

    public bool Request(Action<string, bool, string> completion)
    {
        if (Condition is Condition.Failing or Condition.Offline) return false;
        Later(() => completion(ReadId(), true, ""));
        return true;
    }

    protected override void Connect() => AdvertisingIdentifier.Implementation = this;

    private string ReadId()
    {
        string file = $"{DeviceInfo.UniqueId}.json", id = Recall<string>(file, null);
        if (id == null) Remember(file, id = Guid.NewGuid().ToString());
        return id;
    }
}
