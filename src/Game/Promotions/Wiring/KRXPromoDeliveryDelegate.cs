/*
 * Loads promotion content for offers. RequestPromoConfiguration starts a coroutine that reads an
 * index, picks the campaigns valid now, loads them and hands their offers to PromoManager. Layouts
 * and pictures go through LoadGameAsset, which keeps one handle per asset name in
 * operationHandles, so later requests join the first; UnloadGameAsset drops the handle and
 * releases the content.
 */
using System.Collections;
using Engine.Content;
using Game.Core;
using Game.Promotions.Data;
using Game.Promotions.Delegates;
using Game.Promotions.Offers;

namespace Game.Promotions.Wiring;

/// <summary>The content that stands for a name which no file can have, such as the picture for the product "cons:Undo".</summary>
public sealed class KRXPromoAssetKeys : DataAsset
{
    [Field] private Dictionary<string, string> keys = [];

    /// <summary>
    /// A name without an entry is its own key.
    /// </summary>
    public string KeyOf(string assetName) => keys.GetValueOrDefault(assetName, assetName);
}

/// <summary>Finds campaigns, layouts and pictures in the game's content. All who ask for the same name share one load.</summary>
public sealed class KRXPromoDeliveryDelegate(KRXPromoAssetKeys assetKeys) : PromoDeliveryDelegate
{
    /// <summary>
    /// Holds running and finished loads under the name that was asked for, before KRXPromoAssetKeys
    /// translates it. The bundle name plays no part, so equal names from two campaigns share an
    /// entry.
    /// </summary>
    private readonly Dictionary<string, IWait> operationHandles = [];

    public override void RequestPromoConfiguration() => CoroutineSurrogate.StartCoroutine(LoadCampaigns());

    public override void LoadLayoutForOffer(string campaignName, string offerName, string layoutName, LayoutLoadCompleted onLoaded) =>
        LoadGameAsset<SceneObject>(campaignName, layoutName, layout => onLoaded(layout, offerName));

    public override void UnloadLayout(string campaignName, string layoutName) => UnloadGameAsset(campaignName, layoutName);

    /// <summary>Offers are assets, which stay for the whole run.</summary>
    public override void UnloadConfiguration(string campaignName) { }

    public override void LoadGameAsset<T>(string assetBundleName, string assetName, Action<T> onLoaded)
    {
        if (string.IsNullOrEmpty(assetName))
        {
            onLoaded(null);
            return;
        }
        // A kept handle of another content type does not match either; a new load then takes its
        // place.
        if (operationHandles.GetValueOrDefault(assetName) is not ContentLoad<T> load)
        {
            operationHandles[assetName] = load = ContentLoader.Load<T>(assetKeys.KeyOf(assetName));
        }
        // With a finished load the callback runs before this method returns, otherwise in a later
        // step of the coroutine. Callers must cope with both.
        if (load.IsDone) onLoaded(load.Result);
        else CoroutineSurrogate.StartCoroutine(Wait());

        IEnumerator Wait()
        {
            yield return load;
            onLoaded(load.Result);
        }
    }

    public override void UnloadGameAsset(string assetBundleName, string assetName)
    {
        // A load still under way is left alone, because callers may be waiting for its result.
        if (operationHandles.GetValueOrDefault(assetName) is not { IsDone: true }) return;
        operationHandles.Remove(assetName);
        // Must use the same translated key that the load was started with.
        ContentLoader.Release(assetKeys.KeyOf(assetName));
    }

    /// <summary>What is missing or broken costs only itself.</summary>
    private IEnumerator LoadCampaigns()
    {
        ContentLoad<PackageFile> index = ContentLoader.Load<PackageFile>(CampaignsInfoAssetName);
        yield return index;

        List<ContentLoad<IReadOnlyList<OfferConfig>>> campaigns = [];
        // All loads are started here before the first is waited for, so they can run side by side.
        if (index.Succeeded) Guard.Call(() => campaigns.AddRange(FindCampaigns(index.Result).Select(static id => ContentLoader.LoadAll<OfferConfig>(id))));
        foreach (ContentLoad<IReadOnlyList<OfferConfig>> campaign in campaigns)
        {
            if (!campaign.IsDone) yield return campaign;
            Guard.Call(() => PromoManager.Instance.LoadCampaign([.. campaign.Result]));
        }
        // Set even when the index failed or no campaign is valid, so that nobody waits for it
        // forever.
        AreConfigurationsLoaded = true;
    }

    private static IEnumerable<string> FindCampaigns(PackageFile index)
    {
        foreach (DataAccess binding in index.DataAccessDictionary.Values) binding?.RootNode?.Resolve();
        long now = PromoClock.SecondsOf(Clock.UtcNow);
        // The start counts and the end does not: from 100 to 200 a package is valid at 100 and 199
        // but not at 200. Distinct keeps a campaign that several packages name from being loaded
        // twice.
        return index.Packages.Where(package => package?.CampaignId != null && package.DownloadDate <= now && now < package.ExpireDate)
            .Select(static package => package.CampaignId).Distinct();
    }
}
