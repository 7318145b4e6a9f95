/*
 * Answers questions about a cloud save from two summary dictionaries, one for progress and one for
 * the wallet. Init must supply them first; until then both are empty and the getters give zero or
 * "Undefined". The variables here serve only to work out the keys, and their own values are never
 * read.
 */
using System.Globalization;
using Engine.Content;
using Game.Progression.Crowns;
using Game.Progression.StarRoad;
using Game.Variables;

namespace Game.Players;

/// <summary>Reads the summary of a cloud save without touching the player's own data, to choose between two copies.</summary>
public class TransientPlayerData : DataAsset
{
    private const string Undefined = "Undefined";

    [Field] private StringVariable tallyonProgressId;
    [Field] private StringVariable tallyonUserId;
    [Field] private PlayerData playerData;
    [Field] private IntVariable totalStarsVariable;
    [Field] private IntVariable maximumUnlockedLevelVariable;
    [Field] private StarRoadData starRoadData;
    [Field] private EarnedCrownsData earnedCrownsData;

    private Dictionary<string, object> savedData = [];
    private Dictionary<string, object> walletData = [];

    /// <param name="savedData">The summary of the player data.</param>
    /// <param name="walletData">The summary of the wallet.</param>
    public void Init(Dictionary<string, object> savedData, Dictionary<string, object> walletData)
    {
        this.savedData = savedData;
        this.walletData = walletData;
    }

    public long GetCoins() => GetWalletProductValue("coin");
    public int GetStars() => ReadValue(totalStarsVariable, 0);
    public int GetLevels() => ReadValue(maximumUnlockedLevelVariable, 0);
    /// <summary>
    /// The summary stores the number of claimed cues under the star road's key, so this is a plain
    /// number and not a saved form.
    /// </summary>
    public long GetCues() => ToNumber(Find(starRoadData));
    public long GetCrowns() => ToNumber(Find(earnedCrownsData));
    public string GetProgressId() => ReadValue(tallyonProgressId, Undefined);
    public string GetTallyonUserId() => ReadValue(tallyonUserId, Undefined);
    public long GetWalletProductValue(string productId) => ToNumber(walletData.GetValueOrDefault(productId));

    /// <summary>
    /// Looks under the serialization key and falls back on the disk name, as PlayerData.TryFind
    /// does. Null means that neither is there.
    /// </summary>
    private object Find(BaseVariable variable) =>
        variable.TryGetSerializationKey(out string key) && savedData.TryGetValue(key, out object entry)
            ? entry
            : savedData.GetValueOrDefault(playerData.Key + variable.Name);

    /// <summary>
    /// An entry that is present but null counts as missing too.
    /// </summary>
    private T ReadValue<T>(Variable<T> variable, T missing) => Find(variable) is { } json ? ReadValue<T>(json.ToString()) : missing;

    /// <summary>What a variable's saved form holds.</summary>
    internal static T ReadValue<T>(string json)
    {
        // Reading into a plain holder gets the value without creating or changing a variable.
        Holder<T> holder = new();
        SavedForm.Read(json, holder);
        return holder.Value;
    }

    /// <summary>
    /// Nothing gives 0 and "7" gives 7, but a text that is no whole number throws.
    /// </summary>
    private static long ToNumber(object entry) => entry == null ? 0 : long.Parse(entry.ToString(), CultureInfo.InvariantCulture);

    /// <summary>Has the saved form of a variable, without being one.</summary>
    private sealed class Holder<T>
    {
        [Field] private T value;

        public T Value => value;
    }
}
