/*
 * Caches what decision nodes read from the game under a persistence key, so that DataNode asks
 * again only after the entry is gone. Entries come in through Remember, which also subscribes to
 * their reset events, and go out through RemovePersistenceKey, which also ends those
 * subscriptions.
 */
using System.Runtime.Serialization;
using Game.Promotions.Offers;

namespace Game.Promotions.Data;

/// <summary>A value of the game as a decision once read it, and the events after which it is read anew.</summary>
[DataContract]
public sealed record PersistenceInfo(
    [property: DataMember(Name = "key")] string Key,
    [property: DataMember(Name = "resetEvents")] string[] ResetEvents,
    [property: DataMember(Name = "value")] object Value);

/// <summary>Remembers what decisions have read. Only what a living offer lists outlasts the run.</summary>
public sealed class DataAccessPersistenceManager
{
    private const string DataAccessPersistenceKey = "PersistenceInfo";

    private readonly Dictionary<string, PersistenceInfo> remembered = [];

    public bool TryToGetPersistenceInfo(string key, out PersistenceInfo info) => remembered.TryGetValue(key, out info);

    public void StoreDataAccessPersistenceInfo(string key, string[] resetEvents, object value) => Remember(new(key, resetEvents, value));

    public void RemovePersistenceKey(string key)
    {
        // Remember passed this same record to AddSubscriber, so it identifies the subscriptions to
        // drop.
        if (remembered.Remove(key, out PersistenceInfo info)) PromoEventDispatcher.Instance.RemoveSubscriber(info);
    }

    internal void LoadPersistenceKeys()
    {
        if (PromoSystem.LoadFromPromoSystemDomain(DataAccessPersistenceKey, out List<PersistenceInfo> saved)) saved.ForEach(Remember);
    }

    internal void SavePersistenceKeys(IEnumerable<Offer> offers)
    {
        // A key listed by both a killed offer and a living one is still saved, and just once.
        IEnumerable<string> keys = offers.Where(static offer => !offer.IsOfferKilled()).SelectMany(static offer => offer.Config.PersistenceKeyIds).Distinct();
        PromoSystem.SaveInPromoSystemDomain(DataAccessPersistenceKey, keys.Where(remembered.ContainsKey).Select(key => remembered[key]).ToList());
    }

    internal void ClearPersistenceKeys()
    {
        foreach (string key in remembered.Keys.ToArray()) RemovePersistenceKey(key);
    }

    private void Remember(PersistenceInfo info)
    {
        // The first entry for a key wins: a later one, loaded or stored, changes neither value nor
        // subscriptions. A saved record that is null or has no key is skipped.
        if (info?.Key == null || !remembered.TryAdd(info.Key, info)) return;
        foreach (string eventName in info.ResetEvents ?? [])
        {
            if (!string.IsNullOrEmpty(eventName)) PromoEventDispatcher.Instance.AddSubscriber(eventName, (_, _) => RemovePersistenceKey(info.Key), info);
        }
    }
}
