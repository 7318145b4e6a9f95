using Game.Variables.Commands;

namespace Game.Economy.Consumables;

/// <summary>Leads a player who could not pay to where coins are sold.</summary>
public sealed class NotEnoughCoinsCommand : Command
{
    [Field(Optional = true)] private Command openShop;

    public override void Execute()
    {
        if (openShop != null) openShop.Execute();
    }
}
