using Game.Core;
using Game.Core.Encryption;
using Game.Economy.Catalogue;
using Game.Persistence;
using Game.Users;

namespace Game.Economy.Wallets;

/// <summary>
/// The wallet on this device. Every change is with the persistence service before the call returns, so there is never
/// anything left to save. Callable from any thread.
/// </summary>
public sealed class LocalWallet : IChangeableWallet, IServiceImplementation, IVaultraable
{
    private const string StorageKey = "ProductAmountList", StorageDomain = OwnedDomains.Wallet, DefaultUserID = "@", LifeId = "life";
    private const uint NoiseLevel = 3;

    private readonly Lock dataLock = new();
    private readonly HashSet<string> negativeAmountAllowed = [];

    // By text id. Products that the catalogue lacks are kept: another version of the content may know them again.
    private Dictionary<string, EncryptedLong> productAmounts;
    private string userId = UserService.User?.UserId;

    public LocalWallet() => LoadUserData();

    public event Action<IWallet, IReadOnlyCollection<ProductAmountChange>> OnChanged;

    /// <summary>Whether there was no stored wallet to go on with, or one with nothing but lives, which come by themselves.</summary>
    public bool IsNew { get; private set; }

    public string VaultraID => "wallet";
    public int VaultraDataVersion => 1;
    string IVaultraable.StorageDomain => StorageDomain;

    public long GetAmount(IProduct product)
    {
        if (product == null) return 0;
        lock (dataLock) return GetAmount(product.TextId);
    }

    public IReadOnlyCollection<ProductAmount> GetAllAmounts()
    {
        lock (dataLock)
            return [.. from owned in productAmounts
                       let product = EclServiceProvider.Implementation.GetProduct(owned.Key)
                       where product != null
                       select new ProductAmount(product, owned.Value.Value)];
    }

    public void AllowNegativeAmount(IProduct product)
    {
        if (product == null) return;
        lock (dataLock) negativeAmountAllowed.Add(product.TextId);
    }

    public bool DebitAndCredit(IEnumerable<ProductAmount> debits, IEnumerable<ProductAmount> credits, out IReadOnlyCollection<ProductAmountChange> changes)
    {
        changes = null;
        OrderedDictionary<string, ProductAmountChange> made = [];
        lock (dataLock)
        {
            foreach (ProductAmount debit in debits)
            {
                if (debit.Amount < 0 || !Change(made, debit.Product, -debit.Amount)) return false;
            }
            foreach (ProductAmount credit in credits)
            {
                if (credit.Amount < 0 || !Change(made, credit.Product, credit.Amount)) return false;
            }
            foreach ((string id, ProductAmountChange change) in made) productAmounts[id] = new EncryptedLong(change.ToAmount, NoiseLevel);
            SaveUserData();
        }
        IReadOnlyCollection<ProductAmountChange> told = changes = made.Values;
        EngineThreadDispatcher.Invoke(() => Guard.CallEach(OnChanged, (IWallet)this, told), runImmediately: true);
        return true;
    }

    public Dictionary<string, object> ToVaultra()
    {
        lock (dataLock) return productAmounts.ToDictionary(static owned => owned.Key, static owned => (object)Convert.ToBase64String(owned.Value.GetBytes()));
    }

    /// <param name="relevantEntries">The products to tell of; all if left out.</param>
    public Dictionary<string, object> VaultraSummary(string[] relevantEntries)
    {
        lock (dataLock)
            return productAmounts
                .Where(owned => relevantEntries == null || relevantEntries.Contains(owned.Key))
                .ToDictionary(static owned => owned.Key, static owned => (object)owned.Value.Value);
    }

    /// <summary>Lives come and go by themselves. Any other product counts once it was touched, as endless lives are gone from here when they begin.</summary>
    public bool HasChangedSince(Dictionary<string, object> data)
    {
        Dictionary<string, object> now = ToVaultra();
        return now.Keys.Union(data.Keys).Any(id => id != LifeId && !Equals(now.GetValueOrDefault(id), data.GetValueOrDefault(id)));
    }

