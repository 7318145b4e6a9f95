using System.Globalization;
using Game.Core;

namespace Game.Analytics.Attribution;

/// <summary>Starts the attribution service and tells it of events and revenue. Until it is set up, it tells nothing.</summary>
public abstract class AdjustManager : Behaviour
{
    /// <summary>The name under which a purchase's token goes to its verification.</summary>
    public const string GooglePurchaseToken = "googlePurchaseToken";

    private const string SettingsGroup = "Attribution", MissingAppToken = "INVALID-TOKEN";

    [Field] private string revenueEventToken = "";
    [Field] private string hackerPurchaseEventToken = "";
    [Field] private EventTokenData[] tokens = [];

    private IAttributionSdk sdk;
    private PurchaseVerification verification;

    protected abstract bool IsInProduction { get; }
    protected abstract bool IsPurchaseVerificationEnabled { get; }
    protected abstract float PurchaseVerificationTimeoutSeconds { get; }

    /// <summary>The first token of this name; empty if there is none.</summary>
    public string GetEventToken(string tokenName) => Array.Find(tokens, named => named.TokenName == tokenName)?.Token ?? "";

    public void TrackEvent(string eventToken, IReadOnlyDictionary<string, string> parameters = null) =>
        sdk?.TrackEvent(new(eventToken) { Parameters = parameters });

    /// <param name="hackedPurchase">Such a purchase is told, but not as revenue.</param>
    public void TrackPurchase(string currencyCode, double expense, bool hackedPurchase)
    {
        if (!hackedPurchase) sdk?.TrackEvent(new(revenueEventToken) { Revenue = expense, Currency = currencyCode });
        else TrackEvent(hackerPurchaseEventToken, new OrderedDictionary<string, string>
        {
            ["currency_code"] = currencyCode,
            ["amount"] = expense.ToString(CultureInfo.InvariantCulture),
        });
    }

    public void GdprForget() => sdk?.GdprForget();

    /// <summary>Without verification, every purchase passes at once.</summary>
    public void RequestPurchaseVerification(string productId, string payload, GenericParameters extraParams)
    {
        if (verification != null && IsPurchaseVerificationEnabled) verification.VerifyPurchase(productId, payload, extraParams);
        else OnPurchaseVerified(productId, VerificationState.Passed);
    }

    protected abstract void OnAttributionReceived(AttributionData attribution);
    protected abstract void OnPurchaseVerified(string productId, VerificationState state);

    /// <summary>What is set up already stays as it is.</summary>
    protected void SetupAdjust()
    {
        if (sdk == null)
        {
            sdk = AttributionSdk.Implementation;
            AttributionConfig config = new(Application.Setting(SettingsGroup, "appToken") ?? MissingAppToken, IsInProduction, ReadSignature());
            sdk.Start(config, told => EngineThreadDispatcher.Invoke(() => OnAttributionReceived(WithoutGaps(told)), runImmediately: true));
        }
        if (IsPurchaseVerificationEnabled) verification ??= new(sdk, this, PurchaseVerificationTimeoutSeconds, OnPurchaseVerified);
    }

    /// <summary>Five numbers above zero, set with commas between them; anything else is no signature.</summary>
    private static long[] ReadSignature()
    {
        string[] parts = Application.Setting(SettingsGroup, "signature")?.Split(',') ?? [];
        long[] numbers = Array.ConvertAll(parts, static part => long.TryParse(part, CultureInfo.InvariantCulture, out long number) ? number : 0);
        return numbers is [> 0, > 0, > 0, > 0, > 0] ? numbers : null;
    }

    private static AttributionData WithoutGaps(AttributionData told) => new(
        told.AdGroup ?? "", told.AdId ?? "", told.Campaign ?? "", told.ClickLabel ?? "",
        told.TrackerName ?? "", told.TrackerToken ?? "", told.Network ?? "", told.Creative ?? "");
}

/// <summary>The token by which the attribution service knows an event of the game.</summary>
[Fields]
public sealed class EventTokenData
{
    [Field] private string tokenName = "";
    [Field] private string token = "";

    public string TokenName => tokenName;
    public string Token => token;
}
