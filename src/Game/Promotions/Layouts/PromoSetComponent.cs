namespace Game.Promotions.Layouts;

/// <summary>What is done with the value of a set, and to which object.</summary>
[Fields]
public sealed class SetNodeItemInformation
{
    /// <summary>"SetActive", or one of the setters that <see cref="PromoSetComponent"/> lists.</summary>
    [Field] public string MethodName { get; private set; } = "";

    [Field] public SceneObject Target { get; private set; }
}

/// <summary>Lets one layout serve many offers: each brings values, by name, and this says where they go.</summary>
public sealed class PromoSetComponent : Behaviour
{
    [Field] private Dictionary<string, List<SetNodeItemInformation>> promoSetDictionary = [];

    public void ProcessPromoSet(IReadOnlyDictionary<string, object> sets)
    {
        if (sets == null) return;
        foreach ((string name, object value) in sets)
        {
            foreach (SetNodeItemInformation item in promoSetDictionary.GetValueOrDefault(name) ?? []) Apply(item, value);
        }
    }

    private static void Apply(SetNodeItemInformation item, object value)
    {
        if (item.MethodName == nameof(SceneObject.SetActive) && value is bool active)
        {
            item.Target.SetActive(active);
            return;
        }
        IReloadableComponent part = item.Target.GetComponent<IReloadableComponent>();
        if (FindSetter(part, item.MethodName) is { } set && value is string text)
        {
            set(text);
            part.ReloadComponent();
        }
        else Log.Error($"{item.Target.Name} has no \"{item.MethodName}\" that takes {value}.");
    }

    /// <summary>Campaigns can be downloaded, so there are these and no others.</summary>
    private static Action<string> FindSetter(IReloadableComponent part, string methodName) => (part, methodName) switch
    {
        (AssetComponent asset, nameof(asset.SetAssetName)) => asset.SetAssetName,
        (AssetComponent asset, nameof(asset.SetAssetBundleName)) => asset.SetAssetBundleName,
        (LocalizedTextComponent text, nameof(text.SetBaseTag)) => text.SetBaseTag,
        (IProductComponent product, nameof(product.SetProductId)) => product.SetProductId,
        (IProductComponent product, nameof(product.SetTransactionId)) => product.SetTransactionId,
        _ => null,
    };
}
