/*
 * Tests singletons as components and as assets: a component is made when first asked for, while
 * the asset comes from content. The tests cover a rival component, destruction and a request from
 * another thread.
 */
using Engine.Objects;
using Engine.Tests;
using Game.Core;
using Xunit;

namespace Game.Tests.Core;

public sealed class Innkeeper : SingletonBehaviour<Innkeeper>;
public sealed class Ledger : SingletonAsset<Ledger>;

public class SingletonTests
{
    [Fact]
    public void TheFirstComponentStaysAndAnotherGoes()
    {
        using TestRun game = new();
        Innkeeper keeper = Innkeeper.Instance;
        Innkeeper pretender = new SceneObject("Pretender").AddComponent<Innkeeper>();
        // The newcomer goes by the end of this frame, with one error.
        game.Frame();
        Assert.True(pretender == null && keeper == Innkeeper.Instance);
        Assert.Contains("never be more than 1 Game.Tests.Core.Innkeeper", Assert.Single(game.Errors));
    }

    [Fact]
    public void OnceDestroyedItIsNotMadeAgain()
    {
        using TestRun game = new();
        EngineObject.DestroyNow(Innkeeper.Instance);
        // Asks twice, since the first request must not cause a new one to be made either.
        Assert.True(Innkeeper.Instance == null && Innkeeper.Instance == null);
    }

    [Fact]
    public void AWorkerWaitsForTheMainThreadToFindIt()
    {
        using TestRun game = new(("assets/ledger.json", """{ "type": "Ledger", "name": "Ledger" }"""));
        Assert.Equal("Ledger", Ledger.Instance.Name);
        // The worker depends on the main thread, so the test runs frames instead of blocking on
        // the task.
        Task<Innkeeper> asking = Task.Run(static () => Innkeeper.Instance);
        while (!asking.IsCompleted) game.Frame();
        Assert.True(asking.IsCompletedSuccessfully && Innkeeper.Instance != null);
    }
}
