using System.Collections;
using Engine.Drawing;
using Game.App;
using Game.Configuration.Tables;
using Game.Core.Clocks;
using Game.Debug;
using Game.Localization;
using Game.Players;
using Game.Players.Sessions;
using Game.Progression.Boxes;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Progression.DailyBonus;

/// <summary>
/// Brings one box a day, by the calendar of a time server, and counts the days in a row. As a step on the way to the map it
/// shows the box that is due. The first one comes in the second session, whatever the date.
/// </summary>
public sealed partial class DailyBonusOperation : LoadOperation
{
    private static readonly WaitSeconds settingsPoll = new(0.5f);

    [Field] private PlayerData playerData;
    [Field] private DateTimeVariable lastDisplayedDailyBonus;
    [Field] private IntVariable consecutiveDailyBonusCollectVariable;
    [Field] private BoolVariable secondSessionFreeDailyBonusConsumed;
    /// <summary>Up while the last box is still shut, so that it comes again if the game ends before the tap.</summary>
    [Field] private BoolVariable isDailyBonusUnopened;
    [Field] private SessionCountIntVariable playerSessionCount;
    [Field] private BoolVariable isTutorialComplete;
    [Field] private DailyBonusSettingsEntityObserver dailyBonusSettingsEntityObserver;
    [Field] private NotificationsConfigEntityObserver dailyBonusNotificationConfig;
    [Field] private DailyBonusRewardHandler dailyBonusRewardHandler;
    [Field] private BoxVisuals boxVisuals;
    [Field] private PopupPace pace;
    [Field] private Popup overlayPopup;
    [Field] private OpenBoxAnimation boxScreen;
    [Field] private ConsecutiveRewardsAnimation streakScreen;
    /// <summary>Holds the coin counter still while it is down.</summary>
    [Field] private BoolVariable canUpdateCurrency;
    [Field] private FloatVariable coinUpdateAnimationDelay;

    private RewardBoxData reward;

    public event Action OnShowDailyBonus;
    public event Action OnCloseDailyBonus;

    public bool IsShowingDailyBonus { get; private set; }

    /// <summary>Whether the step has looked for a bonus since it was last started. Unlike its readiness, this outlasts the way to the map.</summary>
    public bool HasDecided { get; private set; }

    public bool IsEnabled => dailyBonusSettingsEntityObserver.Entity is { Enabled: true } && DailyBonusRewardHandler.CanFillBoxes;

    /// <summary>Below zero while the next day has not begun.</summary>
    public TimeSpan SimulatedTimeToNextReward => GetTimeForNextReward(Now);

    private static DateTime Now => TimeService.Instance.GetCurrentTime().UtcNow;

    private int Streak { get => consecutiveDailyBonusCollectVariable.Value; set => consecutiveDailyBonusCollectVariable.Value = value; }

    /// <summary>Days of the calendar; null before the first box.</summary>
    private int? DaysSinceLastShown => (Now.Date - lastDisplayedDailyBonus.Value?.Date)?.Days;

    /// <summary>A last box that is more than a day ahead was noted by a clock that was wrong, and keeps no other away.</summary>
    private bool IsNewDay => DaysSinceLastShown is > 0 or < -1;

    private DateTime NextDay => (lastDisplayedDailyBonus.Value ?? Now).Date.AddDays(1);

    public bool IsDailyBonusAvailable() => isTutorialComplete.Value && (IsFreeDailyBonusAvailable() || IsNewDay || isDailyBonusUnopened.Value);

    public bool IsFreeDailyBonusAvailable() => !secondSessionFreeDailyBonusConsumed.Value && playerSessionCount.Value > 1;

    public bool ShouldIncreaseDailyBonusStreak() => DaysSinceLastShown is null or 1 || IsFreeDailyBonusAvailable();

    public bool ShouldBreakDailyBonusStreak() => DaysSinceLastShown >= 2;

    /// <summary>How long after the beginning of the next bonus's day a moment lies. Without a reliable time nobody knows.</summary>
    public TimeSpan GetTimeForNextReward(DateTime target) => TimeService.Instance.IsReliable ? target - NextDay : TimeSpan.MaxValue;

    /// <summary>The seconds until the player is to be reminded of the next box.</summary>
    public int GetNextNotificationTimeInSeconds()
    {
        DateTime now = Clock.UtcNow;
        DateTime due = (lastDisplayedDailyBonus.Value ?? now).AddSeconds(dailyBonusNotificationConfig.Entity.SecondsDelay);
        int seconds = debugNotificationDelay ?? (int)(due - now).TotalSeconds;
        debugNotificationDelay = null;
        return seconds;
    }

