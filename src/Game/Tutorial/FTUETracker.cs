using Engine.Content;
using Game.Matches;
using Game.Players;
using Game.States;
using Game.UI.Popups;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Tutorial;

/// <summary>One thing that a player is taught once: when it is due, and that it has been taught.</summary>
public abstract class FTUETracker : DataAsset
{
    [Field] private BoolVariable isComplete;
    [Field] private PlayerData playerData;
    /// <summary>The moments at which it looks whether it is due.</summary>
    [Field] private ScriptableEvent[] triggers = [];
    /// <summary>Of the tutorials that share this flag, one shows at a time.</summary>
    [Field] private BoolVariable IsShowingFTUE;
    /// <summary>Nothing is taught while the player chooses between two saved games.</summary>
    [Field] private BoolVariable hasSyncConflict;
    /// <summary>For a lesson that can wait: it takes its turn with the other popups that nobody asked for.</summary>
    [Field(Optional = true)] private PopupPace pace;

    public bool IsComplete => isComplete.Value;

    protected PlayerData PlayerData => playerData;
    protected bool IsDelayedDueToConflict { get; private set; }
    /// <summary>Lasts until the tutorial that was started last is complete or has been abandoned.</summary>
    protected Lifetime Showing { get; private set; }

    /// <summary>Begins to listen. Called once, at the start.</summary>
    public virtual void Activate()
    {
        foreach (ScriptableEvent trigger in triggers) trigger.Subscribe(this, OnTrigger);
        hasSyncConflict.Subscribe(this, HasSyncConflictOnValueChanged);
    }

    /// <summary>Shows the tutorial, due or not.</summary>
    public void TriggerFTUE()
    {
        Showing?.End();
        Showing = new();
        IsShowingFTUE.Value = true;
        Showing.AtEnd(() => IsShowingFTUE.Value = false);
        ShowFTUE();
    }

    public virtual void MarkComplete()
    {
        Showing?.End();
        SetComplete(true);
    }

    public void MarkIncomplete() => SetComplete(false);

    /// <summary>Told each step that its popup shows, and at the end the number after the last.</summary>
    public virtual void OnStep(int stepNumber) { }

    protected abstract bool ShouldShowFTUE();
    protected abstract void ShowFTUE();

    private void OnTrigger()
    {
        if (!playerData.HasLoadedOnce || IsComplete || IsShowingFTUE.Value || !ShouldShowFTUE()) return;
        if (hasSyncConflict.Value) IsDelayedDueToConflict = true;
        else if (pace == null || pace.TryTakeTurn(comesOnce: true)) TriggerFTUE();
    }

    private void HasSyncConflictOnValueChanged(bool hasConflict)
    {
        if (hasConflict || !IsDelayedDueToConflict) return;
        IsDelayedDueToConflict = false;
        if (StateIdentifiers.SagaMapState.IsOpen || StateIdentifiers.GameplayState.IsOpen) OnTrigger(); // or the next screen's events will
    }

    private void SetComplete(bool value)
    {
        isComplete.Value = value;
        playerData.Save();
    }
}

/// <summary>A tutorial that is a popup. If that goes before its end, such as with its scene, the tutorial is due again.</summary>
public abstract class FTUEPopupTracker : FTUETracker
{
    /// <summary>The name of the template, which is read only for those who need it.</summary>
    [Field] private string popupTemplate = "";

    protected Popup CurrentPopupInstance { get; private set; }

    /// <summary>Whether a turn waits for its shot, in a match that goes on and that the player is not about to leave.</summary>
    protected static bool IsTurnWaiting =>
        MatchVariables.Instance.TurnPrepared.Value && MatchVariables.Instance.CurrentMatchState.Value == MatchState.Ongoing
        && !StateIdentifiers.InGameMenuState.IsOpen && !StateIdentifiers.LeaveConfirmationState.IsOpen;

    protected override void ShowFTUE() =>
        Popup.Open(Templates.Get(popupTemplate).GetComponent<Popup>(), popup => CurrentPopupInstance = popup).AtEnd(Showing.End);
}

/// <summary>A tutorial that belongs to certain levels.</summary>
public class FTUELevelTracker : FTUEPopupTracker
{
    [Field] private IntVariable currentLevelNumber;
    /// <summary>Counted from 0.</summary>
    [Field] private int[] onLevels = [];

    protected bool IsPastItsLevels => Array.TrueForAll(onLevels, level => level < currentLevelNumber.Value);

    protected override bool ShouldShowFTUE() => onLevels.Contains(currentLevelNumber.Value);
}
