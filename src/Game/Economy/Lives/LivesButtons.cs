using Engine.Interface;
using Game.Economy.Consumables;
using Game.Localization;
using Game.UI.Buttons;

namespace Game.Economy.Lives;

/// <summary>Brings all lives back for a refill, which it buys if there is none. It is offered only to those without a life.</summary>
public sealed class RefillLivesConsumableButton : ButtonBase
{
    [Field] private LifeWalletProductVariable lives;
    [Field] private Label refillAmountPrice;
    /// <summary>Whether it goes away while it is not offered, instead of turning grey.</summary>
    [Field] private bool disableWhenUnavailable;

    /// <summary>The occasion told of a purchase.</summary>
    public TransactionContext TransactionContext { get; set; }

    public static bool CanUseOrPurchaseRefill => LivesService.Instance.LivesAmount < 1;
    private static RefillLivesConsumableImplementation Refill => LivesService.Instance.RefillLivesConsumableImplementation;

    protected override void Initialize()
    {
        base.Initialize();
        lives.Subscribe(this, _ => SetRefillAmountPriceText());
        SetRefillAmountPriceText();
    }

    protected override void OnButtonClicked()
    {
        base.OnButtonClicked();
        if (LivesService.Instance.IsFull) return;
        if (Refill.HasInventory) UseRefillConsumable();
        else Refill.Purchase(TransactionContext, UseRefillConsumable);
    }

    private void UseRefillConsumable()
    {
        Refill.Use();
        SetRefillAmountPriceText();
    }

    private void SetRefillAmountPriceText()
    {
        if (disableWhenUnavailable) SceneObject.SetActive(CanUseOrPurchaseRefill);
        else Button.Interactable = CanUseOrPurchaseRefill;

        refillAmountPrice.Text = LivesService.Instance.IsFull ? LocalizationKeys.CONSUMABLES_FULL.Localize()
            : Refill.HasInventory ? LocalizationKeys.CONSUMABLES_FREE.Localize()
            : $"{Refill.Cost} <sprite name=\"coin\"> ";
    }
}

/// <summary>Sells hours of infinite lives in the store.</summary>
public sealed class InfiniteLives6HoursConsumableButton : ButtonBase
{
    [Field] private Label buttonTimeLeftLabel;
    [Field] private Label buttonPriceLabel;
    [Field] private ConsumableProductCommand infiniteLivesIapCommand;

    private static string TransactionId => LivesService.Instance.InfiniteLivesIAPTransactionID;

    protected override void Initialize()
    {
        base.Initialize();
        buttonTimeLeftLabel.Text = LivesService.Instance.DisplayInfinityLivesIapHours;
        buttonPriceLabel.Text = EconomyWrapper.GetTransaction(TransactionId) is { } sold ? EconomyWrapper.GetPriceForTransaction(sold) : "";
    }

    protected override void Activate()
    {
        Checkout.Changed += Refresh;
        WhileActive.AtEnd(() => Checkout.Changed -= Refresh);
        Refresh();
    }

    protected override void OnButtonClicked()
    {
        base.OnButtonClicked();
        infiniteLivesIapCommand.Execute(TransactionId);
    }

    private void Refresh() => Button.Interactable = !Checkout.IsUnderWay(TransactionId);
}

/// <summary>Has the label beside it say how many lives a refill gives.</summary>
public sealed class LivesRefillAmountText : Behaviour
{
    protected override void Initialize() => GetComponent<Label>().Text = $"+{LivesService.Instance.MaxLives}";
}
