/*
 * Debug menu actions that drive the service through its ordinary methods, so limits, saving and
 * events apply as in play. Those that change lives, modifiers or the clock go through DoAndPrint,
 * which logs the resulting state; the test group actions only set the group.
 */
using Game.Configuration.ABTests;
using Game.Core.Clocks;
using Game.Debug;

namespace Game.Economy.Lives;

// What the debug menu offers.
public sealed partial class LivesService
{
    private const string CostsTest = "LivesToPlay_ConsumableCosts_v1";

    [DebuggableAction("Print Information")]
    public void PrintInformation() => DebugMenu.Log(ToString());

    [DebuggableAction("Add Infinity Lives for 2 Hours")]
    public void AddInfinityLivesFor2Hours() => DoAndPrint(() => AddInfiniteLives(120));

    [DebuggableAction("Add Infinity Lives for 60 minutes")]
    public void AddInfinityLivesFor1Hour() => DoAndPrint(() => AddInfiniteLives(60));

    [DebuggableAction("Add Infinity Lives for 1 minute")]
    public void AddInfinityLivesFor1Minute() => DoAndPrint(() => AddInfiniteLives(1));

    [DebuggableAction("Deplete all modifier")]
    public void RemoveAnyModifier() => DoAndPrint(DepleteAllModifiers);

    /// <summary>
    /// When lives are full AddLives refuses, so nothing changes and the timer is not restarted.
    /// </summary>
    [DebuggableAction("Add 1 life", "%#a")]
    public void AddOneLife() =>
        DoAndPrint(() => AddLives(1, TransactionContextService.Instance.GetTransactionContextByName("debug_menu_add_live", true), resetTimer: true));

    [DebuggableAction("Refill Lives")]
    public void DebugRefillLives() => DoAndPrint(RefillLives);

    /// <summary>
    /// While lives are infinite this takes nothing; with none left it opens the out-of-lives popup
    /// instead.
    /// </summary>
    [DebuggableAction("Remove 1 life", "%#r")]
    public void RemoveOneLife() => DoAndPrint(() => SubtractLife());

    /// <summary>
    /// The discrepancy has the opposite sign of the shift: -24 hours puts now a day ahead.
    /// </summary>
    [DebuggableAction("Set Now to +24 hours")]
    public void SetDebugNowTo24Plus() => DoAndPrint(static () => TimeService.Instance.SetTimeDiscrepancy(TimeSpan.FromHours(-24), forced: false));

    [DebuggableAction("Set Now to -24 hours")]
    public void SetDebugNowToMinus24() => DoAndPrint(static () => TimeService.Instance.SetTimeDiscrepancy(TimeSpan.FromHours(24), forced: false));

    /// <summary>
    /// Moves the last change back to 10 seconds short of a full interval: with 1800 seconds it lies
    /// 1790 seconds ago, so the regular check gives a life about 10 seconds later, unless lives are
    /// full.
    /// </summary>
    [DebuggableAction("Set next recharge 10 seconds")]
    public void SetTimeTo99Percent() =>
        DoAndPrint(() => livesData.SetLastLifeChangeTime(new(CurrentUtcNow.AddSeconds(10 - RechargeIntervalSeconds), ServerInformation.Online)));

    [DebuggableAction("Force Ab Test to Control")]
    public void ForceAbTestToControl() => ABTestService.SetUserGroups((CostsTest, "Control"));

    [DebuggableAction("Force Ab Test to Cheaper")]
    public void ForceAbTestToCheaper() => ABTestService.SetUserGroups((CostsTest, "groupA"));

    [DebuggableAction("Force Ab Test to Expensive")]
    public void ForceAbTestToExpensive() => ABTestService.SetUserGroups((CostsTest, "groupB"));

    private void DoAndPrint(Action action)
    {
        // Runs first, so the log shows the state after the action.
        action();
        PrintInformation();
    }
}
