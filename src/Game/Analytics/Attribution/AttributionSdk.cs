using Game.Core;

namespace Game.Analytics.Attribution;

/// <summary>The service that tells which advert brought a player, and hears what that player spends. It may call back on any thread.</summary>
public interface IAttributionSdk
{
    /// <param name="onAttribution">What it does not know of an attribution is null.</param>
    void Start(AttributionConfig config, Action<AttributionData> onAttribution);
    /// <summary>While it is off, the service is told nothing. It begins switched on.</summary>
    void SetTrackingEnabled(bool isEnabled);
    void TrackEvent(AttributionEvent tracked);
    /// <summary>Has the service forget this device.</summary>
    void GdprForget();
    /// <summary>Asks the store whether a purchase is genuine. The answer may never come.</summary>
    void VerifyPurchase(string productId, string purchaseToken, string payload, Action<VerificationState> onResult);
}

/// <param name="IsInProduction">Otherwise all goes to a sandbox.</param>
/// <param name="Signature">Five numbers by which the service knows the game, or nothing.</param>
public sealed record AttributionConfig(string AppToken, bool IsInProduction, long[] Signature)
{
    public override string ToString() => nameof(AttributionConfig); // it holds secrets
}

/// <param name="Token">The service's name for this kind of event.</param>
public sealed record AttributionEvent(string Token)
{
    public IReadOnlyDictionary<string, string> Parameters { get; init; }
    public double? Revenue { get; init; }
    public string Currency { get; init; }
}

/// <summary>Which advert brought the player to the game.</summary>
public sealed record AttributionData(
    string AdGroup, string AdId, string Campaign, string ClickLabel, string TrackerName, string TrackerToken, string Network, string Creative);

public enum VerificationState { Passed = 1, Failed = 2, Unknown = 3, NotVerified = 4 }

/// <summary>The platform's attribution service. Unless another takes its place, it hears nothing and verifies nothing.</summary>
public sealed class AttributionSdk : DataAsset, IAttributionSdk
{
    public static IAttributionSdk Implementation
    {
        get => ServiceProvider<IAttributionSdk, AttributionSdk>.Implementation;
        set => ServiceProvider<IAttributionSdk, AttributionSdk>.Implementation = value;
    }

    public void Start(AttributionConfig config, Action<AttributionData> onAttribution) { }
    public void SetTrackingEnabled(bool isEnabled) { }
    public void TrackEvent(AttributionEvent tracked) { }
    public void GdprForget() { }
    public void VerifyPurchase(string productId, string purchaseToken, string payload, Action<VerificationState> onResult) =>
        onResult(VerificationState.NotVerified);
}
