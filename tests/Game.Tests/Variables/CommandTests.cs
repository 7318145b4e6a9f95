/*
 * Runs one command that sets a bool variable, from a button and through a conditional command, and
 * counts what the variable's subscribers hear.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.Variables;
using Game.Variables.Commands;
using Xunit;

namespace Game.Tests.Variables;

public class CommandTests
{
    [Fact]
    public void ACommandChangesItsVariableEachTime()
    {
        using TestRun run = new(("assets/commands.json", """
            [
              { "type": "BoolVariable", "name": "Sound" },
              { "type": "ChangeBoolCommand", "name": "SoundOn", "variable": "@Sound", "intendedValue": true },
              { "type": "BoolVariable", "name": "IsActive" },
              { "type": "ConditionalCommand", "name": "WhenAsked", "isActive": "@IsActive", "command": "@SoundOn" }
            ]
            """));
        List<bool> heard = [];
        Library.Get<BoolVariable>("Sound").OnValueChanged += heard.Add;
        CommandButton button = new SceneObject("Button").AddComponent<CommandButton>();
        // A button pressed before Initialize has no command: that gives one logged error and no
        // exception.
        button.OnPress();
        Assert.Single(run.Errors);
        button.Initialize(Library.Get<Command>("SoundOn"));
        button.OnPress();
        button.OnPress();
        Library.Get<ConditionalCommand>("WhenAsked").ExecuteCommand();
        // Sound is already true after the first press, yet each execution is heard. The third
        // comes through WhenAsked, although nothing here sets IsActive.
        Assert.Equal([true, true, true], heard);
        Assert.Equal("SoundOn", Library.Get<Command>("SoundOn").Description);
    }
}
