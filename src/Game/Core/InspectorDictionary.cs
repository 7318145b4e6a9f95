namespace Game.Core;

/// <summary>An entry that knows the key it is found by.</summary>
public interface IInspectorDictionaryEntry<out TKey>
{
    TKey Key { get; }
}

/// <summary>An authored list of entries, each found by its key. Of two with one key the later counts.</summary>
public abstract class InspectorDictionary<TKey, TValue> : DataAsset, IFieldListener where TValue : IInspectorDictionaryEntry<TKey>
{
    [Field] private List<TValue> entries = [];

    private Dictionary<TKey, TValue> entryByKey;

    public IReadOnlyList<TValue> Entries => entries;

    /// <summary>The entry, or nothing and an error in the log.</summary>
    public TValue this[TKey key]
    {
        get
        {
            Initialize();
            if (entryByKey.TryGetValue(key, out TValue entry)) return entry;
            Log.Error($"{Name} does not contain an entry for {key}");
            return default;
        }
    }

    public bool ContainsKey(TKey key)
    {
        Initialize();
        return entryByKey.ContainsKey(key);
    }

    /// <summary>The key of the first entry equal to this one.</summary>
    public TKey GetKey(TValue value)
    {
        foreach (TValue entry in entries)
            if (Equals(entry, value)) return entry.Key;
        return default;
    }

    /// <summary>Builds the look-up, once.</summary>
    public void Initialize()
    {
        if (entryByKey != null) return;
        entryByKey = [];
        foreach (TValue entry in entries)
        {
            if (entry == null) Log.Error("Entry is null, ignoring it");
            else if (entry.Key == null) Log.Error($"Entry {entry} has null Key, ignoring it");
            else entryByKey[entry.Key] = entry;
        }
    }

    void IFieldListener.AfterFieldsRead() => entryByKey = null;

    protected override void OnAssetEnabled() => Initialize();
}
