using Game.Variables;
using Game.Variables.History;

namespace Game.Matches;

/// <summary>
/// Takes snapshots of the whole match: one for each turn, as it was when its shot was taken. The newest one stands for the
/// present.
/// </summary>
public sealed class MatchHistory : DataAsset
{
    /// <summary>What a snapshot records, restored in this order.</summary>
    [Field] private BaseVariable[] variables = [];
    [Field] private BallVariables[] ballVariablesToClearOnReset = [];
    [Field] private BallVariablesArrayVariable[] ballVariablesArrayVariablesToClearOnReset = [];

    private readonly List<IHistoryElement> historyElements = [];

    /// <summary>The number of snapshots.</summary>
    public int HistorySize { get; private set; }

    public void SaveMemento()
    {
        HistorySize++;
        foreach (IHistoryElement element in historyElements) element.SaveMemento();
    }

    /// <summary>Forgets the newest snapshot.</summary>
    public void DeletePreviousMemento()
    {
        if (HistorySize == 0) return;
        HistorySize--;
        foreach (IHistoryElement element in historyElements) element.DeletePreviousMemento();
    }

    /// <summary>Forgets the newest snapshot and restores the one below it.</summary>
    public void LoadPreviousMemento()
    {
        if (HistorySize == 0) return;
        HistorySize--;
        foreach (IHistoryElement element in historyElements) element.LoadPreviousMemento();
    }

    /// <summary>Forgets everything, for a new match.</summary>
    public void ResetMementos()
    {
        HistorySize = 0;
        foreach (IHistoryElement element in historyElements) element.ClearMementos();
        historyElements.Clear();
        foreach (BaseVariable variable in variables) historyElements.Add(variable.GetHistoryElement());
        foreach (BallVariables balls in ballVariablesToClearOnReset) balls.Clear();
        foreach (BallVariablesArrayVariable groups in ballVariablesArrayVariablesToClearOnReset) groups.Clear();
    }
}
