/*
 * Runs the map's animations after a match as routines: each notes its goal, plays a timeline to
 * the end and then sets the final state from the level slots. For a win, HideResults has to come
 * first, because PlayWinSequence animates away from the state it sets. A city's lock, fog and
 * prize run in a second routine beside the timeline, and both are awaited. Markers in the
 * timelines call back into the class and read the goal and win stored at the start, so only one
 * sequence may run at a time.
 */
using System.Collections;
using System.Numerics;
using Engine.Animation;
using Game.Map.Cities;
using Game.Map.Rewards;
using Game.Matches;
using Game.Players;
using Game.Progression.Crowns;
using Game.UI;
using Game.UI.Timelines;
using Game.Variables;

namespace Game.Map.Sequences;

/// <summary>
/// Plays the map's sequences, one at a time, as steps of the caller's routine. A tap only makes them faster,
/// so that a skipped one ends exactly as a watched one does.
/// </summary>
public sealed class SagaMapAnimationsManager : Behaviour
{
    private const float SecondsBeforeSkipping = 0.3f;

    [Field] private TimelinePlayer director;
    [Field] private SagaMapPlayerPin playerPin;
    [Field] private LevelSlots slots;
    [Field] private FogOfWarController fogOfWarController;
    [Field] private CityPrizeCanvasAnimation cityPrizeAnimation;
    [Field] private CrownRewardAnimation crownRewardAnimation;
    [Field] private StarsCollectedAnimation starsCollectedAnimation;
    [Field] private PlayerData playerData;
    [Field] private BoolVariable willTriggerCrownRewardAnimation;
    [Field] private FloatVariable animationSkippingSpeed;
    /// <summary>Seconds from the start of a sequence until a city's lock opens.</summary>
    [Field] private float cityUnlockDelay = 2;

    [Field] private Timeline levelUnlockSequence, levelUnlockSequenceWithCityUnlock, tourUnlockSequence, finalLevelUnlockSequence;
    [Field] private Timeline levelUnlockSequenceFromTourUnlock, levelRetriedImprovedSequence, playerPinJumpSequence;
    /// <summary>For one, two and three stars.</summary>
    [Field] private AnimationClip[] winStarsClips = [], shineClips = [];

    private LevelWin win;
    /// <summary>
    /// Null when the pin heads for a tour's button or stays at the end of the world, so shared
    /// steps check it first.
    /// </summary>
    private LevelLauncher toLevel;
    /// <summary>
    /// Set by a tap and cleared in Finish, so that a skip lasts for the rest of its sequence but
    /// not into the next.
    /// </summary>
    private bool isSkipping;

    /// <summary>
    /// True from HideResults on, before any routine has started, until Finish.
    /// </summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Lets the levels look as they did before the match, for <see cref="PlayWinSequence"/> to change that.</summary>
    public void HideResults(LevelWin won)
    {
        IsPlaying = true;
        // Uses the same test as ChooseTimeline, so that the level loses its stars only when there
        // is something to show for it.
        if (ShowsStars(won)) won.FromLevel.State = LevelLauncher.States.Star0;
        if (won is { HasUnlocked: true, ToLevel: not null }) won.ToLevel.State = LevelLauncher.States.Locked;
        crownRewardAnimation.Initialize(won.FromLevel);
        playerPin.PositionAt(won.FromLevel);
    }

    public IEnumerator PlayWinSequence(LevelWin won)
    {
        // Has to come first, since OpenCity, Play and the markers read the fields it sets.
        Start(won.ToLevel, won);
        // Started but not awaited yet, so the lock's delay counts while the timeline plays. A
        // pending crown reward pushes the opening back by its own length.
        Routine city = OpenCity(cityUnlockDelay + (willTriggerCrownRewardAnimation.Value ? CrownsService.RewardAnimationTime : 0));
        if (ChooseTimeline(won) is { } timeline) yield return Play(timeline, won.Goal);
        yield return city;
        while (starsCollectedAnimation.IsPlaying) yield return null; // the last one may reach a prize, which keeps the next card shut
        // Puts back what HideResults took away, whatever the timeline has shown.
        won.FromLevel.State = slots.StateOf(won.FromLevel.LevelNumber);
        Finish();
    }

    /// <summary>Unlocks a level that the pin comes to from afar.</summary>
    public IEnumerator PlayLevelUnlockSequence(LevelLauncher level)
    {
        Start(level);
        level.State = LevelLauncher.States.Locked;
        // Unlike after a win, the pin waits here until the city is no longer closed, while fog and
        // prize may still be under way during its jump.
        Routine city = OpenCity(0);
        while (level.CityPrizeController.IsClosed) yield return null;
        yield return Play(levelUnlockSequenceFromTourUnlock, level.PlayerPinPlaceholder);
        yield return city;
        Finish();
    }

    public IEnumerator PlayPlayerPinJumpSequence(LevelLauncher level)
    {
        Start(level);
        yield return Play(playerPinJumpSequence, level.PlayerPinPlaceholder);
        Finish();
    }

    // The timelines' markers call these.
    public void OnTimelineAnimLevelShowWinStarAnimationEnd() => starsCollectedAnimation.StartAnimation(win.FromLevel, win.NewStars);

    /// <summary>
    /// The pin leaves its level here, and not at the start, because a timeline may run for a while
    /// before the jump.
    /// </summary>
    public void OnTimelineAnimOnPlayerPinJump()
    {
        playerPin.LeaveCurrentLevelLauncher();
        if (toLevel != null) toLevel.DispatchOnPlayerPinWillLand();
    }

