/*
 * Draws the state of LivesService and keeps no lives of its own, only the number and second last
 * drawn. Service events and a language change redraw it at once through Refresh, and Update does
 * so whenever the clock enters another second, which keeps the countdown moving. Refresh passes a
 * changed number on to UpdateDisplayAmount, which swaps the text plainly or with a gain or loss
 * animation.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Core;
using Game.Localization;

namespace Game.Economy.Lives;

/// <summary>Shows the lives and the wait for the next one, or how long they are infinite.</summary>
public sealed class LivesGUI : Behaviour
{
    private const float SwapSeconds = 0.3f;

    [Field] private Label livesAmountText;
    [Field] private Label refillTimerText;
    /// <summary>Says what the time is the time of.</summary>
    [Field(Optional = true)] private LocalizedText refillTimerLabel;
    [Field] private Transform heartIcon;
    [Field] private SceneObject infiniteIcon;
    /// <summary>One for each life, shown while the player has it.</summary>
    [Field] private SceneObject[] hearts = [];
    [Field(Optional = true)] private Animator noLivesAnimator;

    private long displayingValue, shownSecond;

    private static LivesService Lives => LivesService.Instance;

    protected override void Activate()
    {
        // Kept in a local so that the handlers are removed from the same object they were added
        // to.
        LivesService lives = Lives;
        lives.OnAmountOfLivesChangedEvent += OnAmountChanged;
        lives.OnModifierAddedEvent += OnModifierChanged;
        lives.OnModifierDeletedEvent += OnModifierChanged;
        LocalizationService.LanguageUpdated += OnLanguageUpdated;
        WhileActive.AtEnd(() =>
        {
            lives.OnAmountOfLivesChangedEvent -= OnAmountChanged;
            lives.OnModifierAddedEvent -= OnModifierChanged;
            lives.OnModifierDeletedEvent -= OnModifierChanged;
            LocalizationService.LanguageUpdated -= OnLanguageUpdated;
        });
        // Called directly because Refresh skips an unchanged number: with 0 lives, displayingValue
        // already starts at 0 and the text would never be written.
        UpdateDisplayAmount(animated: false);
        Refresh();
    }

    protected override void Update()
    {
        if (Lives.CurrentUtcNow.Ticks / TimeSpan.TicksPerSecond != shownSecond) Refresh();
    }

    private void OnAmountChanged(int previous, int current, int difference) => Refresh();
    private void OnModifierChanged(LivesSystemTimeBasedModifier modifier) => Refresh();
    private void OnLanguageUpdated(string language) => Refresh();

    private void Refresh()
    {
        shownSecond = Lives.CurrentUtcNow.Ticks / TimeSpan.TicksPerSecond;
        bool isInfinite = Lives.HasInfiniteLivesModifier;
        infiniteIcon.SetActive(isInfinite);
        livesAmountText.SceneObject.SetActive(!isInfinite);
        refillTimerText.Text = isInfinite ? Lives.DisplayInfiniteLivesRemainingTime : Lives.DisplayTimeToNextLife;
        if (refillTimerLabel != null)
        {
            refillTimerLabel.LocalizationKey = isInfinite ? "lives_wallet_popup_infinite_label" : "lives_wallet_popup_next_life_label";
            refillTimerLabel.SceneObject.SetActive(isInfinite || !Lives.IsFull);
        }
        // With 3 lives the hearts at 0, 1 and 2 show; at 0 or below none do, and infinite lives
        // show the whole row.
        for (int i = 0; i < hearts.Length; i++) hearts[i].SetActive(isInfinite || i < Lives.LivesAmount);
        if (noLivesAnimator != null) noLivesAnimator.SetBool("NoLives", !Lives.CanSpendLife);
        // No animation while lives are infinite, since the number is hidden then.
        if (displayingValue != Lives.LivesAmount) UpdateDisplayAmount(animated: !isInfinite);
    }

    private void UpdateDisplayAmount(bool animated)
    {
        // Must be worked out before the next line overwrites the old number.
        bool isGain = displayingValue < Lives.LivesAmount;
        displayingValue = Lives.LivesAmount;
        // A tween stopped halfway leaves its scale or alpha behind, so both are put back before
        // anything new starts.
        Tween.KillAll(this);
        heartIcon.LocalScale = livesAmountText.Transform.LocalScale = Vector3.One;
        livesAmountText.SetAlpha(1);

        if (!animated) SetLivesAmountText();
        else if (isGain) AnimateGain();
        else AnimateLoss();
    }

    private void SetLivesAmountText() => livesAmountText.Text = displayingValue.ToString();

    private void AnimateGain()
    {
        SetLivesAmountText();
        livesAmountText.Transform.LocalScale = Vector3.Zero;
        livesAmountText.Transform.ScaleTo(1, SwapSeconds).WithEase(Ease.BounceOut).OwnedBy(this);
        new Sequence().Append(heartIcon.PunchScale(0.2f, 0.3f)).Append(heartIcon.PunchScale(0.3f, 0.5f)).OwnedBy(this);
    }

    /// <summary>
    /// Going from 3 to 2, the 3 shrinks away first; only then is 2 written, set back to full size
    /// because the shrink ended at zero, and faded in. The fade is owned by this too, so the next
    /// change can stop it.
    /// </summary>
    private void AnimateLoss() => livesAmountText.Transform.ScaleTo(0, SwapSeconds).WithEase(Ease.BackIn).OwnedBy(this).OnComplete(() =>
    {
        SetLivesAmountText();
        livesAmountText.Transform.LocalScale = Vector3.One;
        livesAmountText.SetAlpha(0);
        livesAmountText.FadeTo(1, 0.2f).OwnedBy(this);
    });
}
