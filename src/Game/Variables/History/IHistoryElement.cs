namespace Game.Variables.History;

/// <summary>The undo history of one variable. Whoever drives several of them keeps them in step.</summary>
public interface IHistoryElement
{
    /// <summary>Goes back one step: the newest memento stands for the present, so the one below it is restored.</summary>
    void LoadPreviousMemento();

    /// <summary>Forgets the newest step without restoring anything.</summary>
    void DeletePreviousMemento();

    /// <summary>Records the present value as the newest step.</summary>
    void SaveMemento();

    void ClearMementos();
}
