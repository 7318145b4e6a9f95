namespace Game.Configuration;

/// <summary>A table whatever its rows are.</summary>
public interface ITable
{
    object CreateEntity();
    void AddEntity(object key, object entity);

    /// <summary>Overwrites one column of one row. A column that the rows don't have changes nothing.</summary>
    void ReplaceValue(object key, string columnName, object value);

    /// <summary>Makes a row's key of its key columns, given by name.</summary>
    object ParsePrimaryKey(IReadOnlyDictionary<string, object> keyColumns);
}

/// <summary>A configuration table: its rows by primary key, in the order of its file.</summary>
public abstract class Table<KeyType, EntityType> : OrderedDictionary<KeyType, EntityType>, ITable
    where EntityType : class, new()
{
    public object CreateEntity() => new EntityType();

    public void AddEntity(object key, object entity)
    {
        if (key == null) throw new ArgumentException("The row has no key.");
        if (!TryAdd((KeyType)key, (EntityType)entity)) throw new ArgumentException($"The key \"{key}\" is there twice.");
    }

    public void ReplaceValue(object key, string columnName, object value)
    {
        EntityType row;
        if (key is KeyType exact) row = this[exact];
        else if (!ValueConvertor.TryConvert(key, typeof(KeyType), out object converted) || !TryGetValue((KeyType)converted, out row)) return;

        // The row itself changes, so everybody who holds it sees the new value.
        Column.Find(typeof(EntityType), columnName)?.Write(row, value);
    }

    public virtual object ParsePrimaryKey(IReadOnlyDictionary<string, object> keyColumns) =>
        keyColumns.Count == 1 ? keyColumns.Values.First() : throw new ArgumentException("The key of this table is a single column.");
}
