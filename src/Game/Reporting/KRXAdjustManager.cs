/*
 * Connects the game's transactions to the attribution manager's purchase check. Each in-app
 * purchase that the economy announces goes through OnTransactionEvent to a verification request,
 * and the outcome comes back in OnPurchaseVerified, where it becomes a revenue or a failure event.
 * Setup waits for the configuration, but listening to transactions does not.
 */
using Game.Analytics.Attribution;
using Game.Analytics.Events;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Core;
using Game.Economy.Catalogue;
using Game.Purchases;
using Game.Variables;

namespace Game.Reporting;

/// <summary>
/// Has every store purchase checked and reports what came of that, and passes on to analytics where the player came from.
/// A purchase is delivered before any of this, whatever the check says.
/// </summary>
public sealed class KRXAdjustManager : AdjustManager
{
    [Field] private UaTrackerImplementation uaTrackerEvent;
    [Field] private EnvironmentVariable environmentVariable;
    [Field] private BoolVariable configurationInitialized;
    [Field] private AdjustSettingsEntityObserver settingsEntityObserver;

    /// <summary>Nothing before the start has come that far.</summary>
    public static KRXAdjustManager Instance => Loaded.All<KRXAdjustManager>().FirstOrDefault(static manager => manager.IsActiveAndEnabled);

    protected override bool IsInProduction => environmentVariable.Value == Environments.Production;
    /// <summary>
    /// With no settings entity the pattern does not match, and the check counts as disabled.
    /// </summary>
    protected override bool IsPurchaseVerificationEnabled => settingsEntityObserver.Entity is { PurchaseVerificationIsEnabled: true };
    /// <summary>
    /// Unlike the property above, this needs the entity to be present when it is read.
    /// </summary>
    protected override float PurchaseVerificationTimeoutSeconds => settingsEntityObserver.Entity.PurchaseVerificationTimeoutSeconds;

    protected override void Initialize()
    {
        EclServiceProvider.Implementation.OnTransactionEvent += OnTransactionEvent;
        Life.AtEnd(() => EclServiceProvider.Implementation.OnTransactionEvent -= OnTransactionEvent);
        // Only true starts the setup; false is passed over.
        configurationInitialized.Follow(this, isLoaded =>
        {
            if (isLoaded) SetupAdjust();
        });
    }

    protected override void OnAttributionReceived(AttributionData attribution) => uaTrackerEvent.OnAttributionDataAvailable(attribution);

    protected override void OnPurchaseVerified(string productId, VerificationState state)
    {
        IInAppPurchasesService store = InAppPurchasesServiceProvider.Implementation;
        // Only a passed check reports price and currency, which are looked up by product id at
        // this moment. The others send a bare event, and any state besides Failed and Unknown ends
        // up as revenue_not_verified.
        if (state == VerificationState.Passed) TrackPurchase(store.CurrencyCodeForProduct(productId), store.PriceForProduct(productId), hackedPurchase: false);
        else TrackEvent(GetEventToken(state switch
        {
            VerificationState.Failed => "revenue_failed",
            VerificationState.Unknown => "revenue_unknown",
            _ => "revenue_not_verified",
        }));
    }

    private void OnTransactionEvent(TransactionEvent done)
    {
        // The pattern also drops an in-app purchase event that carries no transaction.
        if (done is not InAppPurchaseTransactionEvent { InAppPurchaseTransaction: { } purchase }) return;
        GenericParameters parameters = GenericParameters.NullObject;
        // For Google Play the TransactionId is the purchase token, as TransactionFields fills it
        // from the token field.
        if (purchase is GooglePlayTransaction) parameters.AddParameter(GooglePurchaseToken, purchase.TransactionId);
        EngineThreadDispatcher.Invoke(() => RequestPurchaseVerification(purchase.ProductId, payload: "", parameters), runImmediately: true);
    }
}
