namespace Game.Configuration;

/// <summary>An asset that follows one row of a table, so that others can refer to that row in their content.</summary>
public abstract class EntityObserver<TableType, EntityType, KeyType> : DataAsset, IEntityObserver
    where TableType : Table<KeyType, EntityType>
    where EntityType : class, new()
{
    [Field] private KeyType entityKey;

    private EntityType cachedEntity;

    /// <summary>The row, or null while its table can't be read yet. In place of a missing one there is a row whose columns were all left out.</summary>
    public EntityType Entity => cachedEntity ?? Find();

    public Type ObserverOfTableType => typeof(TableType);

    public void ClearCache()
    {
        cachedEntity = null;
        EntityObserverManager.RemoveObserver(this);
    }

    private EntityType Find()
    {
        TableType table = ConfigurationService.Get<TableType>();
        if (table == null) return null;
        if (!table.TryGetValue(entityKey, out cachedEntity))
        {
            Log.Error($"{this} follows the row \"{entityKey}\" of {typeof(TableType).Name}, which isn't there.");
            cachedEntity = new();
        }
        EntityObserverManager.AddObserver(this);
        return cachedEntity;
    }
}

public interface IEntityObserver
{
    Type ObserverOfTableType { get; }
    void ClearCache();
}

/// <summary>Makes the observers forget their rows when the tables are loaded anew.</summary>
public sealed class EntityObserverManager : IConfigurationPlugin
{
    private static readonly PerRun<EntityObserverManager> instance = new(static () => new());

    private readonly List<IEntityObserver> observers = [];

    private EntityObserverManager() => ConfigurationService.AddPlugin(this);

    public static IReadOnlyList<IEntityObserver> Observers => instance.Value.observers;

    public static void AddObserver(IEntityObserver observer) => instance.Value.observers.Add(observer);
    public static void RemoveObserver(IEntityObserver observer) => instance.Value.observers.Remove(observer);

    public void OnTablesCacheClear()
    {
        foreach (IEntityObserver observer in observers.ToArray()) observer.ClearCache();
    }
}
