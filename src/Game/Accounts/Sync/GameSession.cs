using System.Collections;
using Engine.Scenes;
using Game.Accounts.Backend;
using Game.App;
using Game.App.Loading;
using Game.Core;
using Game.Economy;
using Game.Economy.Wallets;
using Game.Players;
using Game.States;
using Game.UI.Popups;
using Game.Users;
using Game.Variables;

namespace Game.Accounts.Sync;

/// <summary>The game's side of the cloud save: one sync at a time with at most one waiting, and a new start with a save that was restored.</summary>
public sealed class GameSession : CVAsset
{
    /// <summary>Whoever comes back to the window later than this may have played on another device.</summary>
    private const double SecondsUntilStale = 300;
    /// <summary>What closes is often followed by another popup, such as the one that tells what was bought.</summary>
    private const float SecondsToBeFree = 0.5f;

    /// <summary>The screens that a restore may take away: what the player pays, chooses or collects there would only be the older save's.</summary>
    private static readonly StateIdentifierReference[] leavableScreens =
    [
        StateIdentifiers.MainMenuState, StateIdentifiers.OpenBoxState, StateIdentifiers.ShopPopupState,
        StateIdentifiers.CuesState, StateIdentifiers.StarRoadState, StateIdentifiers.WorldTourPopupState,
    ];

    [Field] private SyncConflict syncConflict;
    [Field] private VaultraCriticalDataObserver criticalDataObserver;
    [Field] private PlayerData playerData;
    [Field] private WalletChangeNotifier walletChangeNotifier;
    [Field] private BoolVariable shouldTriggerRemoteCloudSync;
    [Field] private BoolVariable hasLinkConflict;
    /// <summary>Up while a box shows what it still has to give.</summary>
    [Field] private BoolVariable isBoxOpen;
    /// <summary>The way through the loading screen, after which everything shows what was restored.</summary>
    [Field] private SceneLoaderTransition start;
    [Field] private FadeCanvas fadeCanvas;
    [Field] private Popup errorPopup;

    private bool syncInProgress, hasPendingSync, isRestoreDue, hasLeftSave, isBack;
    private double syncedAt;
    private SceneObject curtain;

    /// <summary>A start that went wrong may lack wallet or progress. Half a save must not replace the cloud's.</summary>
    private bool IsSaveWhole => playerData.HasLoadedOnce && WalletServiceProvider.Implementation is IVaultraable;

    /// <summary>
    /// Whether a restore would interrupt nothing: no match, no purchase, no other popup. A box that is still shut comes again. Nor has
    /// anybody begun a level who has just come back to the window and finds its card there.
    /// </summary>
    private bool IsPlayerFree => StateIdentifiers.SagaMapState.IsOpen && !Checkout.IsOpen && !isBoxOpen.Value && !FadeCanvas.IsScreenLeaving
        && (Array.Exists(leavableScreens, static screen => screen.IsFocused) || isBack && StateIdentifiers.LevelInfoState.IsFocused);

    public void Initialize()
    {
        criticalDataObserver.OnCriticalDataDirtyEvent += () => Sync(forceSync: true);
        StateIdentifiers.MainMenuState.Subscribe(this, StateEventType.OnEnter, () => Sync(forceSync: true));
        ApplicationEvents.Focused += OnFocused;
    }

    public async Task<NewSessionResult> Login(LoginType loginType, string token) => (await VaultraService.CreateSessionAsync(loginType, token)).Result;

    /// <summary>A login that belongs to another account leads there. Whose save stays is settled by the next sync.</summary>
    public Task<VaultraResponse<AccountLinkingResult>> Link(LoginType loginType, string token, Dictionary<string, string> loginOptions)
    {
        hasLinkConflict.Value = false;
        return VaultraService.LinkLoginAsync(loginType, token, LoginLinkConflictResolutionWithRemote, loginOptions);
    }

    /// <summary>Unless it is forced, a sync runs only while the map has the focus.</summary>
    public bool CanSync(bool forceSync) => !syncInProgress && (forceSync || StateIdentifiers.SagaMapState.IsOpen && StateIdentifiers.MainMenuState.IsFocused);

    /// <summary>Returns at once. A request that cannot run now follows the next sync that ends.</summary>
    public async void Sync(bool forceSync)
    {
        if (!CanSync(forceSync))
        {
            hasPendingSync = true;
            return;
        }
        syncInProgress = true;
        syncedAt = Clock.Seconds;
        await SyncInternal();
        syncInProgress = isBack = false;
        if (!hasPendingSync) return;
        hasPendingSync = false;
        Sync(forceSync: true);
    }

