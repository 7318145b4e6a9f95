/*
 * Marks a match still under way as restarting, then loads the gameplay scene; a match already
 * decided keeps its state.
 */
using Game.App.Loading;
using Game.Variables.Commands;

namespace Game.Matches;

/// <summary>Starts the level anew.</summary>
public sealed class ReplayLevelCommand : Command
{
    [Field] private LoadSceneCommand loadGameplay;

    public override void Execute()
    {
        MatchStateVariable state = MatchVariables.Instance.CurrentMatchState;
        if (state.Value == MatchState.Ongoing) state.Value = MatchState.Restarting;
        loadGameplay.Execute();
    }
}
