/*
 * Turns values into XML bytes with DataContractSerializer and hands them to PersistenceService
 * under a key, a domain and the current user. SaveToDisk and LoadFromDisk pick the serializer by
 * their type argument, so a value must be read as the type it was written as. Both ask the
 * PersistenceDelegate of PromoManager.Instance first, which must therefore be set. Prepare fills
 * the shared serializer cache beforehand on another thread.
 */
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.Serialization;
using System.Xml;
using Game.Core;
using Game.Persistence;
using Game.Promotions;
using Game.Promotions.Data;
using Game.Promotions.Offers;
using Game.Promotions.Triggers;

[assembly: ContractNamespace(StorageUtils.XmlNamespace, ClrNamespace = "Game.Promotions.Data")]
[assembly: ContractNamespace(StorageUtils.XmlNamespace, ClrNamespace = "Game.Promotions.Offers")]
[assembly: ContractNamespace(StorageUtils.XmlNamespace, ClrNamespace = "Game.Promotions.Triggers")]

namespace Game.Promotions;

/// <summary>Keeps the offers' state as XML. Saved games know every class and member marked for it by name: never rename one.</summary>
public static class StorageUtils
{
    /// <summary>
    /// The stored XML carries this. With another value the serializer would refuse earlier saves,
    /// and LoadFromDisk would begin them anew.
    /// </summary>
    internal const string XmlNamespace = "http://schemas.datacontract.org/2004/07/Corvane.PromoSystem";

    /// <summary>What else the game keeps where the campaigns' folders are.</summary>
    private static readonly HashSet<string> takenNames = new(StringComparer.OrdinalIgnoreCase)
    {
        "_", "app", "content", "Corvane_Caromia", "FacebookFriendsServiceDomain", "kvpersistence", "KVAppleSignIn", "KVInAppPurchases",
        PromoSystem.PromoSystemDomain, "ServerContentPersistence", "vaultra", "Wallet", "written",
    };

    /// <summary>
    /// Concurrent because the preparation may still be filling it while the game saves or loads.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, DataContractSerializer> serializers = new();
    /// <summary>
    /// However often Prepare is called, the work runs once and every caller gets the same task.
    /// </summary>
    private static readonly Lazy<Task> preparation = new(static () => Task.Run(WriteAndReadEveryKind));

    /// <summary>
    /// Read at each access, so a change of user counts from the next save or load.
    /// </summary>
    private static string UserId => PromoManager.Instance.PersistenceDelegate.UserId;
    private static bool Remembers => PromoManager.Instance.PersistenceDelegate.Remembers;

    /// <summary>A serializer's first use takes many frames. This has it behind us, on another thread.</summary>
    public static Task Prepare() => preparation.Value;

    /// <summary>A campaign's name may come from downloaded content, and becomes the path of a file. It must not lead to anybody else's.</summary>
    public static bool IsValidDomain(string campaignId) =>
        campaignId?.Split('/', '\\') is { } folders && !campaignId.Contains(':') && Array.TrueForAll(folders, FileSystem.IsPlainName) &&
        !takenNames.Contains(folders[0].TrimEnd(' ', '.'));

    public static void SaveToDisk<T>(T value, string key, string domain)
    {
        // Uses the declared type T, not the value's own. A derived object held inside must be
        // announced with KnownType, as Trigger does for its kinds.
        if (Remembers) PersistenceService.Set(key, Serialize(typeof(T), value), domain, PersistenceScope.User, UserId);
    }

    /// <returns>False if nothing is stored, or nothing that can be read.</returns>
    public static bool LoadFromDisk<T>(string key, string domain, out T value)
    {
        value = default;
        // An empty array counts as nothing stored, just like null.
        if (!Remembers || PersistenceService.Get<byte[]>(key, domain, PersistenceScope.User, UserId) is not { Length: > 0 } stored) return false;
        try
        {
            value = (T)Deserialize(typeof(T), stored);
            // Stored XML can also stand for null, which is reported as not found, so true always
            // comes with a value.
            return value != null;
        }
        catch (Exception fault) when (fault is SerializationException or XmlException)
        {
            // Only unreadable content ends here; other exceptions reach the caller. The stored
            // bytes stay until the next save under this key.
            Log.Warning($"What was saved as \"{key}\" in {domain} cannot be read, and begins anew. {fault.Message}");
            return false;
        }
    }

    private static byte[] Serialize(Type type, object value)
    {
        MemoryStream stream = new();
        SerializerOf(type).WriteObject(stream, value);
        return stream.ToArray();
    }

    private static object Deserialize(Type type, byte[] stored) => SerializerOf(type).ReadObject(new MemoryStream(stored));

    /// <summary>
    /// Two threads may both build one for a new type, but the dictionary keeps a single one and
    /// gives it to both.
    /// </summary>
    private static DataContractSerializer SerializerOf(Type type) => serializers.GetOrAdd(type, static type => new(type));

    private static void WriteAndReadEveryKind()
    {
        // Only concrete classes can stand here, because an instance of each is made below. The
        // abstract Trigger would throw.
        Type[] parts =
        [
            typeof(Offer), typeof(PromotionDisplay), typeof(DisplayType), typeof(ActionInfo), typeof(TriggerOnEvent), typeof(TriggerOnDeltaTime),
            typeof(TriggerOnRecurringDate), typeof(MultiTriggerEvent), typeof(MultiTriggerEventInfo), typeof(TriggerEventInfo),
        ];
        object[] lists = [new List<PersistenceInfo>(), new List<PromotionDisplay>(), new List<ActionInfo>(), new List<TriggerEventInfo>(), new List<string>()];
        // GetUninitializedObject runs no constructor, so kinds that need a configuration can be
        // made without one. Their members are null, 0 or false.
        foreach (object sample in (object[])[0L, "", new List<ActionConfig> { new() }, .. lists, .. parts.Select(RuntimeHelpers.GetUninitializedObject)])
        {
            // Writing and reading are each prepared on first use, hence the round trip. The
            // sample's own type is the cache key that later saves of that type look up.
            Deserialize(sample.GetType(), Serialize(sample.GetType(), sample));
        }
    }
}
