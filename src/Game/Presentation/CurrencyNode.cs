using System.Collections;
using Engine.Animation;
using Engine.Interface;
using Game.Audio;
using Game.Economy;
using Game.Localization;
using Game.Variables;

namespace Game.Presentation;

/// <summary>Counts to the new amount when the coins change, or whatever product it is given. During a match it appears for that, and fades again.</summary>
public sealed class CurrencyNode : Behaviour
{
    [Field] private WalletProductVariable coins;
    [Field] private Label textMesh;
    /// <summary>Empty for a counter that is always there.</summary>
    [Field(Optional = true)] private Animator animator;
    [Field] private string fadeInAnimatorState = "Fade In";
    [Field] private string fadeOutAnimatorState = "Fade Out";
    /// <summary>While this is false the counter waits, since something else shows the coins coming.</summary>
    [Field] private BoolVariable canUpdateCurrency;
    [Field] private BoolVariable canPlayCoinSound;
    [Field(Optional = true)] private AudioEvent coinsAudioEvent;
    [Field] private FloatVariable coinUpdateAnimationDelay;
    /// <summary>Tells the plates of popups what the counter shows, so that all say the same.</summary>
    [Field(Optional = true)] private StringVariable shownAmount;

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
        if (animator != null) animator.Play(fadeInAnimatorState);
        yield return Counting.Run(lastCoins, () => coins.Value, 1, Show);
        coinUpdateAnimationDelay.Value = 1;
        if (animator != null) animator.Play(fadeOutAnimatorState);
    }

    private void Show(long amount)
    {
        lastCoins = amount;
        textMesh.Text = amount.ToString("N0", Numbers.InThrees);
        if (shownAmount != null) shownAmount.Value = textMesh.Text;
    }
}
