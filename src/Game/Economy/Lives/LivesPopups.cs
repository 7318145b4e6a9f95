/*
 * Two popups around the same refill button, each handing it the transaction context that a
 * purchase is reported with. The wallet popup also leads to sharing, while the out-of-lives popup
 * listens to LivesService and closes itself through GoOn.
 */
using Engine.Interface;
using Game.States;
using Game.UI.Popups;
using Game.Variables.Commands;

namespace Game.Economy.Lives;

/// <summary>Shows the lives, and the ways to get more.</summary>
public sealed class LivesWalletPopup : Popup
{
    [Field] private RefillLivesConsumableButton refillLivesConsumableButton;
    [Field] private Button shareButton;
    [Field] private Popup sharePopup;

    public void OnClickShare()
    {
        ClosePopup();
        Open(sharePopup);
    }

    protected override void Initialize()
    {
        base.Initialize();
        refillLivesConsumableButton.TransactionContext = TransactionsContextKeys.LIVES_SHOP;
    }

    /// <summary>
    /// Checked each frame, so the button follows a refill that happens while the popup is open.
    /// </summary>
    protected override void Update() => shareButton.Interactable = !LivesService.Instance.IsFull;
}

/// <summary>Offers lives to a player who has none. It closes when some come; over a match, the level then begins anew.</summary>
public sealed class OutOfLivesPopup : Popup
{
    [Field] private RefillLivesConsumableButton refillLivesConsumableButton;
    [Field] private Command replayLevelCommand;

    /// <summary>
    /// Holds the removal of both handlers; it ends on closing or with the popup's own life,
    /// whichever comes first.
    /// </summary>
    private readonly Lifetime waiting = new();

    public TransactionContext RefillLivesTransactionContext { set => refillLivesConsumableButton.TransactionContext = value; }

    public override void ClosePopup()
    {
        // Ended before the base closes, so that a later change of lives cannot reach GoOn and
        // replay the level from a closed popup.
        waiting.End();
        base.ClosePopup();
    }

    protected override void Initialize()
    {
        base.Initialize();
        LivesService lives = LivesService.Instance;
        lives.OnAmountOfLivesChangedEvent += OnAmountChanged;
        lives.OnModifierAddedEvent += OnModifierAdded;
        waiting.AtEnd(() =>
        {
            lives.OnAmountOfLivesChangedEvent -= OnAmountChanged;
            lives.OnModifierAddedEvent -= OnModifierAdded;
        });
        Life.AtEnd(waiting.End);
    }

    private void OnAmountChanged(int previous, int current, int difference) => GoOn();
    private void OnModifierAdded(LivesSystemTimeBasedModifier modifier) => GoOn();

    private void GoOn()
    {
        // A change alone does not prove that a life can be spent: from -3 to -2 the popup closes
        // without a replay.
        if (LivesService.Instance.CanSpendLife && StateIdentifiers.GameplayState.IsOpen) replayLevelCommand.Execute();
        ClosePopup();
    }
}
