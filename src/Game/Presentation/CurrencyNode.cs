using System.Collections;
using Engine.Animation;
using Engine.Interface;
using Game.Audio;
using Game.Economy;
using Game.Variables;

namespace Game.Presentation;

/// <summary>The coins during a match: it appears when they change, counts to the new amount and fades.</summary>
public sealed class CurrencyNode : Behaviour
{
    [Field] private WalletProductVariable coins;
    [Field] private Label textMesh;
    [Field] private Animator animator;
    [Field] private string fadeInAnimatorState = "Fade In";
    [Field] private string fadeOutAnimatorState = "Fade Out";
    /// <summary>While this is false the counter waits, since something else shows the coins coming.</summary>
    [Field] private BoolVariable canUpdateCurrency;
    [Field] private BoolVariable canPlayCoinSound;
    [Field] private AudioEvent coinsAudioEvent;
    [Field] private FloatVariable coinUpdateAnimationDelay;

    private long lastCoins;
    private Routine counting;

    protected override void Initialize()
    {
        Show(coins.Value);
        coins.Subscribe(this, _ => CatchUp());
        canUpdateCurrency.Subscribe(this, _ => CatchUp());
    }

    protected override void Activate() => CatchUp();

    private void CatchUp()
    {
        if (canUpdateCurrency.Value && IsActiveAndEnabled && counting is not { IsDone: false } && coins.Value != lastCoins) counting = StartRoutine(Count());
    }

    private IEnumerator Count()
    {
        yield return new WaitSeconds(coinUpdateAnimationDelay.Value);
        if (canPlayCoinSound.Value) coinsAudioEvent.Trigger(1);
        animator.Play(fadeInAnimatorState);
        yield return Counting.Run(lastCoins, () => coins.Value, 1, Show);
        coinUpdateAnimationDelay.Value = 1;
        animator.Play(fadeOutAnimatorState);
    }

    private void Show(long amount)
    {
        lastCoins = amount;
        textMesh.Text = amount.ToString("N0");
    }
}
