/*
 * Tests the object pools with two small templates that exist only in this TestRun. Both carry a
 * Lantern, which writes down each call from its pool, so its notes tell the life of a copy in
 * order. The tests follow copies through spawning, return, reuse and destruction, including a
 * change of scene.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Scenes;
using Engine.Tests;
using Game.Core.Pools;
using Xunit;

namespace Game.Tests.Core;

/// <summary>
/// Notes gather one word per call: "made lit out lit again " is a copy made once, used, returned
/// and used a second time.
/// </summary>
public sealed class Lantern : Behaviour, IOnPool, IOnSpawn, IOnDespawn
{
    public string Notes { get; private set; } = "";

    public void OnPool() => Notes += "made ";
    public void OnSpawn() => Notes += GetComponent<PoolMember>().IsFirstSpawn ? "lit " : "lit again ";
    public void OnDespawn() => Notes += "out ";
}

public sealed class PoolTests : IDisposable
{
    /// <summary>
    /// Torch limits its pool to two copies, while Lantern brings no settings of its own.
    /// </summary>
    private readonly TestRun game = new(
        ("assets/pools.json", """{ "type": "SimplePoolSettings", "name": "SimplePoolSettings", "despawnOnSceneUnload": true }"""),
        ("templates/Lantern.json", """{ "Lantern": {} }"""),
        ("templates/Torch.json", """{ "Lantern": {}, "PoolSettings": { "poolSize": 2, "maxPoolSize": 2 } }"""));
    private readonly SceneObject lantern = Templates.Get("Lantern");

    public void Dispose() => game.Dispose();

    [Fact]
    public void CopiesAreUsedAgainAndToldSo()
    {
        Pool pool = SimplePool.GetOrCreatePool(lantern, 1);
        SceneObject copy = SimplePool.Spawn(lantern);
        SimplePool.Despawn(copy);
        // The second return must change nothing: the notes below hold a single "out ".
        SimplePool.Despawn(copy);
        Assert.False(copy.IsActive);
        Assert.Same(copy, SimplePool.Spawn(lantern));
        Assert.Equal("made lit out lit again ", copy.GetComponent<Lantern>().Notes);
        // The one copy made in advance is in use, so this makes a second, which also counts as
        // created after the setup.
        Assert.Equal("Lantern (2)", SimplePool.Spawn(lantern).Name);
        Assert.Equal((2, 1), (pool.TotalObjectCount, pool.CreatedAfterInitialSetup));
    }

    [Fact]
    public void AFullPoolTakesBackTheCopyLongestInUse()
    {
        Lantern torch = Templates.Get("Torch").GetComponent<Lantern>(), first = SimplePool.Spawn(torch);
        SimplePool.Spawn(torch);
        // Both allowed copies are out, so the third request takes the first one back and hands it
        // out again.
        Assert.Same(first, SimplePool.Spawn(torch));
        Assert.Equal("made lit out lit again ", first.Notes);
    }

    [Fact]
    public void PreloadingFillsUpToItsQuantity()
    {
        SimplePool.Preload(lantern, 5);
        // Five exist already, so asking for two adds none; the quantity is a total, not an
        // addition.
        SimplePool.Preload(lantern, 2);
        Assert.Equal(5, SimplePool.GetOrCreatePool(lantern).TotalObjectCount);
    }

    [Fact]
    public void ADestroyedCopyIsReportedUnlessItsPoolWentWithIt()
    {
        EngineObject.DestroyNow(SimplePool.Spawn(lantern));
        Assert.Contains("Lantern (1) been destroyed while", Assert.Single(game.Errors));

        SimplePool.DestroyPool(lantern);
        // The successor is made before the next frame. Whatever that frame still clears of the old
        // pool must neither remove the new one nor report its copies.
        Pool successor = SimplePool.GetOrCreatePool(lantern);
        game.Frame();
        Assert.Same(successor, SimplePool.GetOrCreatePool(lantern));
        Assert.Single(game.Errors);
    }

    [Fact]
    public void CopiesOfLastingPoolsLeaveASceneInTime()
    {
        SceneObject shelf = new("Shelf");
        SceneObject copy = SimplePool.Spawn(lantern, shelf.Transform);
        // Has to come before the load: the copy hangs on the shelf and would otherwise be
        // destroyed with the scene.
        SimplePool.OnBeforeSceneUnload(shelf.Scene);
        SceneManager.Load("First");
        game.Frame();
        Assert.True(copy != null && !copy.IsActive);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void ACopyReturnsByItself()
    {
        SceneObject copy = SimplePool.Spawn(lantern).DespawnAfterSeconds(0.1f);
        // Three frames stay below 0.1 seconds, and the five that follow go past it.
        game.Frames(3);
        Assert.True(copy.IsActive);
        game.Frames(5);
        Assert.False(copy.IsActive);
    }
}
