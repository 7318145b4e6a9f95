using System.Runtime.CompilerServices;
using Engine.Content;
using Engine.Objects;
using Game.Map;
using Game.Matches;
using Game.Tests.Matches;
using Game.Variables.Commands;
using Xunit;

namespace Game.Tests;

public class MemoryTests
{
    /// <summary>One subscription that outlives its owner keeps a whole scene, for every visit.</summary>
    [Fact]
    public void ScenesThatWereLeftAreLetGo()
    {
        using PlayedGame game = PlayedGame.OnMap();
        List<WeakReference> visited = [];
        for (int visit = 0; visit < 4; visit++)
        {
            visited.Add(Watch<SagaMap>());
            _ = new PlayedMatch(game, "FirstLight");
            visited.Add(Watch<Match>());
            Library.Get<Command>("GoToMap").Execute();
            game.PlayToMap();
        }
        GC.Collect();
        // Variables still name parts of the last scenes, and pools of the first.
        Assert.DoesNotContain(visited[2..4], static scene => scene.IsAlive);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Watch<T>() where T : class => new(Loaded.First<T>());
}
