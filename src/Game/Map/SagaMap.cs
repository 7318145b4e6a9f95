using System.Collections;
using Game.App.Loading;
using Game.Levels;
using Game.Map.Cities;
using Game.Map.Rewards;
using Game.Map.Scrolling;
using Game.Map.Sequences;
using Game.Map.Tours;
using Game.Matches;
using Game.Players;
using Game.Progression.Cities;
using Game.Progression.StarRoad;
using Game.Promotions.Displays;
using Game.States;
using Game.UI.Popups;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Map;

/// <summary>The map screen: brings the player to where they are, shows what the last match has won, and leads into the next.</summary>
public sealed class SagaMap : Behaviour
{
    [Field] private TourView tour;
    [Field] private LevelSlots slots;
    [Field] private SagaMapPlayerPin playerPin;
    [Field] private SagaMapScrollRect scrollRect;
    [Field] private SagaMapAnimationsManager animationsManager;
    [Field] private MidCityRewardManager midCityRewardManager;
    /// <summary>Covers the screen until the first tour stands, and then goes.</summary>
    [Field] private FadeCanvas blackLoadingScreen;
    [Field] private SceneObject inputBlocker;
    /// <summary>A win takes its turn among the map's popups, so that none of them opens over it.</summary>
    [Field] private StateIdentifier celebrationState;
    [Field] private Popup downloadPopup;
    [Field] private KRXSingleDisplayComponent singleDisplayComponent;
    /// <summary>Empty until the player has come far enough for it.</summary>
    [Field] private StarRoadButtonVariable starRoadButton;
    [Field] private float timeScrollToNextLevel = 0.5f;

    [Field] private PlayerData playerData;
    [Field] private StringVariable currentTourIdentifier;
    [Field] private TourLayoutVariable currentTourLayout;
    [Field] private CitiesCleared totalCitiesCleared, totalStarsCitiesCleared;
    [Field] private IntVariable totalStars;
    [Field] private LevelResult lastLevelPlayedResult;
    /// <summary>The level whose card is shown, and the one to play: setting that leads to the table.</summary>
    [Field] private LevelSettingsVariable intendedLevel, currentLevel;
    [Field] private Command loadGameplay;
    [Field] private BoolVariable configurationInitialized, canShowSagaMap, canShowPromoPopup, isReplay;
    [Field] private ScriptableEvent willShowSagaMap, onEnterMapAnimationsEnd;

    /// <summary>A launcher has come to stand in a place, or is about to leave it.</summary>
    public event Action<LevelLauncherData> OnLevelLauncherShownEvent, OnLevelLauncherHiddenEvent;

    public SagaMapPlayerPin PlayerPin => playerPin;
    public bool IsPlayerPinVisible => playerPin.GetPositionRelativeToView() == RelativePosition.Current;

    /// <summary>The level that the pin stands on, or is on its way to.</summary>
    public int CurrentLevelNumber => playerData.CurrentLevelVariable.Value;

    /// <summary>The first level of the shown tour, if the pin has been waiting to travel there.</summary>
    private LevelLauncher Destination => playerPin.IsHoveringNextTourLauncher ? slots.GetLevel(CurrentLevelNumber + 1) : null;

    private static WorldLayoutData World => WorldLayoutService.Instance.WorldLayoutData;
    private static bool IsBehindPopup => StateMachine.Instance.FocusedState.DisablesBackgroundInput;

    /// <summary>Null if the level is not on the tour that is shown.</summary>
    public LevelLauncherData GetLevelLauncherData(int levelNumber) => slots.Find(levelNumber);

    /// <param name="targetLevelNumber">Counted from 1.</param>
    /// <param name="margin">The share of the view, on each side, that does not count.</param>
    public bool IsLevelLauncherVisibleOnSagaMap(int targetLevelNumber, float margin) =>
        slots.Find(targetLevelNumber - 1) is { } slot && Math.Abs(slot.Position.X - scrollRect.ViewCenter) < scrollRect.ViewWidth * (0.5f - margin);

    /// <summary>Whether a level, counted from 1, lies beyond the view's right edge.</summary>
    public bool IsLevelLauncherAhead(int targetLevelNumber) => slots.Find(targetLevelNumber - 1)?.Position.X > scrollRect.ViewRight;

