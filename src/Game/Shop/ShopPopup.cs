using System.Collections;
using Game.Localization;
using Game.Promotions;
using Game.States;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Shop;

/// <summary>The shop. It stays unseen until its cards are there, and closes when something has been bought.</summary>
public sealed class ShopPopup : FullScreenPopup
{
    [Field] private ShopListAdapter listAdapter;
    [Field] private LocalizedText title;
    [Field] private BoolVariable showAlternativeShopName;
    [Field] private StringVariable alternativeShopName;

    protected override bool UseCustomExit => false;

    protected override void Initialize()
    {
        base.Initialize();
        CanvasGroup.Alpha = 0;
        DisablePopup();
        KRXPurchaseCompleteSettings.Instance.OnShopTransactionCompletedEvent += ClosePopup;
        Life.AtEnd(() => KRXPurchaseCompleteSettings.Instance.OnShopTransactionCompletedEvent -= ClosePopup);
        StateIdentifier.Subscribe(this, StateEventType.OnExit, KRXShopSettings.Instance.InvokeOnShopClosedEvent);
    }

    protected override void Begin()
    {
        if (showAlternativeShopName.Value) title.Text = alternativeShopName.Value;
        showAlternativeShopName.Value = false; // it is for this once, however the shop is left
        StartRoutine(ShowWhenFilled());
    }

    private IEnumerator ShowWhenFilled()
    {
        while (!listAdapter.IsShopListAdapterInitialized) yield return null;
        ShowPopup();
    }
}
