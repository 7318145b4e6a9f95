/*
 * Takes a button press from check to settlement. ExecuteAction asks CanExecute, looks the method
 * name up in a fixed table and calls the action delegate. An immediate result goes straight to
 * ProcessActionInfo, which counts it, tells the offer, publishes events and saves. A delayed one
 * joins a saved list until NotifySuccess finds it by method name and parameter. LoadWaitingActions
 * replaces that list, so it has to run before new actions are added or outcomes from an earlier
 * run arrive.
 */
using Game.Promotions.Delegates;
using Game.Promotions.Offers;

namespace Game.Promotions;

/// <summary>Runs what an offer's buttons do, and counts it against their limits. An action whose outcome comes later waits here, also over a restart.</summary>
public static class ActionManager
{
    private const string WaitingActionsKey = "Corvane.Promosystem.WaitingAction";

    private static readonly PerRun<List<ActionConfig>> waitingActions = new(static () => []);
    private static readonly PerRun<Action> actionsChanged = new();

    /// <summary>All that content can ask of the action delegate.</summary>
    private static readonly Dictionary<string, Func<IPromoActionDelegate, string, Offer, ActionResult>> methods = new()
    {
        [nameof(IPromoActionDelegate.Purchase)] = static (game, transactionId, _) => game.Purchase(transactionId),
        [nameof(IPromoActionDelegate.RedirectToTarget)] = static (game, target, offer) => game.RedirectToTarget(target, offer),
        [nameof(IPromoActionDelegate.OpenURL)] = static (game, url, _) => game.OpenURL(url),
        [nameof(IPromoActionDelegate.Dismiss)] = static (game, _, _) => game.Dismiss(),
    };

    /// <summary>An action of some offer has succeeded, or a purchase has begun or ended.</summary>
    public static event Action ActionsChanged
    {
        add => actionsChanged.Value += value;
        remove => actionsChanged.Value -= value;
    }

    /// <summary>Whether an action is to be had now. While an offer is being bought, all its prices rest.</summary>
    public static bool CanExecute(ActionConfig action, Offer offer) =>
        !offer.HasReachedLimit(action) && !(IsPurchase(action) && Array.Exists(offer.Config.ActionConfigs, IsUnderWay));

    /// <param name="component">Where the button was pressed, if anywhere.</param>
    public static void ExecuteAction(ActionConfig action, Offer offer, IPromotionComponent component)
    {
        // A method name missing from the table ends here as well, before a click is reported.
        if (!CanExecute(action, offer) || !methods.TryGetValue(action.MethodName, out var method)) return;
        IPromoActionDelegate game = PromoManager.Instance.ActionDelegate;
        if (component is { ShouldSendAnalyticsEvents: true })
        {
            // Sent before the method runs, so the click is reported whatever its outcome.
            PromoAnalytics.SendClickEvent(
                action.ActionId, game.MapActionTypeName(action.MethodName), action.Parameter, PromoAnalytics.InteractionType.Action,
                offer.Config, component.DisplayType.GetDisplayName(), component.DisplayGenerationType);
        }

        ActionResult result = method(game, action.Parameter, offer);
        if (result != ActionResult.Delayed)
        {
            ProcessActionInfo(offer, action, result == ActionResult.Success);
            return;
        }
        // The copy carries the offer's name because an outcome brings only a method name and a
        // parameter; NotifySuccess needs the name to find the offer again, even after a restart.
        waitingActions.Value.Add(action with { OfferName = offer.Config.OfferName });
        SaveWaitingActions();
    }

    /// <summary>Settles the latest action that waits for this outcome.</summary>
    public static void NotifySuccess(string methodName, string parameter, bool success)
    {
        // Searched from the end: if two waiting actions share method and parameter, the later is
        // settled first and the other stays for the next outcome. An outcome that nothing waits
        // for is ignored.
        int index = waitingActions.Value.FindLastIndex(action => action.MethodName == methodName && action.Parameter == parameter);
        if (index < 0) return;
        ActionConfig action = waitingActions.Value[index];
        waitingActions.Value.RemoveAt(index);
        if (PromoSystem.Instance.GetOffer(action.OfferName) is { } offer) ProcessActionInfo(offer, action, success);
        else RemoveActionsForOffer(action.OfferName);
        SaveWaitingActions();
    }

    internal static void TellOfChange() => Guard.CallEach(actionsChanged.Value);

    /// <summary>
    /// Changes only the list in memory; NotifySuccess saves it afterwards.
    /// </summary>
    internal static void RemoveActionsForOffer(string offerName) => waitingActions.Value.RemoveAll(action => action.OfferName == offerName);

    internal static void LoadWaitingActions()
    {
        if (PromoSystem.LoadFromPromoSystemDomain(WaitingActionsKey, out List<ActionConfig> saved)) waitingActions.Value = saved;
    }

    private static bool IsPurchase(ActionConfig action) => action.MethodName == nameof(IPromoActionDelegate.Purchase);

    /// <summary>
    /// Asks the delegate and not the waiting list. The delegate answers for this run only, so a
    /// purchase left waiting by an earlier run doesn't block the offer's prices.
    /// </summary>
    private static bool IsUnderWay(ActionConfig action) => IsPurchase(action) && PromoManager.Instance.ActionDelegate.IsPurchaseUnderWay(action.Parameter);

    private static void SaveWaitingActions() => PromoSystem.SaveInPromoSystemDomain(WaitingActionsKey, waitingActions.Value);

    private static void ProcessActionInfo(Offer offer, ActionConfig action, bool success)
    {
        // A failure never reaches the count. The limit branch needs an exact match: with a limit
        // of 3, a returned count of 3 takes it, while 2 goes to the plain branch below.
        if (success && offer.IncreaseActionCount(action.ActionId) == action.ActionLimit)
        {
            offer.OnActionSuccess(action.ActionDismissesVisual || action.LimitDismissesVisual, action.LimitDeactivatesOffer, action.LimitKillsOffer);
            Publish("ActionLimitReached");
        }
        else if (success) offer.OnActionSuccess(action.ActionDismissesVisual, deactivate: false, kill: false);

        if (success) TellOfChange();
        Publish(success ? "ActionSuccess" : "ActionFailure");
        PromoSystem.Instance.SaveCampaignData(offer.Config.CampaignId);

        // For an offer Spring and an action buy, a success publishes ActionSuccess_Spring_buy; if
        // it reaches the limit, ActionLimitReached_Spring_buy goes out first.
        void Publish(string outcome) => PromoEventDispatcher.PublishPromoEvent($"{outcome}_{offer.Config.OfferName}_{action.ActionId}");
    }
}