    public void OnTimelineCrownRewardAnimationEnd() => crownRewardAnimation.OnCompleteAnimation();

    public void OnTimelineAnimOnPlayerPinLand() => playerPin.SetCurrentLevelLauncher(toLevel);

    protected override void Update()
    {
        // Repeated every frame while skipping, as the lock, the fog and the prize may begin only
        // after the tap.
        if (!isSkipping) return;
        director.Speed = animationSkippingSpeed.Value;
        if (toLevel != null) toLevel.CityPrizeController.SkipCityUnlockAnimation();
        fogOfWarController.SkipUnlockAnimation();
        cityPrizeAnimation.Skip();
    }

    protected override void Teardown()
    {
        if (IsPlaying) SkipInput.StopListening();
    }

    private bool ShowsStars(LevelWin won) => won.HasUnlocked || won.NewStars > 0 || willTriggerCrownRewardAnimation.Value;

    /// <summary>
    /// The order of the cases matters: the world's end is sorted out first, so a null ToLevel
    /// further down implies a next tour. A replay without new stars, unlock or crown gets only the
    /// jump; at the world's end it gets null, and PlayWinSequence plays no timeline.
    /// </summary>
    private Timeline ChooseTimeline(LevelWin won) => won switch
    {
        { ToLevel: null, NextTour: null } => ShowsStars(won) ? finalLevelUnlockSequence : null,
        { HasUnlocked: false } => ShowsStars(won) ? levelRetriedImprovedSequence : playerPinJumpSequence,
        { ToLevel: null } => tourUnlockSequence,
        _ => won.ToLevel.CityPrizeController.HasLock ? levelUnlockSequenceWithCityUnlock : levelUnlockSequence,
    };

    private void Start(LevelLauncher goal, LevelWin won = null)
    {
        (toLevel, win, IsPlaying) = (goal, won, true);
        playerPin.IsHoveringNextTourLauncher = won?.NextTour != null;
        if (goal != null) goal.DispatchOnPlayerPinWillLand();
        SkipInput.StartListening(() => isSkipping = true, SecondsBeforeSkipping, tap: true);
    }

    private IEnumerator Play(Timeline timeline, Vector2 goal)
    {
        // The arc starts wherever the pin stands now, and must be set before the director plays. A
        // timeline without that track is left as it is.
        if (timeline.FindTrack("LevelJumpTrack")?.Clips[0].Content is LevelJumpClipSettings jump) (jump.From, jump.To) = (playerPin.Position, goal);
        int stars = win?.Stars ?? 0;
        TimelineTrackOutputBindings actors = new()
        {
            ["FromLevel"] = win?.FromLevel.LauncherAnimator,
            ["ToLevel"] = toLevel?.LauncherAnimator,
            ["NextTour"] = win?.NextTour?.TourLauncherAnimator.Animator,
            ["PlayerPinAnimations"] = playerPin.Animator,
            ["LevelJumpTrack"] = playerPin.UIRect,
            ["Crown Reward Animations"] = crownRewardAnimation.Animator,
            ["SignalTrack"] = this,
        };
        // Stars count from one and the clips from zero: three stars take index 2. Without a win
        // the index is -1, which yields null instead of an exception.
        TimelineTrackClipHandler starClips = new()
        {
            ["DynamicStarsClip"] = clip => clip.Content = winStarsClips.ElementAtOrDefault(stars - 1),
            ["DynamicShineClip"] = clip => clip.Content = shineClips.ElementAtOrDefault(stars - 1),
        };
        TimelineHelper.SetTimelineToDirector(director, timeline, actors, new() { ["FromLevel"] = starClips });
        director.Play();
        while (director.IsPlaying) yield return null;
    }

    /// <summary>If the pin's goal begins a city that is still shut: its lock opens, the fog clears, the prize flies.</summary>
    private Routine OpenCity(float delay)
    {
        // Without a lock the finished routine lets callers wait on the result all the same.
        return toLevel != null && toLevel.CityPrizeController.HasLock ? StartRoutine(Steps(toLevel.CityPrizeController)) : Routine.Finished;

        IEnumerator Steps(CityPrizeController city)
        {
            yield return city.HandleCityUnlock(delay);
            // Only sets the fog going; the prize flies meanwhile, and the city is cleared once
            // both are done.
            fogOfWarController.FirstCityLevelReached();
            yield return cityPrizeAnimation.Animate(city.Prize);
            while (fogOfWarController.IsAnimating) yield return null;
            city.Clear();
        }
    }

    private void Finish()
    {
        SkipInput.StopListening();
        (IsPlaying, isSkipping) = (false, false);
        if (toLevel != null)
        {
            // Replaces the Locked state that the level was given for the show.
            toLevel.State = slots.StateOf(toLevel.LevelNumber);
            playerPin.PositionAt(toLevel);
        }
        else if (win.NextTour == null) playerPin.PositionAt(win.FromLevel);

        // The first level of another tour is unlocked when the player gets there.
        bool isShown = toLevel != null ? toLevel.LevelNumber == playerData.UnlockingLevel.Value : win is { HasUnlocked: true, NextTour: null };
        // If level 8 is waiting to be shown, a replay that leads to level 5 leaves it waiting;
        // only a sequence that ends at level 8 clears and saves it.
        if (!isShown) return;
        playerData.UnlockingLevel.Value = UnlockingLevelVariable.None;
        playerData.Save();
    }
}
