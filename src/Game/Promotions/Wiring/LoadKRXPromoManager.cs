/*
 * Runs as a loading step that prepares storage, sets up the PromoManager with its delegates and
 * requests the campaign configurations. It waits a frame at a time, so the game keeps running
 * meanwhile, and publishes the queued events only when the configurations are there. A repeated
 * load keeps the existing manager but hands it new delegates.
 */
using System.Collections;
using Game.App;
using Game.Debug;
using Game.States;

namespace Game.Promotions.Wiring;

/// <summary>Joins the offers to the game and loads the campaigns. It has to be done before the first scene that shows offers.</summary>
public sealed class LoadKRXPromoManager : LoadOperation
{
    [Field] private KRXPromoDataAccessDelegateSupport dataAccessSupport;
    [Field] private KRXPromoActionDelegateSupport actionSupport;
    [Field] private KRXPromoAssetKeys assetKeys;

    public override void ResetOperation(bool force)
    {
        if (force) PromoManager.Instance?.SaveAllDataAndCleanUp();
        base.ResetOperation(force);
    }

    protected override void OnAssetEnabled() => StorageUtils.Prepare();

    protected override IEnumerator LoadInternalEnumerator()
    {
        while (!StorageUtils.Prepare().IsCompleted) yield return null;
        PromoManager manager = InitializePromoSystem();
        manager.DeliveryDelegate.RequestPromoConfiguration();
        while (!manager.DeliveryDelegate.AreConfigurationsLoaded) yield return null;
        manager.PublishQueuedEvents();
    }

    private PromoManager InitializePromoSystem()
    {
        KRXPromoDataAccessDelegate dataAccess = new(dataAccessSupport);
        KRXPromoActionDelegate action = new(actionSupport);
        // A manager from an earlier load is saved and cleaned up before it is set up again. The
        // subscriptions in the other branch are made only along with a new manager, so a second
        // load doesn't make them fire twice.
        if (PromoManager.Instance is { } manager) manager.SaveAllDataAndCleanUp();
        else
        {
            PromoManager.Instance = manager = new();
            DebugMenu.RegisterDebuggableObject(dataAccess);
            action.ListenToPurchases();
            StateMachine.SubscribeToStateExit(StateIdentifiers.LoadingState, PromoEventLayer.Instance.OnLoadingExit);
            StateMachine.SubscribeToStateExit(StateIdentifiers.GameplayState, PromoEventLayer.Instance.OnGameplayExit);
        }

        manager.SetupPromoManager(
            action, new KRXPromoProductDelegate(), new KRXPromoLocalizationDelegate(), dataAccess, new KRXPromoDeliveryDelegate(assetKeys),
            new KRXPromoLayoutDelegate(), new KRXPromoAnalyticsDelegate());
        manager.InitializeAndLoadSystems();
        // Sets the time before the campaigns are requested, without waiting for a
        // KRXPromoManager's next Update.
        manager.SetCurrentTimestamp(PromoClock.Now, force: true);
        return manager;
    }
}
