/*
 * Checks the components by which scene objects enter themselves into shared variables when they
 * are instantiated and leave them when destroyed. A single variable holds the latest object, while
 * an array variable holds all that live. The assertions follow without a frame in between, so
 * registration and removal must take effect at once.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.Matches;
using Game.Physics;
using Game.Variables;
using Xunit;

namespace Game.Tests.Variables;

public class RegistrationTests
{
    [Fact]
    public void AnObjectLeavesItsVariableUnlessANewerOneTookThePlace()
    {
        using TestRun run = new(
            ("assets/cue.json", """{ "type": "TransformVariable", "name": "CurrentCue" }"""),
            ("templates/Cue.json", """{ "name": "Cue", "RegisterTransformVariable": { "componentVariable": "@CurrentCue" } }"""));
        TransformVariable current = Library.Get<TransformVariable>("CurrentCue");
        SceneObject older = EngineObject.Instantiate(Templates.Get("Cue"));
        Assert.Same(older.Transform, current.Value);
        SceneObject newer = EngineObject.Instantiate(Templates.Get("Cue"));
        // The older cue no longer holds the place, so its removal must not clear the variable.
        // Only the cue that is still entered, the newer one, empties it when it goes.
        EngineObject.DestroyNow(older);
        Assert.Same(newer.Transform, current.Value);
        EngineObject.DestroyNow(newer);
        Assert.Null(current.Value);
    }

    [Fact]
    public void ABallAndAPocketCanMakeThemselvesKnown()
    {
        using PlayedGame game = PlayedGame.OnMap(
            ("assets/known.json", """[{ "type": "BallVariable", "name": "KnownBall" }, { "type": "PocketVariables", "name": "KnownPockets" }]"""),
            ("templates/Known.json", """
                { "children": [{ "CircleCollider": { "radius": 3.8 }, "Ball": {}, "RegisterBallVariable": { "componentVariable": "@KnownBall" } },
                               { "use": "KeyholeSidePocket", "RegisterPocketsVariable": { "componentVariable": "@KnownPockets" } }] }
                """));
        SceneObject known = EngineObject.Instantiate(Templates.Get("Known"));
        Assert.Same(known.GetComponentInChildren<Ball>(), Library.Get<BallVariable>("KnownBall").Value);
        // The pockets variable takes a list, so it is compared with the VisualPocket components
        // under the root, in order.
        Assert.Equal(known.GetComponentsInChildren<VisualPocket>(), Library.Get<PocketVariables>("KnownPockets").Values);
    }

    [Fact]
    public void AnArrayListsItsObjectsForAsLongAsTheyLive()
    {
        using TestRun run = new(
            ("assets/balls.json", """{ "type": "BallVariables", "name": "Balls" }"""),
            ("templates/Ball.json", """{ "CircleCollider": { "radius": 3.8 }, "Ball": {}, "RegisterBallsVariable": { "componentVariable": "@Balls" } }"""));
        SceneObject[] balls = [.. Enumerable.Range(0, 3).Select(static _ => EngineObject.Instantiate(Templates.Get("Ball")))];
        // The middle one goes, so the test also shows that the others keep their order.
        EngineObject.DestroyNow(balls[1]);
        Assert.Equal([balls[0], balls[2]], Library.Get<BallVariables>("Balls").Values.Select(static ball => ball.SceneObject));
    }
}
