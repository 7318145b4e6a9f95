namespace Game.Purchases;

/// <summary>Hears the store's answers, on the threads of its plug-in.</summary>
internal interface InAppPurchasesBindingsListener
{
    void OnRegisterProductsComplete(IReadOnlyList<string> registeredProductIds);
    void OnRegisterProductsFailed(IReadOnlyList<string> failedProductIds);

    void OnPurchaseProcessComplete(Transaction purchase);
    void OnPurchaseProcessFailed(string productId, int errorCode, string errorMessage);
    void OnPurchaseProcessCancelled(string productId);
    void OnPurchaseProcessRestored(Transaction purchase);

    void OnRestorePurchasesComplete();
    void OnRestorePurchasesFailed(string error);

    /// <summary>The store has taken a purchase off its list.</summary>
    void OnFinishPurchaseComplete(string productId, string developerPayload);
    void OnFinishPurchaseFailed(string productId, string error);
}
