using Game.Configuration;
using Game.Configuration.Tables;
using Game.Core.Bootstrap;
using Game.Debug;
using Game.Economy.Events;
using Game.Levels;
using Game.Matches;
using Game.Players;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Progression.Crowns;

public delegate void LevelEventDelegate(int levelNumber);

/// <summary>Gives a level its crown when it is won at the first try. A try begins with its first shot.</summary>
[DebuggableClass("Crowns Service")]
public sealed class CrownsService : BootstrapServiceBase<CrownsService>
{
    /// <summary>The seconds that the map takes to celebrate a crown.</summary>
    public const float RewardAnimationTime = 3.43f;

    [Field] private PlayerData playerData;
    [Field] private EarnedCrownsData earnedCrownsData;
    [Field] private LevelAttemptsListVariable levelsAttemptsData;
    [Field] private IntVariable currentLevelNumber;
    [Field] private LevelResult levelResult;
    [Field] private ScriptableEvent onMatchStart;
    [Field] private ScriptableEvent willShowSagaMap;
    [Field] private BoolVariable willTriggerCrownRewardAnimation;
    [Field] private CrownReminderNotification reminderNotificationPrefab;
    [Field] private FirstClearCrownRewardImplementation firstClearCrownRewardImplementation;
    [Field] private StringVariable matchId;

    public event LevelEventDelegate OnCrownEarnedEvent;

    /// <summary>Whether the player has come far enough for crowns. It is decided at the start of a match.</summary>
    public bool IsEnabled { get; private set; }

    /// <summary>Whether winning the running match earns a crown, or did in the last one.</summary>
    public bool IsCurrentMatchCrownWorth { get; private set; }

    public bool WillTriggerCrownRewardAnimation => willTriggerCrownRewardAnimation.Value;

    public int TotalEarnedCrowns => earnedCrownsData.Value.Count;

    private bool MetRequirementsForEnabling
    {
        get
        {
            int minimumLevel = ConfigurationService.Get<CrownsSettings>()?.GetValueOrDefault("minimumLevel")?.LevelNumber ?? 0;
            return currentLevelNumber.Value >= minimumLevel || levelsAttemptsData.HasAttempted(minimumLevel);
        }
    }

    private LevelAttemptData CurrentAttempts => levelsAttemptsData.GetLevelAttemptData(currentLevelNumber.Value);

    public override void Initialize()
    {
        DebugMenu.RegisterDebuggableObject(this);
        playerData.OnLoad += DisableCrownService;
        onMatchStart.Subscribe(this, OnMatchStart);
        GameplayService.Instance.OnFirstShotTakenEvent += OnFirstShotTaken;
        GameplayService.Instance.OnMatchWonEvent += OnMatchWon;
        willShowSagaMap.Subscribe(this, () => willTriggerCrownRewardAnimation.Value = IsCurrentMatchCrownWorth && levelResult.AdvanceToNextLevel);
    }

    public bool HasCrown(int levelNumber) => earnedCrownsData.Value.Contains(levelNumber);

    [DebuggableAction("Enable")]
    public void EnableCrownService() => IsEnabled = true;

    [DebuggableAction("Disable")]
    public void DisableCrownService() => IsEnabled = false;

    [DebuggableAction("Add attempt on current level")]
    public void AddAttemptOnCurrentLevel()
    {
        levelsAttemptsData.Add(currentLevelNumber.Value);
        CurrentAttempts.CrownActive = true;
    }

    [DebuggableAction("Remove attempt on current level")]
    public void RemoveAttemptOnCurrentLevel() => levelsAttemptsData.Remove(currentLevelNumber.Value);

    [DebuggableAction("Add crown on current level")]
    public void AddCrownOnCurrentLevel()
    {
        AddAttemptOnCurrentLevel();
        EarnCrown(currentLevelNumber.Value);
    }

    [DebuggableAction("Remove crown on current level")]
    public void RemoveCrownOnCurrentLevel() => earnedCrownsData.Remove(currentLevelNumber.Value);

    private void OnMatchStart()
    {
        IsEnabled |= MetRequirementsForEnabling;
        IsCurrentMatchCrownWorth = IsEnabled && CurrentAttempts is not { CrownActive: true };
        if (IsCurrentMatchCrownWorth) Instantiate(reminderNotificationPrefab);
    }

    private void OnFirstShotTaken()
    {
        if (!IsCurrentMatchCrownWorth) return;
        CurrentAttempts.CrownActive = true;
        playerData.Save();
    }

    private void OnMatchWon()
    {
        if (IsCurrentMatchCrownWorth && !HasCrown(currentLevelNumber.Value)) EarnCrown(currentLevelNumber.Value);
    }

    private void EarnCrown(int levelNumber)
    {
        firstClearCrownRewardImplementation.QueueEvent(TotalEarnedCrowns, matchId.Value);
        earnedCrownsData.Add(levelNumber);
        playerData.Save();
        OnCrownEarnedEvent?.Invoke(levelNumber);
    }
}
