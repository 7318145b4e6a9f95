using Game.Promotions.Offers;

namespace Game.Promotions.Delegates;

/// <param name="layout">The template, or nothing if it could not be loaded.</param>
public delegate void LayoutLoadCompleted(SceneObject layout, string offerName);

/// <summary>Brings campaigns, layouts and pictures, from wherever they are. Every load calls back once: at once, or later.</summary>
public abstract class PromoDeliveryDelegate
{
    /// <summary>Whether all campaigns that could be loaded are.</summary>
    public bool AreConfigurationsLoaded { get; protected set; }

    /// <summary>Told of each saved offer that comes back active.</summary>
    public Action<OfferConfig> OfferSetStateActiveCallback { get; protected set; } = static _ => { };

    public Action<OfferConfig> OfferIsReadyCallback { get; protected set; } = static _ => { };

    public virtual string CampaignsInfoAssetName => "CampaignsInfo";

    /// <summary>An offer has become active. It is shown once it is marked as ready.</summary>
    public virtual void RequestVisualAssets(OfferConfig config) => PromoSystem.Instance.SetIsReady(true, config.OfferName);

    public abstract void RequestPromoConfiguration();

    public abstract void LoadLayoutForOffer(string campaignName, string offerName, string layoutName, LayoutLoadCompleted onLoaded);

    public abstract void UnloadLayout(string campaignName, string layoutName);

    public abstract void UnloadConfiguration(string campaignName);

    public abstract void LoadGameAsset<T>(string assetBundleName, string assetName, Action<T> onLoaded) where T : class;

    public abstract void UnloadGameAsset(string assetBundleName, string assetName);
}
