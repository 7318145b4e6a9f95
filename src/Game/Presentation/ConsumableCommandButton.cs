using Engine.Interface;
using Game.Economy;
using Game.Matches;
using Game.Variables.Commands;

namespace Game.Presentation;

/// <summary>The button of a match's helper. It rests while the helper can't be used.</summary>
public class ConsumableCommandButton : CommandButton
{
    [Field] private WalletProductVariable product;

    private Button button;

    protected static MatchVariables Match => MatchVariables.Instance;

    protected virtual bool CanUse => Match.CanUseConsumables.Value && IsOwned;
    protected bool IsOwned => product.Value > 0;

    protected override void Initialize() => button = GetComponent<Button>();

    protected override void Update() => button.Interactable = CanUse;
}
