/*
 * Turns two popups into one awaited answer. A choice opens the confirmation popup and leaves it a
 * callback; its yes button runs that callback, which completes the task from ShowAndDecide. The
 * task takes a single result, so whichever comes first holds.
 */
using Game.Accounts.Backend;
using Game.UI.Popups;

namespace Game.Accounts.Sync;

/// <summary>Asks which of two saves is to stay. Closed without a confirmed choice, it decides nothing.</summary>
public sealed class SyncPopup : Popup
{
    [Field] private SyncConfirmationPopup syncConfirmationPopup;

    private readonly TaskCompletionSource<ResolveConflictResult> conflictResultPromise = new();

    public Task<ResolveConflictResult> ShowAndDecide() => conflictResultPromise.Task;

    public void ChooseDevice() => Confirm(ResolveConflictResult.KeepLocal);
    public void ChooseCloud() => Confirm(ResolveConflictResult.KeepRemote);

    protected override void Deactivate()
    {
        // After a confirmed choice this changes nothing, as the task already has its result.
        conflictResultPromise.TrySetResult(ResolveConflictResult.Cancel);
        base.Deactivate();
    }

    private void Confirm(ResolveConflictResult choice) => Open(syncConfirmationPopup, question => question.SetSyncPopupCallback(() =>
    {
        // The result is set before closing, or the Cancel in Deactivate could get in first.
        if (conflictResultPromise.TrySetResult(choice)) ClosePopup();
    }));
}

/// <summary>Asks whether the player is sure.</summary>
public sealed class SyncConfirmationPopup : Popup
{
    private Action popupCallback;

    public void SetSyncPopupCallback(Action callback) => popupCallback = callback;

    public void YesButtonCallback()
    {
        popupCallback?.Invoke();
        ClosePopup();
    }
}
