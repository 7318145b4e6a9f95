using Game.Variables;
using Game.Variables.Commands;

namespace Game.Players;

/// <summary>Assigns a fixed value to a variable of the player data and saves it.</summary>
public class ChangePlayerDataVariableCommand<TVariable, TValue> : ChangeVariableCommand<TVariable, TValue> where TVariable : Variable<TValue>
{
    [Field] private PlayerData playerData;

    public override void Execute()
    {
        base.Execute();
        playerData.Save();
    }
}

public class ChangePlayerDataBoolCommand : ChangePlayerDataVariableCommand<BoolVariable, bool>;
