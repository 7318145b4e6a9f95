using Engine.Content;
using Game.Core.Bootstrap;
using Game.Economy;
using Game.Players;
using Game.Variables;

namespace Game.Cues;

/// <summary>Loads the cues, brings back the one that the player uses, and finds a cue by whatever is known of it.</summary>
public sealed class CuesService : BootstrapServiceBase<CuesService>
{
    /// <summary>The type of a cue's product in the catalogue.</summary>
    private const string ProductType = "cue";

    [Field] private string cuesAssetsLabel = "";
    [Field] private CuesData cuesData;
    [Field] private IntVariable currentAimBoostVariable;
    [Field] private StringVariable currentCueIdentifier;
    [Field] private CueDataVariable currentCueData;
    [Field] private PlayerData playerData;

    /// <summary>All cues, the weakest first.</summary>
    public static IReadOnlyList<CueData> CuesData => Instance.cuesData.Cues;

    private CueDataVariable CurrentCueData
    {
        get
        {
            if (currentCueData == null) Log.Error("currentCueData is not properly defined");
            return currentCueData;
        }
    }

    public override void Initialize() => playerData.OnLoad += RestoreCurrentCue;

    public async Task LoadCuesAsync()
    {
        IReadOnlyList<CueData> loaded = await ContentLoader.LoadAll<CueData>(cuesAssetsLabel).Task;
        cuesData.Replace(loaded.Where(static cue => cue.IsAvailable));
        foreach (CueData cue in cuesData.Cues)
            cue.CurrentAimBoost = currentAimBoostVariable;
        RestoreCurrentCue();
    }

    public static bool TryGetCueInUse(out CueData cue) => (cue = Instance.CurrentCueData?.Value) != null;

    public static bool TryGetCueDataByAssetName(string assetName, out CueData cue) => TryFind(found => found.Name == assetName, out cue);

    public static bool TryToGetCueDataByCueName(string nameKey, out CueData cue) => TryFind(found => found.CueName == nameKey, out cue);

    public static bool TryGetCueDataByProductId(string productId, out CueData cue) => TryFind(found => found.CueProductId == productId, out cue);

    /// <summary>Finds the first cue of a bundle.</summary>
    public static bool TryGetCueDataByBundleKey(string bundleKey, out CueData cue) =>
        TryGetCueDataByProductId(GetCueProductIds(bundleKey).FirstOrDefault(), out cue);

    /// <summary>The products of a bundle that are cues; none if there is no such bundle.</summary>
    public static IEnumerable<string> GetCueProductIds(string bundleKey) =>
        from line in EconomyWrapper.GetBundle(bundleKey)?.ProductAmounts ?? []
        where line.Product.Type == ProductType
        select line.Product.TextId;

    /// <summary>Finds a cue by the name under which it is saved. For an unknown one it answers false and gives the first cue.</summary>
    public bool TryGetCueDataByIdentifier(string identifier, out CueData cue)
    {
        if (TryGetCueDataByAssetName(identifier, out cue)) return true;
        cue = cuesData.Cues.ElementAtOrDefault(0);
        return false;
    }

    public CueData GetRandomCueData() => cuesData.Cues[RandomNumbers.Range(0, cuesData.Cues.Count)];

    private static bool TryFind(Func<CueData, bool> fits, out CueData cue) => (cue = Instance.cuesData.Find(fits)) != null;

    private void RestoreCurrentCue()
    {
        if (cuesData.Cues.Count == 0) return;
        if (!TryGetCueDataByIdentifier(currentCueIdentifier.Value, out CueData cue)) Log.Warning("Current Cue is missing, assigning it for the first one");
        CurrentCueData?.Value = cue;
    }
}
