using Game.Configuration;
using Game.Configuration.Tables;
using Game.Core;
using Game.Cues;
using Game.Economy;
using Game.Economy.Lives;
using Game.Localization;
using Game.Players;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Progression.StarRoad;

/// <summary>The ladder of prizes that the player climbs with all the stars won. Each can be collected once.</summary>
public sealed class StarRoadSystem : SingletonAsset<StarRoadSystem>
{
    private const string StarRoadName = "star_road_01";

    [Field] private PlayerData playerData;
    [Field] private StarRoadData starRoadData;
    [Field] private IntVariable totalStars;
    /// <summary>The bundle of the prize that was reached last.</summary>
    [Field] private StringVariable productUnlocked;
    [Field] private TransactionContext starRoadContext;
    [Field] private ChangeCueCommand changeCueCommand;
    [Field] private InfiniteLivesConsumableProductCommand infiniteLivesCommand;
    [Field] private StarRoadRewardPopup popupPrefab;
    [Field] private SceneObject[] starRoadPrizesPrefabs = [];

    private StarRoadPrize[] prizes;
    private Dictionary<string, int> cueUnlockRequirements;
    private int mostStars;

    /// <summary>The lowest first.</summary>
    public IReadOnlyList<StarRoadPrize> Prizes => prizes ??= ReadPrizes();

    public StarRoadData StarRoadData => starRoadData;
    public int TotalStarsWon => totalStars.Value;

    /// <summary>Two prizes for the same number of stars are a fault, which leaves the road as it was.</summary>
    public void LoadPrizesFromConfiguration()
    {
        prizes ??= [];
        prizes = ReadPrizes();
        cueUnlockRequirements = null;
        mostStars = TotalStarsWon;
    }

    public bool IsPrizeReached(StarRoadPrize prize) => TotalStarsWon >= prize.MinStarsToUnlock;

    public bool IsPrizeCollected(int id) => starRoadData.IsStarRoadPrizeCollected(id);

    public bool IsPrizeCollectable(StarRoadPrize prize) => IsPrizeReached(prize) && !IsPrizeCollected(prize.Id);

    public bool HasPrizeToCollect() => Prizes.Any(IsPrizeCollectable);

    public bool IsOnlyFirstPrizeAvailableToCollect() => Prizes.Count(IsPrizeReached) == 1 && IsPrizeCollectable(Prizes[0]);

    /// <summary>The first prize that is still to be had, and how many stars lie between it and the one before. At the road's end: the last, and 0.</summary>
    public (StarRoadPrize Prize, int Span) GetNextCollectibleOrLockedPrize()
    {
        StarRoadPrize previous = default;
        foreach (StarRoadPrize prize in Prizes)
        {
            if (!IsPrizeReached(prize) || !IsPrizeCollected(prize.Id)) return (prize, prize.MinStarsToUnlock - previous.MinStarsToUnlock);
            previous = prize;
        }
        return (previous, 0);
    }

    /// <summary>The stars for which the road gives a cue; 0 if it doesn't.</summary>
    public int GetStarRequirementsForCue(string productId) => (cueUnlockRequirements ??= FindCues()).GetValueOrDefault(productId);

    public StarRoadPrize GetPrize(int id) => Prizes.FirstOrDefault(prize => prize.Id == id);

    public static string GetPrizeName(StarRoadPrize prize) => new LocalizedKey(prize.DisplayNameLocalizedKey).FormatLocalized(prize.DisplayNameParam);

    /// <summary>Puts a picture of a prize somewhere. The answer is null if there is no such template.</summary>
    public StarRoadPrizeVisualRepresentation ShowPrize(StarRoadPrize prize, string templateName, Transform parent)
    {
        SceneObject template = Array.Find(starRoadPrizesPrefabs, prefab => prefab.Name == templateName);
        if (template == null) return null;

        StarRoadPrizeVisualRepresentation picture = Instantiate(template, parent).GetComponent<StarRoadPrizeVisualRepresentation>();
        picture.SetPrize(prize);
        return picture;
    }

    /// <summary>Opens the popup that hands a prize over.</summary>
    public void CollectPrize(int id) => Popup.Open(popupPrefab, popup => popup.ShowPopup(id));

    /// <summary>Gives a prize, unless the player has had it. A cue is taken in hand, and endless lives begin at once.</summary>
    public void PrizeCollected(StarRoadPrize prize)
    {
        if (prize.EclBundleKey == null || IsPrizeCollected(prize.Id)) return;
        if (!EconomyWrapper.AwardBundle(prize.EclBundleKey, starRoadContext)) return;

        if (CuesService.TryGetCueDataByBundleKey(prize.EclBundleKey, out CueData cue)) changeCueCommand.Execute(cue);
        if (EconomyWrapper.GetBundle(prize.EclBundleKey).GetAmount(infiniteLivesCommand.Product.Product) > 0)
            infiniteLivesCommand.StartGift(prize.EclBundleKey, starRoadContext);
        starRoadData.SetStarRoadCollectedPrizeId(prize.Id);
        playerData.Save();
    }

    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        totalStars.Subscribe(this, OnTotalStarsChanged);
    }

    private static StarRoadPrize[] ReadPrizes()
    {
        SortedList<int, StarRoadPrize> found = [];
        foreach (PrizesByStarRoadEntity stop in ConfigurationService.Get<PrizesByStarRoad>().Values)
        {
            if (stop.StarRoad?.Key != StarRoadName || EconomyWrapper.GetBundle(stop.StarRoadPrize?.EclBundleKey) == null) continue;

            StarRoadPrize prize = new(
                stop.Id, stop.MinStarsToUnlock, stop.StarRoadPrize.DisplayNameLocalizedKey, stop.DisplayNameParam, stop.Quantity,
                stop.StarRoadPrize.VisualTemplate, stop.StarRoadPrize.SagaMapVisualTemplate, stop.StarRoadPrize.EclBundleKey);
            if (!found.TryAdd(prize.MinStarsToUnlock, prize))
                throw new InvalidOperationException($"The table prizesByStarRoad has two prizes for {prize.MinStarsToUnlock} stars.");
        }
        return [.. found.Values];
    }

    private Dictionary<string, int> FindCues()
    {
        Dictionary<string, int> stars = [];
        foreach (StarRoadPrize prize in Prizes)
            foreach (string cue in CuesService.GetCueProductIds(prize.EclBundleKey)) stars[cue] = prize.MinStarsToUnlock;
        return stars;
    }

    private void OnTotalStarsChanged(int stars)
    {
        if (prizes == null) return;
        StarRoadPrize highest = prizes.LastOrDefault(IsPrizeReached);
        if (highest.MinStarsToUnlock > mostStars) productUnlocked.Value = highest.EclBundleKey;
        mostStars = Math.Max(mostStars, stars);
    }
}