    /// <summary>Puts the pin on its level, or hides it if that is on another tour.</summary>
    public void PlacePlayerPin()
    {
        if (slots.GetLevel(CurrentLevelNumber) is { } launcher)
        {
            playerPin.PositionAt(launcher);
            playerPin.PlayFloatingLoopAnimation();
        }
        else playerPin.PlayHideAnimation();
        if (Destination is { } first && first.LevelNumber == playerData.UnlockingLevel.Value) first.State = LevelLauncher.States.Locked;
    }

    /// <summary>Steps of a routine that end a journey between tours. A pin that was waiting to travel on jumps to the first level.</summary>
    public IEnumerator EnterFromNeighbour()
    {
        if (Destination is { } first)
        {
            scrollRect.ScrollTo(first.PlayerPinPlaceholder.X, timeScrollToNextLevel); // a narrow window shows only the strip's very end
            yield return JumpTo(first, false);
        }
        EndEntering();
    }

    protected override void Initialize()
    {
        canShowPromoPopup.Value = false;
        slots.Clicked += OnClickLevelLauncher;
        slots.Shown += OnLevelLauncherShown;
        slots.Hidden += OnLevelLauncherHidden;
    }

    protected override void Begin() => StartRoutine(Enter());

    private IEnumerator Enter()
    {
        while (!configurationInitialized.Value) yield return null;
        currentLevel.Subscribe(this, _ => LoadLevel());
        totalCitiesCleared.Value = World.CalculateNumberOfCitiesCompleted(playerData.MaximumUnlockedLevel.Value);
        totalStarsCitiesCleared.Value = World.CalculateNumberOfCitiesAllStarCompleted(playerData);
        bool isFirstVisit = !playerData.SawSagaMapInThisSession;
        playerData.OnSagaMapEntrance();

        willShowSagaMap.Trigger();
        if (!canShowSagaMap.Value) yield break;

        SaveAsCurrentLevel(isFirstVisit ? playerData.MaximumUnlockedLevel.Value : CurrentLevelNumber);
        if (playerData.UnlockingLevel.Value == CurrentLevelNumber || isFirstVisit) SettleUnlockingLevel();
        yield return ShowFirstTour();
        yield return HandleMapEntering();
    }

    /// <summary>What was to be unlocked when the game was closed is simply there, with its prize.</summary>
    private void SettleUnlockingLevel()
    {
        if (World.IsFirstCityLevel(playerData.UnlockingLevel.Value, out _)) CityPrize.Give();
        playerData.UnlockingLevel.Value = UnlockingLevelVariable.None;
        playerData.Save();
    }

    /// <summary>Shows the tour that the player is on. If it cannot be loaded at a second try either, one before it is better than none.</summary>
    private IEnumerator ShowFirstTour()
    {
        yield return tour.Show(currentTourLayout.Value, CurrentLevelNumber, PlacePlayerPin);
        while (slots.All.Count == 0)
        {
            yield return Popup.OpenUntilClosed(downloadPopup);
            for (TourLayout next = currentTourLayout.Value; next != null && slots.All.Count == 0; next = World.GetPreviousTour(next))
                yield return tour.Show(next, CurrentLevelNumber, PlacePlayerPin);
        }
    }

    private IEnumerator HandleMapEntering()
    {
        LevelWin win = TakeLastWin();
        if (win != null) PrepareCelebration(win);
        if (starRoadButton.Value != null) Guard.Call(() => starRoadButton.Value.Initialize(totalStars.Value - (win?.NewStars ?? 0)));
        blackLoadingScreen.OnStart();
        while (blackLoadingScreen != null) yield return null;

        if (win == null) canShowPromoPopup.Value = true;
        else yield return Celebrate(win);
        EndEntering();
        if (win?.ToLevel != null) yield return ShowNextLevelPopup();
    }

    /// <summary>What the last match has won, or null. The result serves once.</summary>
    private LevelWin TakeLastWin()
    {
        LevelResult result = lastLevelPlayedResult;
        int level = CurrentLevelNumber;
        LevelWin win = null;
        if ((result.AdvanceToNextLevel || result.LevelUnlocked) && slots.GetLevel(level) is { } from)
        {
            LevelLauncher to = slots.GetLevel(level + 1);
            win = new(from, to, to == null ? tour.End.Launcher : null, playerData.ToursData.GetStars(tour.Layout.Name, level), result.StarsDelta,
                HasUnlocked: playerData.UnlockingLevel.Value == level + 1);
        }
        (result.AdvanceToNextLevel, result.LevelUnlocked, result.StarsDelta) = (false, false, 0);
        return win;
    }

