/*
 * Adds one to the shared session count whenever it is executed.
 */
using Game.Variables.Commands;

namespace Game.App.Sessions;

public sealed class IncreaseSessionCountByOne : Command
{
    [Field] private SessionCountIntVariable sessionCount;

    public override void Execute() => sessionCount.Value++;
}
