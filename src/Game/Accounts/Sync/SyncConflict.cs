using System.Collections;
using Engine.Content;
using Engine.Scenes;
using Game.Accounts.Backend;
using Game.App.Loading;
using Game.Core;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Lives;
using Game.Economy.Wallets;
using Game.Players;
using Game.States;
using Game.UI.Popups;
using Game.Users;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Accounts.Sync;

/// <summary>Lets the player choose between the device's save and the cloud's, unless the two would look the same to them.</summary>
public sealed class SyncConflict : DataAsset
{
    private const string ProgressionId = "progression", WalletId = "wallet";
    /// <summary>In seconds: their end may be computed from two clocks.</summary>
    private const double EndlessLivesJitter = 1;

    [Field] private TransientPlayerData localPlayerData;
    [Field] private TransientPlayerData serverPlayerData;
    [Field] private SyncStatsModel localSyncStatsModel;
    [Field] private SyncStatsModel serverSyncStatsModel;
    [Field] private SyncConflictReport report;
    [Field] private PlayerData playerData;
    [Field] private LivesServiceDataVariable livesData;
    /// <summary>True until the player has chosen. The tutorial waits meanwhile.</summary>
    [Field] private BoolVariable hasSyncConflict;
    [Field] private BoolVariable canShowSagaMap;
    [Field] private BoolVariable isMatchRunning;
    [Field] private BoolVariable ongoingShot;
    [Field] private BoolVariable isBoxOpen;
    [Field] private ScriptableEvent onEnteredSagaMapAfterAnimations;
    [Field] private ScriptableEvent suppressLevelInfo;

    /// <summary>
    /// Not on the loading screen, not on a map that the tutorial is leading past, not over a shot or the cards of a box, and not below the store's own window.
    /// </summary>
    private bool IsGoodMoment =>
        (StateIdentifiers.SagaMapState.IsOpen && canShowSagaMap.Value || isMatchRunning.Value && !ongoingShot.Value) && !isBoxOpen.Value && !Checkout.IsOpen;

    /// <param name="localData">The device's save.</param>
    /// <param name="remoteData">The cloud's save.</param>
    /// <param name="onAsked">Called when the question is put to the player.</param>
    /// <param name="onDecided">Called once, whatever happens, with the decision and whether it is the player's.</param>
    public void Decide(DataInfo localData, DataInfo remoteData, Action onAsked, Action<ResolveConflictResult, bool> onDecided)
    {
        if (DecideUnasked(localData, remoteData) is { } unasked) onDecided(unasked, false);
        else CoroutineSurrogate.StartCoroutine(Ask(localData, remoteData, onAsked, onDecided));
    }

    /// <summary>
    /// Which save stays without a question, or null if the player has to choose. Where all figures are the same, nobody could.
    /// Then it is the save that has all products of the other, and else the device's, unless that has lost a part.
    /// </summary>
    public ResolveConflictResult? DecideUnasked(DataInfo localData, DataInfo remoteData)
    {
        ReadDevice();
        Read(remoteData.GetSummary(ProgressionId), remoteData.GetSummary(WalletId), serverPlayerData, serverSyncStatsModel);
        if (localSyncStatsModel.Figures != serverSyncStatsModel.Figures) return null;
        double longerHere = (livesData.EndOfModifiers - ReadLives((SavedData)remoteData).EndOfModifiers).TotalSeconds; // no wallet tells of these lives
        bool hasDeviceAll = longerHere > -EndlessLivesJitter && HasAllProducts(localPlayerData, serverPlayerData);
        bool hasCloudAll = longerHere < EndlessLivesJitter && HasAllProducts(serverPlayerData, localPlayerData);
        bool isCloudBetter = hasDeviceAll == hasCloudAll ? localData.HasLostPart : hasCloudAll;
        return isCloudBetter && !remoteData.HasLostPart ? ResolveConflictResult.KeepRemote : ResolveConflictResult.KeepLocal;
    }

    /// <summary>Lives don't count, since they come by themselves.</summary>
    private bool HasAllProducts(TransientPlayerData save, TransientPlayerData other) => EclServiceProvider.Implementation.Products.All(product =>
        product.TextId == playerData.Wallet.Life.ProductId || save.GetWalletProductValue(product.TextId) >= other.GetWalletProductValue(product.TextId));

    private LivesServiceDataVariable ReadLives(SavedData save)
    {
        LivesServiceDataVariable lives = Create<LivesServiceDataVariable>();
        if (save.GameState?.Get(ProgressionId).GetValueOrDefault(livesData.SerializationKey) is string saved) Guard.Call(() => SavedForm.Read(saved, lives));
        return lives;
    }

    /// <summary>Fills in what the device has now, and describes it, again without lives.</summary>
    private string ReadDevice()
    {
        Dictionary<string, object> owned = ((IVaultraable)WalletServiceProvider.Implementation).VaultraSummary(null);
        Read(playerData.VaultraSummary(null), owned, localPlayerData, localSyncStatsModel);
        return string.Join(' ', owned.Where(product => product.Key != playerData.Wallet.Life.ProductId)) + localSyncStatsModel.Figures;
    }

    private static void Read(Dictionary<string, object> progress, Dictionary<string, object> wallet, TransientPlayerData reader, SyncStatsModel model)
    {
        reader.Init(progress, wallet);
        model.Figures = new(reader.GetLevels(), reader.GetStars(), reader.GetCoins(), reader.GetCues(), reader.GetCrowns());
    }

    private IEnumerator Ask(DataInfo localData, DataInfo remoteData, Action onAsked, Action<ResolveConflictResult, bool> onDecided)
    {
        Lifetime question = new();
        onEnteredSagaMapAfterAnimations.Subscribe(question, suppressLevelInfo.Trigger);
        Guard.Call(() => hasSyncConflict.Value = true);
        StateIdentifiers.FacebookUpgradeState.Exit();
        SyncPopup syncPopup = Library.Get<SyncPopup>(nameof(SyncPopup)); // by name: few runs ever need it built
        ResolveConflictResult? unasked;
        Task<ResolveConflictResult> choice;
        Scene askedIn;
        string asked;
        do
        {
            while (!IsGoodMoment || !syncPopup.StateIdentifier.MayEnter) yield return null;
            unasked = DecideUnasked(localData, remoteData); // the player went on, and may have caught up with the cloud
            choice = Task.FromResult(unasked ?? ResolveConflictResult.Cancel);
            if (unasked != null) break;
            (askedIn, asked) = (SceneManager.ActiveScene, ReadDevice());
            StateIdentifiers.InfoPopupState.Exit();
            onAsked();
            Popup.Open(syncPopup, popup => choice = popup.ShowAndDecide());
            yield return choice;
        }
        while (choice.Result == ResolveConflictResult.Cancel && SceneManager.ActiveScene != askedIn // a change of scene is no answer
            || choice.Result == ResolveConflictResult.KeepRemote && ReadDevice() != asked); // nobody gives away what they were not shown

        question.End();
        if (unasked == null && choice.Result != ResolveConflictResult.Cancel) Guard.Call(() => Report(choice.Result));
        onDecided(choice.Result, unasked == null);
        do yield return null; // a tutorial that waits is to find the chosen save in place, and its screen
        while (FadeCanvas.IsScreenLeaving);
        hasSyncConflict.Value = false;
    }

    private void Report(ResolveConflictResult choice)
    {
        report.SendAnalyticsEvents(localPlayerData, serverPlayerData, isCloudKept: choice == ResolveConflictResult.KeepRemote);
        playerData.Save();
    }
}
