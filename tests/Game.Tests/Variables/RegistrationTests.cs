using Engine.Content;
using Engine.Objects;
using Engine.Tests;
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
        EngineObject.DestroyNow(older);
        Assert.Same(newer.Transform, current.Value);
        EngineObject.DestroyNow(newer);
        Assert.Null(current.Value);
    }
}
