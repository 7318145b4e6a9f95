/*
 * Writes the game's attribution events to a journal and answers its questions about installation
 * and purchases. Start sets the environment that journal entries carry. The work runs through
 * Later, so Condition and the clock are read when the delayed step runs and not at the call.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Running;
using Game.Analytics.Attribution;
using Game.Core;
using Services.StandIns;

namespace Services.Analytics;

/// <summary>
/// Adds what it is told to "events.jsonl", and tells each installation once that no advert brought it. Purchases get the
/// answer that the setting "verification" names: passed, failed, unknown, notVerified or silence.
/// </summary>
public sealed class AttributionStandIn : StandIn, IAttributionSdk
{
    private static readonly JsonSerializerOptions briefly = new(JsonSerializerDefaults.Web) { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    private string environment;
    private bool isTracking = true;

    private bool Answers => Condition is Condition.Working or Condition.Slow;

    public void Start(AttributionConfig config, Action<AttributionData> onAttribution)
    {
        environment = config.IsInProduction ? "production" : "sandbox";
        Later(() =>
        {
            string file = $"{DeviceInfo.UniqueId}.json";
            // The mark is written only when an answer is given, so an installation that first
            // starts offline can still be told at a later start.
            if (!Answers || Recall(file, false)) return;
            Remember(file, true);
            onAttribution(new(null, DeviceInfo.UniqueId, null, null, "Organic", "organic", "Organic", null));
        });
    }

    public void SetTrackingEnabled(bool isEnabled) => isTracking = isEnabled;

    public void TrackEvent(AttributionEvent tracked)
    {
        if (isTracking) Note(tracked);
    }

    /// <summary>
    /// Noted even while tracking is switched off, unlike TrackEvent.
    /// </summary>
    public void GdprForget() => Note(new("forget"));

    public void VerifyPurchase(string productId, string purchaseToken, string payload, Action<VerificationState> onResult) => Later(() =>
    {
        // Failing answers Unknown. Offline gives no answer, and neither does a setting that names
        // no state.
        if (Condition == Condition.Failing) onResult(VerificationState.Unknown);
        else if (Answers && Enum.TryParse(Setting("verification") ?? "passed", ignoreCase: true, out VerificationState state)) onResult(state);
    });

    protected override void Connect() => AttributionSdk.Implementation = this;

    private void Note(AttributionEvent tracked) => Later(() =>
    {
        // Until Start has run, environment is null and the options leave it out of the entry.
        if (Answers) Journal.Append(Folder, "events.jsonl", JsonSerializer.Serialize(new { Time = Clock.UtcNow, environment, Event = tracked }, briefly));
    });
}
