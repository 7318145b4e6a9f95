/*
 * Adds one to the session count when executed, and leaves saving to others.
 */
using Game.Variables.Commands;

namespace Game.Players.Sessions;

public sealed class IncreaseSessionCountByOne : Command
{
    [Field] private SessionCountIntVariable sessionCount;

    public override void Execute() => sessionCount.Value++;
}
