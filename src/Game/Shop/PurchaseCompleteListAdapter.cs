/*
 * Lists the products of one transaction as a row of cards. Show stores the transaction and its
 * product ids and resets the list, after which the holder methods create cards and fill them by
 * index from those ids. Teardown unloads the assets of the same products.
 */
using Engine.Interface;
using Game.Promotions;
using Game.Promotions.Layouts;

namespace Game.Shop;

/// <summary>One card for each product of a transaction, in its order.</summary>
public sealed class PurchaseCompleteListAdapter : ListView
{
    private string transactionId;
    private IReadOnlyList<string> productsIds = [];

    public void Show(string transactionId)
    {
        this.transactionId = transactionId;
        productsIds = PromoManager.Instance.ProductInfoDelegate.GetTransactionProductIds(transactionId);
        // A row of n cards has n - 1 gaps, so one spacing is added back. Three cards of 200 with
        // spacing 20 in a viewport of 800 leave 800 - 660 + 20 = 160, and a padding of 80.
        float spare = Viewport.Width - productsIds.Count * (DefaultItemSize + Spacing.X) + Spacing.X;
        Padding = Padding with { X = Math.Max(0, spare / 2) }; // a few stand in the middle
        // The reset comes last because filling the cards reads the fields set above.
        ResetItems(productsIds.Count);
    }

    protected override ViewsHolder CreateViewsHolder(int itemIndex)
    {
        PurchaseCompleteViewsHolder holder = new();
        holder.Init(ItemTemplate, Content, itemIndex);
        return holder;
    }

    protected override void UpdateViewsHolder(ViewsHolder holder) =>
        ((PurchaseCompleteViewsHolder)holder).SetLayout(transactionId, productsIds[holder.ItemIndex]);

    protected override void Teardown()
    {
        foreach (string productId in productsIds) PromoManager.Instance.DeliveryDelegate.UnloadGameAsset("", productId);
    }

    private sealed class PurchaseCompleteViewsHolder : ViewsHolder
    {
        public void SetLayout(string transactionId, string productId)
        {
            // Each part is set on or off for every product, so a card that is used again keeps
            // nothing of the one before.
            bool isCue = productId.StartsWith("cue:", StringComparison.Ordinal), isCoin = productId == "coin";
            Show("Cue Layout", isCue);
            Show("Common Layout", !isCue);
            Show("Common Layout/Promo Zone/Amount Parent", isCoin);
            Show("Common Layout/Promo Quantity", !isCoin);
            Show("Common Layout/Promo Zone/Product Image/Product Text", productId == "cons:InfiniteLives");
            PromoLayout.ShowProduct(Root.GetComponentsInChildren<IReloadableComponent>(), productId, transactionId);
        }

        private void Show(string part, bool isShown) => Root.Find($"Background/{part}").SceneObject.SetActive(isShown);
    }
}
