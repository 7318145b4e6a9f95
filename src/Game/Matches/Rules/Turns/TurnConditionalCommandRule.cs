using Game.Variables.Commands;

namespace Game.Matches.Rules.Turns;

/// <summary>Runs what was armed. Out of turns nothing runs and nothing is disarmed, since the match may go on.</summary>
public sealed class TurnConditionalCommandRule : TurnConditionalCommandRuleBase
{
    [Field] private ConditionalCommand[] onTurnStartCommands = [];
    /// <summary>Once armed, these run at the end of every turn of the match.</summary>
    [Field] private ConditionalCommand[] onTurnEndCommands = [];

    public override void OnMatchStart()
    {
        Disarm(onTurnStartCommands);
        Disarm(onTurnEndCommands);
    }

    public override void OnTurnStart() => Run(onTurnStartCommands);
    public override void OnTurnEnd() => Run(onTurnEndCommands);
    public override void ResetCommands() => Disarm(onTurnStartCommands);

    private static void Run(ConditionalCommand[] commands)
    {
        if (Shared.IsOutOfTurns) return;
        foreach (ConditionalCommand command in commands)
            if (command.IsActive) command.ExecuteCommand();
    }

    private static void Disarm(ConditionalCommand[] commands)
    {
        if (Shared.IsOutOfTurns) return;
        foreach (ConditionalCommand command in commands) command.IsActive = false;
    }
}
