using Engine.Interface;
using Game.Localization;

namespace Game.Progression.DailyBonus;

/// <summary>The row of days: the last few of the streak, today and tomorrow.</summary>
public sealed class CardDailyBonusContainerManager : InterfaceBehaviour
{
    [Field] private DailyBonusAnimationCard[] yesterdayCards = [];
    [Field] private DailyBonusAnimationCard todayCard, tomorrowCard;
    /// <summary>How large the box of an odd day is drawn, and that of an even one.</summary>
    [Field(Least = 2)] private float[] dailyBoxScales = [1, 1];

    public void SetupCardsLayout(ConsecutiveRewardAnimationSettings settings, int earlierDays)
    {
        int today = Math.Max(1, settings.Streak);
        for (int i = 0; i < yesterdayCards.Length; i++)
        {
            yesterdayCards[i].SceneObject.SetActive(i < earlierDays);
            int day = today - earlierDays + i;
            yesterdayCards[i].SetCardTitle(LocalizationKeys.DAILY_BONUS_CONSECUTIVE_COLLECT_DAYS_COUNT.FormatLocalized(day));
            ShowBox(yesterdayCards[i], day);
        }
        ShowBox(todayCard, today);
        ShowBox(tomorrowCard, today + 1);

        void ShowBox(DailyBonusAnimationCard card, int day) => card.SetBox(
            (day - today) % 2 == 0 ? settings.TodayBoxSprite : settings.TomorrowBoxSprite, dailyBoxScales[DailyBonusRewardHandler.GetBoxIndex(day)]);
    }
}
