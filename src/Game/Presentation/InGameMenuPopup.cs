using Game.Matches;
using Game.UI.Popups;
using Game.Variables.Commands;

namespace Game.Presentation;

/// <summary>The menu of a match: go on, start over or leave.</summary>
public sealed class InGameMenuPopup : Popup
{
    [Field] private Command replayCommand;
    [Field] private Command loadSagamapCommand;

    public void OnClickReplay()
    {
        DisablePopup();
        replayCommand.Execute();
    }

    public void OnClickLeave()
    {
        DisablePopup();
        MatchVariables.Instance.CurrentMatchState.Value = MatchState.Quit;
        loadSagamapCommand.Execute();
    }
}
