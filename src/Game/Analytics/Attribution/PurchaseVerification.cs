using Game.Core;

namespace Game.Analytics.Attribution;

/// <summary>Has one purchase at a time checked. An answer that does not come in time counts as a failure.</summary>
internal sealed class PurchaseVerification : TimeOutListener
{
    private readonly IAttributionSdk sdk;
    private readonly Action<string, VerificationState> listener;
    private readonly TimeOut timeOut = new("adjust_verification");
    private Request current;

    /// <param name="listener">Gets the product and what came of its check, on the main thread.</param>
    public PurchaseVerification(IAttributionSdk sdk, Behaviour owner, float timeoutSeconds, Action<string, VerificationState> listener)
    {
        this.sdk = sdk;
        this.listener = listener;
        timeOut.SetComponent(owner);
        timeOut.SetTimeOutListener(this);
        timeOut.SetTimeOutSeconds(timeoutSeconds);
    }

    /// <summary>While another is being checked, nothing comes of it.</summary>
    public void VerifyPurchase(string productId, string payload, GenericParameters extraParams)
    {
        if (current != null) return;
        Request request = current = new(productId);
        timeOut.StartTimeOut();
        string purchaseToken = (string)extraParams.TryGetParamterValue(AdjustManager.GooglePurchaseToken, "");
        sdk.VerifyPurchase(productId, purchaseToken, payload, state => EngineThreadDispatcher.Invoke(() => End(request, state), runImmediately: true));
    }

    public void OnTimeOut(string timeoutId) => End(current, VerificationState.Failed);

    private void End(Request request, VerificationState state)
    {
        if (request != current) return; // an answer after its time
        timeOut.StopTimeOut();
        current = null;
        if (Enum.IsDefined(state)) listener(request.ProductId, state);
    }

    private sealed class Request(string productId)
    {
        public string ProductId => productId;
    }
}
