namespace Game.Promotions.Layouts;

/// <summary>Opens the plainest screen that tells what was bought. The game has a popup of its own for that.</summary>
public abstract class PurchaseCompleteSettings : DataAsset
{
    public virtual void InstantiatePurchaseComplete(string transactionId, SceneObject template) =>
        Instantiate(template).GetComponentInChildren<PurchaseCompleteManager>().InstantiateProductsLayouts(transactionId);
}

/// <summary>Gives each product of a transaction a row.</summary>
public class PurchaseCompleteManager : Behaviour
{
    [Field] private SceneObject purchaseCompleteObject;
    [Field] private SceneObject productLayoutPrefab;
    [Field] private Transform productLayoutsParent;

    public virtual void InstantiateProductsLayouts(string transactionId)
    {
        productLayoutPrefab.SetActive(false); // so that its copies are filled before they wake
        foreach (string productId in PromoManager.Instance.ProductInfoDelegate.GetTransactionProductIds(transactionId))
        {
            SceneObject row = Instantiate(productLayoutPrefab, productLayoutsParent);
            PromoLayout.ShowProduct(row.GetComponentsInChildren<IReloadableComponent>(true), productId, transactionId);
            row.SetActive(true);
        }
    }

    public void OnExitButtonClick() => Destroy(purchaseCompleteObject);
}
