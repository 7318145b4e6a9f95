using Game.Economy;

namespace Game.Progression.Boxes;

public enum BoxRewardType
{
    /// <summary>Coins and helpers.</summary>
    Random = 0,
    /// <summary>A bundle with a cue, which the player takes in hand.</summary>
    Cue = 1,
}

/// <summary>What is in a box. It can be given once.</summary>
/// <param name="context">The occasion on which it is given.</param>
public class RewardBoxData(BoxRewardType rewardType, TransactionContext context)
{
    private readonly OrderedDictionary<string, int> consumablesToQuantity = [];
    private readonly List<string> bundleKeys = [];

    public BoxRewardType RewardType => rewardType;
    public TransactionContext Context => context;

    /// <summary>The kind of box.</summary>
    public string BoxName { get; set; } = "";

    public long Coins { get; set; }

    /// <summary>By product, in the order in which they were put in.</summary>
    public IReadOnlyDictionary<string, int> ConsumablesToQuantity => consumablesToQuantity;

    public IReadOnlyList<string> BundleKeys => bundleKeys;
    public bool Consumed { get; private set; }

    /// <summary>Every single consumable: two of a kind are there twice.</summary>
    public IEnumerable<string> Consumables => consumablesToQuantity.SelectMany(static kind => Enumerable.Repeat(kind.Key, kind.Value));

    public void AddConsumables(params IEnumerable<string> productIds)
    {
        foreach (string id in productIds)
            consumablesToQuantity[id] = consumablesToQuantity.GetValueOrDefault(id) + 1;
    }

    public void AddBundleKeys(params IEnumerable<string> keys) => bundleKeys.AddRange(keys);

    public void AddToThePlayer() => BoxRewardService.Instance.AddRewardToPlayer(this);

    public void SetAsConsumed() => Consumed = true;

    public override string ToString() =>
        $"Box Name: {BoxName}\nCoins: {Coins}\nConsumables {string.Join(',', consumablesToQuantity.Keys)}\n"
        + $"Bundles {string.Join(',', bundleKeys)}\nConsumed {Consumed}";
}
