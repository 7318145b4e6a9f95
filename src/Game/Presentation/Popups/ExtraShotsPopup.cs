/*
 * Carries a purchase of extra shots from the command to the match. BuyShots only starts it; the
 * success event then leads to OnBuyExtraTurnsSuccess, which adds the shots at once or one by one
 * as items arrive. Both paths end in Resume, which closes the popup and tells the delegate.
 * Derived popups choose when to buy and when to lift the turn counter.
 */
using Engine.Interface;
using Game.Audio;
using Game.Economy;
using Game.Economy.Consumables;
using Game.Matches;
using Game.States;
using Game.UI.Flights;
using Game.UI.Motion;
using Game.UI.Popups;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Presentation.Popups;

/// <summary>A popup that can sell more shots. They fly into the turn counter, and after the last the match goes on.</summary>
public abstract class ExtraShotsPopup : Popup
{
    [Field] private ConsumableProductCommand useExtraShotsCommand;
    [Field] private ScriptableEvent onBuyExtraTurnsSuccess;
    [Field] private ExtraShotsEventDelegate extraShotsEventDelegate;
    [Field] private TransformVariable gameStats;
    /// <summary>Takes the parts of the match's screen that stay bright.</summary>
    [Field] private Transform safeArea;
    [Field(Optional = true)] private ItemsMoveWithEmphasisAnimation itemsAnimator;
    [Field(Least = 1)] private AudioEvent[] departureSoundEvents = [];
    [Field] private AudioEvent arrivalSoundEvent;
    [Field] private Popup losePopup;

    protected static MatchVariables Shared => MatchVariables.Instance;
    protected static Match Match => GameplayService.Instance.CurrentMatch;

    protected Transform SafeArea => safeArea;
    protected Popup LosePopup => losePopup;
    protected int AmountToGive => (int)useExtraShotsCommand.SizeOfUse(TransactionId);
    /// <summary>
    /// Owning some is not enough: with 5 to give, 4 in stock count as none.
    /// </summary>
    protected bool OwnsShots => useExtraShotsCommand.Product.Value >= AmountToGive;
    protected string PriceText => $"{EconomyWrapper.CoinPrice(TransactionId)} <sprite index=\"onecoin\">";

    private string TransactionId => useExtraShotsCommand.ConsumableTransaction.Value;
    /// <summary>
    /// Looked up at each use, so gameStats must hold a transform with a HighlightableObject by the
    /// time the counter is lifted or dropped.
    /// </summary>
    private HighlightableObject Stats => gameStats.Value.GetComponent<HighlightableObject>();

    protected override void Initialize()
    {
        base.Initialize();
        onBuyExtraTurnsSuccess.Subscribe(this, OnBuyExtraTurnsSuccess);
    }

    protected void BuyShots() => useExtraShotsCommand.Execute();
    protected void LiftStats() => Stats.ShowHighlight(safeArea);
    protected void DropStats() => Stats.HideHighlight();

    private void OnBuyExtraTurnsSuccess()
    {
        // The event can also come while this popup is not open, and must not add shots here then.
        if (!StateIdentifier.IsOpen) return;
        // Only disabled for now; ClosePopup waits in Resume until the shots have been added.
        DisablePopup();
        if (itemsAnimator == null)
        {
            Shared.ExtraShots.Value += AmountToGive;
            Resume();
            return;
        }
        itemsAnimator.EndPosition = (UIRect)gameStats.Value;
        // EmphasizeTurn adds one shot per arrival, so 3 items make 3 shots and the amount must not
        // be added here as well.
        itemsAnimator.StartAnimation(AmountToGive, Resume, OnDeparture, EmphasizeTurn);
    }

    /// <summary>
    /// The pick needs at least one sound, hence Least = 1 on the field.
    /// </summary>
    private void OnDeparture() => departureSoundEvents[RandomNumbers.Range(0, departureSoundEvents.Length)].Trigger(1);

    private void EmphasizeTurn()
    {
        Shared.ExtraShots.Value++;
        arrivalSoundEvent.Trigger(1);
    }

    private void Resume()
    {
        ClosePopup();
        extraShotsEventDelegate.ExtraShotsPurchasedOnOutOfTurns();
    }
}