    /// <summary>
    /// Sends what this frame gives the player, once all of it is noted. Many close the game right after, and another device is not to offer
    /// it again.
    /// </summary>
    public void SyncAfterFrame() => EngineThreadDispatcher.Invoke(() => Sync(forceSync: true), runImmediately: false);

    private void OnFocused(bool focused)
    {
        if (!focused || syncInProgress || Clock.Seconds - syncedAt < SecondsUntilStale || !StateIdentifiers.SagaMapState.IsOpen) return;
        isBack = true;
        Sync(forceSync: true);
    }

    private async Task SyncInternal()
    {
        if (!IsSaveWhole) return;
        hasLeftSave = false;
        SyncResult result = SyncResult.Faulted;
        try
        {
            result = (await VaultraService.SyncAsync(ConflictResolutionSavedData, MayRestore)).Result;
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
        }
        bool isRestored = result == SyncResult.RestoreSuccess;
        if (isRestored)
        {
            walletChangeNotifier.RefreshVariables();
            criticalDataObserver.Reset();
        }
        if (isRestored || hasLeftSave) CoroutineSurrogate.StartCoroutine(StartAnew(hasFailed: result == SyncResult.Faulted));
    }

    private IEnumerator StartAnew(bool hasFailed)
    {
        playerData.ForgetSagaMapVisits(); // so the pin stands on the level that the player chose by
        shouldTriggerRemoteCloudSync.Value = true;
        while (start.IsLoading) yield return null;
        if (hasFailed)
        {
            Destroy(curtain);
            yield return Popup.OpenUntilClosed(errorPopup);
        }
        if (shouldTriggerRemoteCloudSync.Value) yield return SceneManager.Load(start.NewScene.Name); // else the start that was under way has taken it in
        Destroy(curtain);
    }

    /// <summary>A restore that nobody asked for interrupts nothing. It is tried again when the player is free.</summary>
    private Task<bool> MayRestore()
    {
        if (StateIdentifiers.LoadingState.IsOpen) return Task.FromResult(true); // no screen has shown the former save yet
        if (!IsPlayerFree)
        {
            if (!isRestoreDue) CoroutineSurrogate.StartCoroutine(SyncWhenFree());
            return Task.FromResult(false);
        }
        TaskCompletionSource<bool> left = new();
        CoroutineSurrogate.StartCoroutine(LeaveSave(() => left.SetResult(true)));
        return left.Task;
    }

    private IEnumerator SyncWhenFree()
    {
        isRestoreDue = true;
        for (float free = 0; free < SecondsToBeFree; free = IsPlayerFree ? free + Time.Delta : 0) yield return null;
        isRestoreDue = false;
        Sync(forceSync: true);
    }

    private void ConflictResolutionSavedData(DataInfo localData, DataInfo remoteData, ConflictResolutionResultCallback resultCallback) =>
        syncConflict.Decide(localData, remoteData,
            onAsked: () => hasPendingSync = false, // whatever waited is about the same two saves, and would only ask again
            onDecided: (result, isChosen) =>
            {
                if (result != ResolveConflictResult.KeepRemote) resultCallback(result);
                else if (isChosen) CoroutineSurrogate.StartCoroutine(LeaveSave(() => resultCallback(result)));
                else RestoreUnasked(localData, remoteData, resultCallback);
            });

    private async void RestoreUnasked(DataInfo localData, DataInfo remoteData, ConflictResolutionResultCallback resultCallback)
    {
        bool isNow = await MayRestore() && syncConflict.DecideUnasked(localData, remoteData) == ResolveConflictResult.KeepRemote;
        resultCallback(isNow ? ResolveConflictResult.KeepRemote : ResolveConflictResult.Cancel);
    }

    /// <summary>Takes the screen away first, so that a match or a box that is open there ends with its own save and cannot reach the next one.</summary>
    private IEnumerator LeaveSave(Action onLeft)
    {
        hasLeftSave = SceneLoader.Instance.IsLeavingForStart = true;
        FadeCanvas fade = Instantiate(fadeCanvas);
        KeepAcrossScenes(curtain = fade.SceneObject);
        yield return fade.FadeOutEnumerator();
        yield return SceneManager.Unload(SceneManager.ActiveScene);
        onLeft();
    }

    private void LoginLinkConflictResolutionWithRemote(
        DataInfo localData, DataInfo remoteData, string[] linkedProviders, ConflictResolutionResultCallback resultCallback)
    {
        hasLinkConflict.Value = true;
        resultCallback(ResolveConflictResult.KeepRemote);
    }
}
