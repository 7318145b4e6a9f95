using Game.Variables;

namespace Game.Economy.Consumables;

/// <summary>Stays only for a player who has some of a product when it first appears.</summary>
public class ShowOnProductAvailability : Behaviour
{
    [Field] private WalletProductVariable product;

    protected virtual bool IsAvailable => product.Value > 0;

    protected override void Begin() => SceneObject.SetActive(IsAvailable);
}

/// <summary>Stays for a player who has some of a product, or while a flag is set.</summary>
public sealed class ShowOnProductOrConditionAvailability : ShowOnProductAvailability
{
    [Field] private BoolVariable condition;

    protected override bool IsAvailable => base.IsAvailable || condition.Value;
}
