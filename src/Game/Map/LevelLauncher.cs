/*
 * Stands for one level at a time: Initialize gives it a number and a click handler, State picks
 * the clip to play, and OnDespawn readies it for the next level. Landing and leaving update
 * PlayerOnLauncher before they raise their event, so listeners can read it. Unlike the click
 * event, the pin events and OnInitializedEvent keep their listeners through Initialize and
 * despawning, so whoever subscribes for one level must also unsubscribe.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Analytics.Events;
using Game.Audio;
using Game.Core.Pools;
using Game.Map.Cities;

namespace Game.Map;

/// <summary>A level's stop on the map. Launchers are pooled: one stands for a level only while that is near the view.</summary>
public sealed class LevelLauncher : InterfaceBehaviour, IOnDespawn
{
    /// <summary>The level to play next pulses.</summary>
    public enum States { None = 0, Locked = 1, Star0Pulsing = 2, Star0 = 3, Star1 = 4, Star2 = 5, Star3 = 6 }

    /// <summary>
    /// Indexed by the number of the state, so the order must match the enum. None has no clip.
    /// </summary>
    private static readonly string[] animatorStates =
        [null, "LevelLocked", "LevelNoStarsPulsing", "LevelNoStars", "LevelOneStar", "LevelTwoStars", "LevelThreeStars"];

    [Field] private Animator animator;
    [Field] private Label text;
    [Field(Least = 3)] private Image[] starImages = [];
    [Field] private ParticleEmitter vfxParticlesIdle;
    [Field] private CityPrizeController cityPrizeController;
    [Field] private AudioEvent unlockSound;
    [Field(Least = 3)] private AudioEvent[] starUnlockSounds = [];
    [Field] private MainMenuInteractionImplementation mainMenuInteraction;
    [Field] private MainMenuInteractionStep lockedLevelStep, unlockedLevelStep;
    /// <summary>
    /// The second is added to the first from one star on: with these defaults the pin's tip is 130
    /// above a launcher without stars and 160 above one with some.
    /// </summary>
    [Field] private float playerPinPositionYOffset = 130, playerPinPlaceholderStarsYDelta = 30;

    private States state;

    public event Action OnInitializedEvent;
    public event Action OnPlayerPinLeftEvent, OnPlayerPinWillLandEvent, OnPlayerPinLandEvent;

    /// <summary>Raised with the level's number, unless it is locked. Each <see cref="Initialize(int, Action{int})"/> drops all listeners.</summary>
    public event Action<int> OnLevelClickEvent;

    /// <summary>From 0 through the whole world.</summary>
    public int LevelNumber { get; private set; }

    /// <summary>The number that players see.</summary>
    public string LevelName => text.Text;

    public bool PlayerOnLauncher { get; private set; }
    public Animator LauncherAnimator => animator;
    public IReadOnlyList<Image> StarImages => starImages;
    public CityPrizeController CityPrizeController => cityPrizeController;

    /// <summary>Where the pin's tip belongs.</summary>
    public Vector2 PlayerPinPlaceholder =>
        UIRect.AnchoredPosition + new Vector2(0, playerPinPositionYOffset + (state >= States.Star1 ? playerPinPlaceholderStarsYDelta : 0));

    public States State
    {
        get => state;
        set
        {
            // Setting the same state again doesn't restart its clip.
            if (state == value) return;
            state = value;
            if (value == States.None) return;
            animator.Play(animatorStates[(int)value]);
            vfxParticlesIdle.SceneObject.SetActive(value == States.Star0Pulsing);
        }
    }

    /// <summary>
    /// Counts up from Star0, so the four star states must stay consecutive. 2 stars give 3 + 2 = 5,
    /// which is Star2; 5 stars are cut to 3, and -1 is raised to 0.
    /// </summary>
    public static States StateWith(int stars) => States.Star0 + Math.Clamp(stars, 0, 3);

    public void Initialize(int levelNumber, Action<int> onClickLevelLauncher)
    {
        LevelNumber = levelNumber;
        Name = $"Level Launcher: {levelNumber}";
        // Players count from 1, so level 0 reads 1.
        text.Text = (levelNumber + 1).ToString();
        OnLevelClickEvent = onClickLevelLauncher;
        // Comes last, so that listeners can read the number and add click handlers that the
        // assignment above would have dropped. State isn't set yet: LevelSlots does that after
        // this call.
        Guard.CallEach(OnInitializedEvent);
    }

    public void OnClick()
    {
        // Queued before the check for the lock, so that a tap on a locked level has its own step
        // too.
        mainMenuInteraction.QueueWithStep(state == States.Locked ? lockedLevelStep : unlockedLevelStep);
        if (state == States.Locked) return;
        AudioEvents.Button.Trigger(1);
        Guard.CallEach(OnLevelClickEvent, LevelNumber);
    }

    public void OnPlayerPinLeft()
    {
        PlayerOnLauncher = false;
        Guard.CallEach(OnPlayerPinLeftEvent);
    }

    public void DispatchOnPlayerPinWillLand() => Guard.CallEach(OnPlayerPinWillLandEvent);

    public void OnPlayerPinLanded()
    {
        PlayerOnLauncher = true;
        Guard.CallEach(OnPlayerPinLandEvent);
    }

    // Its clips call these four.
    public void OnLevelUnlock() => unlockSound.Trigger(1);
    public void Star1Unlock() => starUnlockSounds[0].Trigger(1);
    public void Star2Unlock() => starUnlockSounds[1].Trigger(1);
    public void Star3Unlock() => starUnlockSounds[2].Trigger(1);

    void IOnDespawn.OnDespawn()
    {
        // Cleared without OnPlayerPinLeftEvent, so listeners aren't told.
        PlayerOnLauncher = false;
        cityPrizeController.Clear();
        // If the old state stayed and the next level had the same one, the setter would return
        // early and play no clip.
        state = States.None;
    }
}
