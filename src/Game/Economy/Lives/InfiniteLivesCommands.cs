using Game.Economy.Consumables;
using Game.Economy.Events;
using Game.Variables.Commands;

namespace Game.Economy.Lives;

/// <summary>Turns minutes of infinite lives that lie in the wallet into running time.</summary>
public sealed class InfiniteLivesConsumableProductCommand : ConsumableProductCommand
{
    protected override string UsedAmount => ProductsObtainedImplementation.InfiniteLivesAmount;

    /// <summary>Starts the minutes that a gift has just put into the wallet.</summary>
    /// <param name="bundleId">The gift; empty if it was no bundle.</param>
    public void StartGift(string bundleId, TransactionContext context)
    {
        TransactionContext = context;
        ConsumableBundle.Value = bundleId;
        Execute();
    }

    protected override void ExecuteSuccessCommand() => LivesService.Instance.AddInfiniteLives((int)DebitAmount);
}

/// <summary>Starts the hours of infinite lives that the store sells.</summary>
public sealed class InfiniteLives6HoursCommand : Command
{
    public override void Execute() => LivesService.Instance.AddInfiniteLives((int)LivesService.Instance.InfiniteLives6HoursIAPTime);
}
