using Game.Core;

namespace Game.Analytics.Client;

/// <summary>The id by which advertisers know a device.</summary>
public interface IAdvertisingIdentifier
{
    /// <summary>False where the platform has no such id.</summary>
    /// <param name="completion">Gets the id, whether tracking is allowed, and an error, on any thread.</param>
    bool Request(Action<string, bool, string> completion);
}

/// <summary>The platform's advertising identifier. Unless another takes its place, there is none.</summary>
public sealed class AdvertisingIdentifier : DataAsset, IAdvertisingIdentifier
{
    public static IAdvertisingIdentifier Implementation
    {
        get => ServiceProvider<IAdvertisingIdentifier, AdvertisingIdentifier>.Implementation;
        set => ServiceProvider<IAdvertisingIdentifier, AdvertisingIdentifier>.Implementation = value;
    }

    public bool Request(Action<string, bool, string> completion) => false;
}