    /// <summary>Shows the box and then the streak, if a box is due by a reliable time and none is being shown.</summary>
    public void ShowDailyBonusOverlay()
    {
        if (IsShowingDailyBonus || !TimeService.Instance.IsReliable || !IsDailyBonusAvailable()) return;
        IsShowingDailyBonus = true;
        Guard.CallEach(OnShowDailyBonus);

        CountToday();
        reward = debugReward ?? dailyBonusRewardHandler.GetReward();
        debugReward = null;
        lastRunLog.Add($"Getting the Reward {reward}");

        OpenBoxAnimation.Queue(boxScreen, PrepareOpening(reward));
        lastRunLog.Add("Queued Box Open");
        ShowConsecutiveRewards(skipIntro: false).AtEnd(OnOverlayClosed);
        lastRunLog.Add($"Next Daily bonus notification will be scheduled for {Now.AddSeconds(GetNextNotificationTimeInSeconds())}");
        playerData.Save();
    }

    /// <summary>Shows the row of days.</summary>
    /// <returns>The time until that and all that was queued before it is gone.</returns>
    public Lifetime ShowConsecutiveRewards(bool skipIntro)
    {
        ConsecutiveRewardAnimationSettings settings = new(SpriteOfDay(Streak), SpriteOfDay(Streak + 1), Streak, skipIntro);
        Popup.Open(streakScreen, screen => screen.Setup(settings));
        lastRunLog.Add("Queued Consecutive Reward");
        return Popup.Open(overlayPopup); // last, since it goes at once when nothing waits for it

        Sprite SpriteOfDay(int day) => boxVisuals.GetVisualForBoxByName(DailyBonusRewardHandler.GetBoxName(day)).Sprite;
    }

    protected override void OnAssetEnabled() => DebugMenu.RegisterDebuggableObject(this);
    protected override void OnAssetDisabled() => DebugMenu.UnregisterDebuggableObject(this);

    protected override IEnumerator LoadInternalEnumerator()
    {
        HasDecided = false;
        lastRunLog.Clear();
        lastRunLog.Add("Waiting for ABTest be enabled");
        while (!IsEnabled && !ignoreABTestGroup) yield return settingsPoll;
        while (!TimeService.Instance.IsReliable && TimeService.Instance.IsAsking) yield return null; // the map is often there before the answer

        HasDecided = true;
        lastRunLog.Add(DescribeAvailability());
        ShowDailyBonusOverlay();
        if (IsShowingDailyBonus) pace.TakeTurn();
    }

    private void CountToday()
    {
        if (ShouldIncreaseDailyBonusStreak())
        {
            Streak++;
            lastRunLog.Add("Increasing Daily Bonus Streak since is a consecutive day");
        }
        else if (ShouldBreakDailyBonusStreak())
        {
            Streak = 1;
            lastRunLog.Add("Reset consecutive daily bonus");
        }
        secondSessionFreeDailyBonusConsumed.Value = true;
        lastDisplayedDailyBonus.Value = Now;
        isDailyBonusUnopened.Value = true;
    }

    private OpenBoxAnimationSettings PrepareOpening(RewardBoxData box) => new(
        boxVisuals.GetVisualForBoxByName(box.BoxName), [.. BoxRewardService.Instance.GenerateCards(box)],
        LocalizationKeys.DAILY_BONUS_RIBBON_TITLE.Localize(), LocalizationKeys.DAILY_BONUS_RIBBON_SUBTITLE.Localize())
    {
        OnUserStartCollect = OnUserStartToCollect,
        OnUserFinishCollect = ReleaseCoinCounter,
    };

    private void OnUserStartToCollect()
    {
        canUpdateCurrency.Value = false;
        isDailyBonusUnopened.Value = false;
        reward.AddToThePlayer();
        playerData.Save();
    }

    private void ReleaseCoinCounter()
    {
        coinUpdateAnimationDelay.Value = 0; // nothing flies here
        canUpdateCurrency.Value = true;
        coinUpdateAnimationDelay.ResetVariable();
    }

    private void OnOverlayClosed()
    {
        IsShowingDailyBonus = false;
        // The scene may go before the last tap.
        if (!canUpdateCurrency.Value) ReleaseCoinCounter();
        Guard.CallEach(OnCloseDailyBonus);
    }
}
