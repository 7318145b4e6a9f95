using Game.UI.Controls;
using Game.Variables;

namespace Game.Players;

/// <summary>Has the switch beside it turn one of the player's settings on and off.</summary>
public sealed class VariableSwitch : Behaviour
{
    [Field] private BoolVariable variable;
    [Field] private PlayerData playerData;

    protected override void Initialize()
    {
        KVSwitch control = GetComponent<KVSwitch>();
        control.IsOn = variable.Value;
        control.OnValueChanged += isOn =>
        {
            variable.Value = isOn;
            playerData.Save();
        };
    }
}
