/*
 * Keeps a dictionary beside the inherited array, so that an element is found by key without a
 * scan. The overrides that change the array update the dictionary first, then call the base.
 */
namespace Game.Variables;

/// <summary>An array variable that also finds its elements by a key, which each has for itself.</summary>
public abstract class SearchableArrayVariable<K, T> : ArrayVariable<T>
{
    private Dictionary<K, T> valuesDict;

    /// <summary>
    /// Must give the same key for as long as the item is listed, since RemoveValue computes it
    /// again.
    /// </summary>
    protected abstract K KeyForComponent(T item);

    /// <summary>The element with the key, or nothing.</summary>
    public T GetValueForKey(K key) => valuesDict != null && valuesDict.TryGetValue(key, out T item) ? item : default;

    public override void AddValue(T item)
    {
        // A key already present throws here, before the array is touched.
        AddComponentToDictionary(item);
        base.AddValue(item);
    }

    public override void SetValues(T[] values)
    {
        ArgumentNullException.ThrowIfNull(values);
        valuesDict?.Clear();
        foreach (T item in values)
        {
            // Null elements get no key but still reach the base: [a, null, b] makes two entries
            // and passes on three values.
            if (item is not null) AddComponentToDictionary(item);
        }
        base.SetValues(values);
    }

    public override void RemoveValue(T item)
    {
        if (valuesDict == null) return;
        valuesDict.Remove(KeyForComponent(item));
        base.RemoveValue(item);
    }

    public override void Clear()
    {
        valuesDict?.Clear();
        base.Clear();
    }

    private void AddComponentToDictionary(T item) => (valuesDict ??= []).Add(KeyForComponent(item), item);
}
