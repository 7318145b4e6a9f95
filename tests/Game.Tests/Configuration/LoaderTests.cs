/*
 * Checks how JsonConfigurationLoader and ConfigurationService load, share, clear and observe
 * tables. The constructor joins a loader over in-memory files to the service and adds this class
 * as a plugin, which notes each processed table. Tests change the files before a read, or clear
 * the cache to have them read again.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.Configuration;
using Xunit;

namespace Game.Tests.Configuration;

public sealed class LoaderTests : IDisposable, IConfigurationPlugin
{
    private readonly TestRun game = new();
    private readonly List<ITable> processed = [];
    private readonly ConfigurationFiles files = new()
    {
        ["table_teas.json"] = """[ { "key": "mint", "price": 2 } ]""",
        ["table_cups.json"] = """[ { "id": 1, "tea_key": "mint" } ]""",
        ["table_relics.json"] = """[ { "key": "old" } ]""",
    };
    private readonly JsonConfigurationLoader loader;

    public LoaderTests()
    {
        // Made here because a field initializer can't use another instance field.
        loader = new(files);
        ConfigurationService.Setup(loader);
        ConfigurationService.AddPlugin(this);
    }

    void IConfigurationPlugin.OnProcessedTable(ITable table, TableRuntimeInfo info, IFileReader reader) => processed.Add(table);

    [Fact]
    public void AFaultyTableLosesOnlyItself()
    {
        files["table_teas.json"] = """[ { "key": "mint", "price": "five" } ]""";

        // Only Cups is asked for, yet the fault names Teas, to which its tea_key column refers.
        AggregateException fault = Assert.Throws<AggregateException>(() => End(loader.PreloadAsync(true, [typeof(Cups)], null)));

        Assert.Contains("Teas", fault.Message);
        Assert.Contains(game.Errors, static error => error.Contains("table_teas.json:1: column \"price\""));
        Assert.Equal("mint", ConfigurationService.Get<Cups>()[1].TeaKey);
        // After the failed load the table is empty; asking for it doesn't throw.
        Assert.Empty(ConfigurationService.Get<Teas>());

        files["table_teas.json"] = """[ { "key": "mint", "price": 5 } ]""";
        ConfigurationService.ClearEntireCache();
        Assert.Equal(5, ConfigurationService.Get<Teas>()["mint"].Price);
    }

    [Fact]
    public void EverybodyWhoAsksAtOnceGetsTheSameTable()
    {
        using ManualResetEventSlim mayRead = new();
        // Every read waits here, so no table can be finished before all askers and the preload
        // have been started. PreloadAsync must not read on the calling thread, or Set would never
        // be reached.
        files.OnRead = _ => mayRead.Wait();

        Task<Teas>[] askers = [.. Enumerable.Range(0, 4).Select(static _ => Task.Run(ConfigurationService.Get<Teas>))];
        Task preload = loader.PreloadAsync(false, [typeof(Teas), typeof(Cups)], null);
        mayRead.Set();
        End(preload);

        Assert.Single(askers.Select(End).Distinct());
        // Five requests cost two reads, one for teas and one for cups.
        Assert.Equal(2, files.Reads);
        Assert.Equal(2, processed.Count);
    }

    [Fact]
    public void WhatIsNoTableOfThisVersionHoldsNothing()
    {
        // The relics file does have a row, but the table stays empty because of the version in its
        // schema.
        Assert.Empty(ConfigurationService.Get<Relics>());
        Assert.Null(ConfigurationService.Get<ITable>());
    }

    [Fact]
    public void AnObserverFollowsItsRowUntilTheTablesAreClearedAway()
    {
        TeaObserver observer = Observe<TeaObserver>("mint");

        Tea mint = observer.Entity;
        ConfigurationService.ReplaceValueInTable(typeof(Teas), "mint", "price", 9);
        // The value changes inside the row, so whoever holds the row sees it without asking again.
        Assert.Same(mint, observer.Entity);
        Assert.Equal(9, mint.Price);

        ConfigurationService.ClearEntireCache();
        Assert.Empty(EntityObserverManager.Observers);
        // After clearing, the observer fetches its row anew and gets the price of the file, 2, not
        // the replaced 9.
        Assert.Equal(2, observer.Entity.Price);

        // An unknown key gives a blank row and an error; only without a loader, as below, is the
        // row null.
        Assert.Equal(0, Observe<TeaObserver>("sage").Entity.Price);
        Assert.Contains(game.Errors, static error => error.Contains("\"sage\""));
        ConfigurationService.Setup(null);
        Assert.Null(Observe<TeaObserver>("mint").Entity);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// GetResult throws the task's own exception unwrapped, so the AggregateException expected
    /// above is one the loader made itself.
    /// </summary>
    private static void End(Task task) => task.GetAwaiter().GetResult();
    private static Teas End(Task<Teas> task) => task.GetAwaiter().GetResult();

    private static T Observe<T>(string key) where T : DataAsset, new()
    {
        T observer = DataAsset.Create<T>();
        // The key is read from saved text, as an asset would have it. With two dollar signs,
        // single braces are plain text and double ones insert the key.
        SavedForm.Read($$"""{ "entityKey": "{{key}}" }""", observer);
        return observer;
    }
}