    private void PrepareCelebration(LevelWin win)
    {
        animationsManager.HideResults(win);
        celebrationState.Enter();
        Life.AtEnd(celebrationState.Dequeue);
    }

    private IEnumerator Celebrate(LevelWin win)
    {
        while (StateMachine.Instance.FocusedState != celebrationState) yield return null;
        scrollRect.ScrollTo(win.Goal.X, timeScrollToNextLevel);
        if (win.ToLevel != null) SaveAsCurrentLevel(win.ToLevel.LevelNumber);
        yield return animationsManager.PlayWinSequence(win);
        celebrationState.Exit();
        while (IsBehindPopup) yield return null;
        yield return ShowOffers();
    }

    private IEnumerator ShowOffers()
    {
        bool areShown = false;
        singleDisplayComponent.OnAllCurrentPromosShown += OnShown;
        canShowPromoPopup.Value = true;
        while (!areShown) yield return null;
        singleDisplayComponent.OnAllCurrentPromosShown -= OnShown;

        void OnShown() => areShown = true;
    }

    private void EndEntering()
    {
        inputBlocker.SetActive(false);
        onEnterMapAnimationsEnd.Trigger();
    }

    private IEnumerator ShowNextLevelPopup()
    {
        while (IsBehindPopup) yield return null;
        ShowLevelInfoPopup(ignoreSuppression: false);
    }

    private void ShowLevelInfoPopup(bool ignoreSuppression)
    {
        intendedLevel.Value = World.GetLevel(CurrentLevelNumber);
        SagaMapService.Instance.ShowLevelInfoPopup(ignoreSuppression);
    }

    private void OnClickLevelLauncher(int levelNumber)
    {
        if (inputBlocker.IsActive) return;
        if (levelNumber == CurrentLevelNumber && !playerPin.IsHoveringNextTourLauncher) ShowChosenLevelPopup();
        else StartRoutine(JumpTo(slots.GetLevel(levelNumber), true));
    }

    /// <summary>Brings the pin to a level from wherever it is. One that still waits to be unlocked is unlocked on the way.</summary>
    private IEnumerator JumpTo(LevelLauncher launcher, bool isChosen)
    {
        bool isUnlock = launcher.LevelNumber == playerData.UnlockingLevel.Value, isCityUnlock = launcher.CityPrizeController.HasLock;
        inputBlocker.SetActive(true);
        playerPin.PrepareForJumpSequence();
        SaveAsCurrentLevel(launcher.LevelNumber);
        yield return isUnlock ? animationsManager.PlayLevelUnlockSequence(launcher) : animationsManager.PlayPlayerPinJumpSequence(launcher);
        inputBlocker.SetActive(false);
        if (isCityUnlock) yield return ShowNextLevelPopup();
        else if (isChosen && !isUnlock && !IsBehindPopup) ShowChosenLevelPopup();
    }

    private void ShowChosenLevelPopup() => ShowLevelInfoPopup(ignoreSuppression: !midCityRewardManager.HasAvailableRewardOnLevel(CurrentLevelNumber + 1));

    /// <summary>What lies beyond the world's end counts as its last level.</summary>
    private void SaveAsCurrentLevel(int levelNumber)
    {
        World.TryFindTourWithLevel(levelNumber, out TourLayout layout);
        currentTourLayout.Value = layout;
        currentTourIdentifier.Value = layout.Name;
        playerData.CurrentLevelVariable.Value = World.GetLevel(levelNumber).LevelNumber;
        playerData.Save();
    }

    private void OnLevelLauncherShown(LevelLauncherData slot)
    {
        bool isPinOnIt = slot.LevelSettings.LevelNumber == CurrentLevelNumber && !playerPin.IsHoveringNextTourLauncher;
        if (isPinOnIt) playerPin.PositionAt(slot.LevelLauncher);
        Guard.CallEach(OnLevelLauncherShownEvent, slot);
    }

    private void OnLevelLauncherHidden(LevelLauncherData slot)
    {
        Guard.CallEach(OnLevelLauncherHiddenEvent, slot);
        if (playerPin.CurrentLevelLauncher == slot.LevelLauncher) playerPin.LeaveCurrentLevelLauncher();
    }

    private void LoadLevel()
    {
        isReplay.Value = false;
        canShowPromoPopup.Value = false;
        playerData.Save();
        inputBlocker.SetActive(true);
        loadGameplay.Execute();
    }
}
