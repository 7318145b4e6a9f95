using Game.Variables;
using Game.Variables.Commands;

namespace Game.Economy;

/// <summary>Uses up one of a product for its effect. Until there is a shop, the player must own it.</summary>
public class ConsumableProductCommand : Command
{
    [Field] private WalletProductVariable product;
    /// <summary>Uses in this match.</summary>
    [Field] private IntVariable consumableUsage;
    [Field] private BoolVariable canUseConsumables;
    [Field] private Command successCommand;

    public override void Execute()
    {
        if (!canUseConsumables.Value || !product.Debit(1)) return;
        consumableUsage.Value++;
        successCommand.Execute();
    }
}