    /// <summary>What was once in the wallet stays listed when it is spent. A snapshot that does not know it is older, and lacks what was bought since.</summary>
    public bool WouldLoseBy(Dictionary<string, object> data)
    {
        lock (dataLock) return !productAmounts.Keys.All(data.ContainsKey);
    }

    /// <summary>Takes over a snapshot whole, or fails and keeps what there is.</summary>
    public void FromVaultra(Dictionary<string, object> data, int version)
    {
        Dictionary<string, EncryptedLong> restored = data.ToDictionary(
            static entry => entry.Key, static entry => new EncryptedLong(Convert.FromBase64String((string)entry.Value), NoiseLevel));
        if (!restored.Values.All(static amount => amount.IsIntact)) throw new FormatException("An amount in the cloud's wallet is garbled.");
        lock (dataLock)
        {
            productAmounts = restored;
            SaveUserData();
        }
    }

    public void SetSelfAsImplementation() => WalletServiceProvider.Implementation = this;

    public void OnSetAsImplementation(object previousImplementation)
    {
        if (previousImplementation is WalletDefaultImpl early) OnChanged += early.TakeSubscribers();
        UserService.UserUpdated += UserUpdatedEventHandler;
    }

    public void OnRemovedAsImplementation() => UserService.UserUpdated -= UserUpdatedEventHandler;

    /// <summary>Adds to what the call has changed so far. False if there is too little, or more than can be counted.</summary>
    private bool Change(OrderedDictionary<string, ProductAmountChange> made, IProduct product, long delta)
    {
        if (!made.TryGetValue(product.TextId, out ProductAmountChange change))
        {
            long current = GetAmount(product.TextId);
            change = new(product, current, current);
        }
        long amount = change.ToAmount + delta;
        if (delta > 0 ? amount < change.ToAmount : delta < 0 && amount < 0 && !negativeAmountAllowed.Contains(product.TextId)) return false;
        made[product.TextId] = change with { ToAmount = amount };
        return true;
    }

    private long GetAmount(string textId) => productAmounts.TryGetValue(textId, out EncryptedLong amount) ? amount.Value : 0;

    /// <summary>Whoever logs in takes along what is in the wallet. Without a user it holds again what nobody took.</summary>
    private void UserUpdatedEventHandler(IUser previous, IUser current)
    {
        lock (dataLock)
        {
            userId = current?.UserId;
            if (current == null)
            {
                LoadUserData();
                return;
            }
            Log.Info($"Transfering Local Wallet between: {previous?.UserId} abd {userId}");
            SaveUserData();
        }
    }

    private void LoadUserData()
    {
        IPersistenceService saved = PersistenceService.Implementation;
        string owner = userId ?? DefaultUserID;
        Dictionary<string, byte[]> stored = saved.Get<Dictionary<string, byte[]>>(StorageKey, StorageDomain, PersistenceScope.User, owner);
        productAmounts = stored?.ToDictionary(static entry => entry.Key, static entry => new EncryptedLong(entry.Value, NoiseLevel)) ?? [];
        IsNew = productAmounts.Keys.All(static id => id == LifeId);
        bool isGarbled = stored == null
            ? saved.GetDomainKeys(StorageDomain, PersistenceScope.User, owner).Contains(StorageKey)
            : !productAmounts.Values.All(static amount => amount.IsIntact);
        if (!isGarbled) return;
        saved.SetAsideAsDamaged(StorageDomain, PersistenceScope.User, owner, "An amount is garbled.");
        (productAmounts, IsNew) = ([], true);
    }

    private void SaveUserData() => PersistenceService.Set(
        StorageKey, productAmounts.ToDictionary(static owned => owned.Key, static owned => owned.Value.GetBytes()),
        StorageDomain, PersistenceScope.User, userId ?? DefaultUserID);
}
