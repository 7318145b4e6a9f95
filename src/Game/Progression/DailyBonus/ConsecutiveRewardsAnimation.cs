using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Audio;
using Game.Localization;
using Game.UI.Frames;
using Game.UI.Popups;

namespace Game.Progression.DailyBonus;

/// <param name="Streak">The days in a row, today included.</param>
/// <param name="SkipIntro">Whether the row stands at tomorrow from the start.</param>
public sealed record ConsecutiveRewardAnimationSettings(Sprite TodayBoxSprite, Sprite TomorrowBoxSprite, int Streak, bool SkipIntro);

/// <summary>The screen with the row of days. It slides to today, and when the player travels on, to tomorrow.</summary>
public sealed class ConsecutiveRewardsAnimation : Popup
{
    private const float CardWidth = 804, EndSlideShare = 0.75f;
    private const int MaxYesterdayCards = 3;

    [Field] private CardDailyBonusContainerManager containerCardDailyBonus;
    [Field] private Curve animationCurve;
    [Field] private float animationTime = 1;
    [Field] private ConsecutiveRewardAudio consecutiveRewardAudio;
    [Field] private Ribbon ribbon;
    [Field] private Animator animator;

    private ConsecutiveRewardAnimationSettings settings;

    private UIRect Row => containerCardDailyBonus.UIRect;

    private int YesterdayCards => Math.Min(settings.Streak - 1, MaxYesterdayCards);

    /// <summary>Where the row stands when today is in the middle.</summary>
    private float CollectionPosition => Math.Max(YesterdayCards, 0) * -CardWidth;

    public void Setup(ConsecutiveRewardAnimationSettings shown)
    {
        settings = shown;
        containerCardDailyBonus.SetupCardsLayout(settings, YesterdayCards);
        animator.SetBool("SkipIntroAnimation", settings.SkipIntro);
        Row.AnchoredPosition = new(settings.SkipIntro ? (YesterdayCards + 1) * -CardWidth : 0, 0);
    }

    public override void ShowPopup() => ShowPopup(PlayAnimation);

    /// <summary>Called by its button.</summary>
    public void PlayEndAnimation()
    {
        if (settings.SkipIntro)
        {
            ClosePopup();
            return;
        }
        DisablePopup();
        consecutiveRewardAudio.PlayMenuTear();
        Slide(CollectionPosition - CardWidth, animationTime * EndSlideShare, () => animator.SetTrigger("End"));
    }

    /// <summary>Called by the animation.</summary>
    public void CloseConsecutiveRewardPopup() => ClosePopup();

    private void PlayAnimation()
    {
        consecutiveRewardAudio.PlayMenuAppear();
        if (settings.SkipIntro) ShowRibbon();
        else Slide(CollectionPosition, animationTime, ShowRibbon);
    }

    private void Slide(float x, float seconds, Action onEnd)
    {
        Tween.KillAll(Row);
        Row.SlideToX(x, seconds).WithEase(animationCurve).OnComplete(onEnd);
    }

    private void ShowRibbon()
    {
        ribbon.SceneObject.SetActive(true);
        ribbon.SetOnCompleteCallback(() => animator.SetTrigger("Start"));
        ribbon.SetTitleAndSubtitle(LocalizationKeys.DAILY_BONUS_RIBBON_TITLE.Localize(), LocalizationKeys.DAILY_BONUS_RIBBON_SUBTITLE.Localize());
    }
}
