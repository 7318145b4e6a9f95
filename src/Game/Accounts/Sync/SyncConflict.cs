using System.Collections;
using Engine.Content;
using Engine.Scenes;
using Game.Accounts.Backend;
using Game.App.Loading;
using Game.Core;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Wallets;
using Game.Players;
using Game.States;
using Game.UI.Popups;
using Game.Users;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Accounts.Sync;

/// <summary>Lets the player choose between the device's save and the cloud's, unless the device has all that the cloud has.</summary>
public sealed class SyncConflict : DataAsset
{
    private const string ProgressionId = "progression", WalletId = "wallet";

    [Field] private TransientPlayerData localPlayerData;
    [Field] private TransientPlayerData serverPlayerData;
    [Field] private SyncStatsModel localSyncStatsModel;
    [Field] private SyncStatsModel serverSyncStatsModel;
    [Field] private SyncConflictReport report;
    [Field] private PlayerData playerData;
    /// <summary>True until the player has chosen. The tutorial waits meanwhile.</summary>
    [Field] private BoolVariable hasSyncConflict;
    [Field] private BoolVariable canShowSagaMap;
    [Field] private BoolVariable isMatchRunning;
    [Field] private BoolVariable ongoingShot;
    [Field] private ScriptableEvent onEnteredSagaMapAfterAnimations;
    [Field] private ScriptableEvent suppressLevelInfo;

    /// <summary>Not on the loading screen, not on a map that the tutorial is leading past, not over a shot, and not below the store's own window.</summary>
    private bool IsGoodMoment =>
        (StateIdentifiers.SagaMapState.IsOpen && canShowSagaMap.Value || isMatchRunning.Value && !ongoingShot.Value) && !Checkout.IsOpen;

    /// <param name="localData">The device's save. One that has lost a part is never kept without asking.</param>
    /// <param name="remoteData">The cloud's save.</param>
    /// <param name="onAsked">Called when the question is put to the player.</param>
    /// <param name="onDecided">Called once, whatever happens.</param>
    public void Decide(DataInfo localData, DataInfo remoteData, Action onAsked, Action<ResolveConflictResult> onDecided)
    {
        ReadDevice();
        Read(remoteData.GetSummary(ProgressionId), remoteData.GetSummary(WalletId), serverPlayerData, serverSyncStatsModel);
        bool isSame = localSyncStatsModel.Figures == serverSyncStatsModel.Figures && HasAllProductsOfCloud();
        if (isSame && !localData.HasLostPart) onDecided(ResolveConflictResult.KeepLocal);
        else CoroutineSurrogate.StartCoroutine(Ask(onAsked, onDecided));
    }

    /// <summary>The figures tell nothing of helpers, nor of which cues there are. Lives don't count, since they come by themselves.</summary>
    private bool HasAllProductsOfCloud() => EclServiceProvider.Implementation.Products.All(product =>
        product.TextId == playerData.Wallet.Life.ProductId
        || localPlayerData.GetWalletProductValue(product.TextId) >= serverPlayerData.GetWalletProductValue(product.TextId));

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

    private IEnumerator Ask(Action onAsked, Action<ResolveConflictResult> onDecided)
    {
        Lifetime question = new();
        onEnteredSagaMapAfterAnimations.Subscribe(question, suppressLevelInfo.Trigger);
        Guard.Call(() => hasSyncConflict.Value = true);
        StateIdentifiers.FacebookUpgradeState.Exit();
        SyncPopup syncPopup = Library.Get<SyncPopup>(nameof(SyncPopup)); // by name: few runs ever need it built
        Task<ResolveConflictResult> choice;
        Scene askedIn;
        string asked;
        do
        {
            while (!IsGoodMoment || !syncPopup.StateIdentifier.MayEnter) yield return null;
            choice = Task.FromResult(ResolveConflictResult.Cancel);
            (askedIn, asked) = (SceneManager.ActiveScene, ReadDevice());
            StateIdentifiers.InfoPopupState.Exit();
            onAsked();
            Popup.Open(syncPopup, popup => choice = popup.ShowAndDecide());
            yield return choice;
        }
        while (choice.Result == ResolveConflictResult.Cancel && SceneManager.ActiveScene != askedIn // a change of scene is no answer
            || choice.Result == ResolveConflictResult.KeepRemote && ReadDevice() != asked); // nobody gives away what they were not shown

        question.End();
        if (choice.Result != ResolveConflictResult.Cancel) Guard.Call(() => Report(choice.Result));
        onDecided(choice.Result);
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
