/*
 * Binds the table "storeLinks" to rows that hold one text for each of two stores under a shared
 * key, with an observer type beside it.
 */
namespace Game.Configuration.Tables;

/// <summary>Where the game can be had.</summary>
[TableSchema("storeLinks", typeof(StoreLink))]
public sealed class StoreLinks : Table<string, StoreLink>;

public sealed class StoreLink
{
    [PrimaryKey] public string Key { get; private set; }
    public string Playstore { get; private set; }
    public string Appstore { get; private set; }
}

public sealed class StoreLinksConfigurationObserver : EntityObserver<StoreLinks, StoreLink, string>;
