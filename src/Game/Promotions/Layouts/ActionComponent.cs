/*
 * Looks up an action by its id in the offer's config, hands it to ActionManager on a press, and
 * writes its count and limit to the text, slider and button that are set. A press does nothing
 * until both the offer and the promotion component have been given. The limit is shown anew when
 * an offer is set, on activation, and whenever actions change while this is active.
 */
using Engine.Interface;
using Game.Promotions.Offers;

namespace Game.Promotions.Layouts;

/// <summary>Runs one of the offer's actions, for the button beside it, and shows how near that is to its limit.</summary>
public sealed class ActionComponent : Behaviour, IOfferDependent
{
    [Field] private string actionId = "";
    [Field] private string separator = "/";

    private Offer offer;
    private IPromotionComponent promotionComponent;

    public string ActionID { get => actionId; set => actionId = value; }

    [Field(Optional = true)] private Slider SliderLimit { get; set; }
    [Field(Optional = true)] private Label TextLimit { get; set; }
    [Field] private bool DisableOnLimit { get; set; }
    [Field] private bool DestroyOnLimit { get; set; }

    public void SetPromotionComponent(IPromotionComponent component) => promotionComponent = component;

    public bool SetOffer(Offer offer)
    {
        this.offer = offer;
        ShowLimit();
        return offer != null;
    }

    /// <summary>Takes an action, and the offer that it names unless there is one.</summary>
    public void SetupData(ActionConfig action)
    {
        // The id comes first, because SetOffer shows the limit of the action that it names.
        actionId = action.ActionId;
        if (offer == null) SetOffer(PromoSystem.Instance.GetOffer(action.OfferName));
    }

    public void ExecuteAction()
    {
        if (offer == null || promotionComponent == null) return;
        if (offer.Config.GetAction(actionId, out ActionConfig action)) ActionManager.ExecuteAction(action, offer, promotionComponent);
        else Log.Error($"Action with Action ID {actionId} doesn't exist.");
    }

    protected override void Activate()
    {
        ActionManager.ActionsChanged += ShowLimit; // a purchase is counted long after the press
        WhileActive.AtEnd(() => ActionManager.ActionsChanged -= ShowLimit);
        // Counts may have changed while it was inactive and not subscribed.
        ShowLimit();
    }

    private void ShowLimit()
    {
        if (offer == null) return;
        if (!offer.Config.GetAction(actionId, out ActionConfig action))
        {
            Log.Error($"Did not find an action with actionId: '{actionId}'");
            return;
        }

        int count = offer.GetActionCount(actionId);
        if (TextLimit != null) TextLimit.Text = $"{count}{separator}{action.ActionLimit}";
        // With 2 of 5 used, the text reads 2/5 and the slider stands at 2. The tuple assigns from
        // left to right, so the range is set before the value.
        if (SliderLimit != null) (SliderLimit.WholeNumbers, SliderLimit.Minimum, SliderLimit.Maximum, SliderLimit.Value) = (true, 0, action.ActionLimit, count);
        if (DisableOnLimit) GetComponent<Button>().Interactable = ActionManager.CanExecute(action, offer);
        // Removes the whole object, button included, not just this component.
        if (DestroyOnLimit && offer.HasReachedLimit(action)) Destroy(SceneObject);
    }
}
