using Engine.Animation;
using Engine.Interface;
using Game.UI.Flights;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Presentation.Effects;

/// <summary>A flying coin that begins to spin soon after it has left.</summary>
public sealed class RotateCoinAnimationWithEmphasis : ItemMoveWithEmphasis
{
    [Field] private Animator animator;
    [Field] private float animationDelay = 0.15f;

    protected override void StartedFirstMove() => Tween.Call(animationDelay, () => animator.SetTrigger("Rotate")).OwnedBy(this);
}

/// <summary>Says at a pocket how many coins its reward has brought.</summary>
public sealed class PottedCoinIncrement : Behaviour
{
    [Field] private ScriptableEvent onCoinsWon;
    [Field] private IntVariable coinsAward;
    [Field] private Label labelGUI;
    [Field] private ClipPlayer animationClip;

    public void AnimateWithAmount(long coinAmount)
    {
        labelGUI.Text = $"+{coinAmount}";
        animationClip.Play();
    }

    protected override void Initialize() => onCoinsWon.Subscribe(this, () => AnimateWithAmount(coinsAward.Value));
}
