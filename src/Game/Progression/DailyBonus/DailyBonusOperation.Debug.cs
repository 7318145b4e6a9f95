using Game.Core.Clocks;
using Game.Debug;
using Game.Economy;
using Game.Progression.Boxes;

namespace Game.Progression.DailyBonus;

[DebuggableClass("Daily Bonus")]
public sealed partial class DailyBonusOperation
{
    private readonly List<string> lastRunLog = [];
    /// <summary>Takes the place of the next box.</summary>
    private RewardBoxData debugReward;
    private int? debugNotificationDelay;
    private bool ignoreABTestGroup;

    [DebuggableAction("Set Daily Bonus Notification to 120 Seconds")]
    public void SetNotificationTimeToSeconds() => debugNotificationDelay = 120;

    [DebuggableAction("Set Coin Box")]
    public void SetCoinBox() => PrepareBox("coin");

    [DebuggableAction("Set Small Box")]
    public void SetSmallBox() => PrepareBox("small", "cons:Shots");

    [DebuggableAction("Set Big Box With Equal Items")]
    public void SetBigBoxWithEqualItems() => PrepareBox("big", "cons:Undo", "cons:Undo");

    [DebuggableAction("Set Box With Aim Boost")]
    public void SetBoxWithAimBoost() => PrepareBox("small", "cons:AimBoost");

    [DebuggableAction("Set Box With +3 shots")]
    public void SetBigBoxWithPlusShoots() => SetSmallBox();

    [DebuggableAction("Print Last Reward")]
    public void PrintReward() => DebugMenu.Log((debugReward ?? reward)?.ToString() ?? "No reward to collect");

    [DebuggableAction("Print Server Time")]
    public void PrintServerTime() => DebugMenu.Log(TimeService.Instance.IsReliable ? $"Server Time {Now}" : "Can't get server time now.");

    [DebuggableAction("Set Last Shown to Yesterday")]
    public void SetLastShownDailyBonusToYesterday() => SetLastShown(Clock.UtcNow.Date.AddDays(-1));

    [DebuggableAction("Set Last Shown to Before Yesterday")]
    public void SetLastShownDailyBonusToBeforeYesterday() => SetLastShown(Clock.UtcNow.Date.AddDays(-2));

    [DebuggableAction("Set Daily Bonus to 10 Seconds")]
    public void SetDailyBonusTo10Seconds() => SetLastShown(Now.Date.AddSeconds(-10));

    [DebuggableAction("Increase Streak")]
    public void IncreaseStreak() => SetStreak(Streak + 1);

    [DebuggableAction("Reset Streak")]
    public void ResetStreak() => SetStreak(0);

    [DebuggableAction("Show last run Log")]
    public void ShowLastRunLog() => DebugMenu.Log(string.Join('\n', lastRunLog));

    [DebuggableAction("Ignore AB test Group")]
    public void IgnoreABTestGroup() => ignoreABTestGroup = true;

    [DebuggableAction("Show Time Left to Reward")]
    public void ShowTimeLeft()
    {
        if (!TimeService.Instance.IsReliable) DebugMenu.Log("Server time not available, cannot check");
        else if (Now.Date == NextDay) DebugMenu.Log("Daily bonus is available, showing next time Saga Map enter");
        else if (Now.Date < NextDay)
            DebugMenu.Log($"Time to next reward: {SimulatedTimeToNextReward:hh\\:mm\\:ss}\nServer last time check {Now}\nNext Reward at {NextDay}");
    }

    private string DescribeAvailability()
    {
        if (!TimeService.Instance.IsReliable) return "Server Time its no reliable, canceling the operation";
        if (!IsDailyBonusAvailable())
            return $"Daily bonus is not available\nLast Shown: {lastDisplayedDailyBonus.Value?.Date}\nTime to next Reward: {SimulatedTimeToNextReward}";
        if (IsFreeDailyBonusAvailable()) return "Daily bonus is available because of the Free Daily Bonus";
        return IsNewDay ? "Daily bonus is available because today is bigger than the last shown" : "The last box was never opened";
    }

    private void PrepareBox(string name, params string[] consumables)
    {
        debugReward = new(BoxRewardType.Random, TransactionsContextKeys.DAILY_BONUS) { BoxName = name, Coins = 1000 };
        debugReward.AddConsumables(consumables);
    }

    private void SetLastShown(DateTime moment)
    {
        lastDisplayedDailyBonus.Value = moment;
        playerData.Save();
    }

    private void SetStreak(int days)
    {
        Streak = days;
        playerData.Save();
    }
}
