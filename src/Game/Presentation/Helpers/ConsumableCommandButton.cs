using Engine.Interface;
using Game.Core;
using Game.Economy;
using Game.Matches;
using Game.Shot;
using Game.UI.Buttons;
using Game.UI.Popups;
using Game.Variables.Commands;

namespace Game.Presentation.Helpers;

/// <summary>The button of a match's helper: it uses one, or offers to buy one. It rests while balls roll.</summary>
public class ConsumableCommandButton : CommandButton
{
    [Field] private WalletProductVariable product;
    [Field] private Popup consumablePurchasePopup;
    [Field] private Button button;
    [Field] private ButtonWiggleAnimation buttonWiggleAnimation;

    protected static MatchVariables Shared => MatchVariables.Instance;

    /// <summary>What <see cref="CanUse"/> said in this frame.</summary>
    protected bool IsAvailable { get; private set; } = true;

    protected virtual bool CanUse => !Shared.OngoingShot.Value;
    /// <summary>Whether it keeps its colours although it cannot be used.</summary>
    protected virtual bool KeepsColors => false;

    public override void OnPress()
    {
        if (!CanUse) return;
        if (product.Value <= 0 || DevelopmentSettings.NeverEnoughConsumables) Popup.Open(consumablePurchasePopup);
        else base.OnPress();
    }

    /// <summary>Asked as it becomes usable: whether it would be of use now.</summary>
    protected virtual bool ShouldAnimateWiggle() => false;

    protected override void Update()
    {
        bool wasAvailable = IsAvailable;
        IsAvailable = CanUse;
        button.Interactable = IsAvailable || KeepsColors;
        if (IsAvailable && !wasAvailable && ShouldAnimateWiggle()) buttonWiggleAnimation.Animate();
    }
}

/// <summary>Lets the player move the cue ball. It draws the eye when no pocket is easy to reach.</summary>
public sealed class RepositionCueBallButton : ConsumableCommandButton
{
    protected override bool ShouldAnimateWiggle() => !GameplayService.Instance.TargetPocket.HasConvenientPocket;
}

/// <summary>Lengthens the aiming line for a shot, once for each.</summary>
public sealed class AimBoostButton : ConsumableCommandButton
{
    protected override bool CanUse => base.CanUse && ShotVariables.Instance.CurrentAimBoost.Value == 0;
}
