using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Running;
using Game.Economy.Lives;
using Game.Map;
using Game.Matches;
using Game.Progression.StarRoad;
using Game.States;
using Game.Tests.Levels;
using Services.StandIns;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Road;

/// <summary>
/// A player who finds the way from wherever the game stands: reads every lesson, takes every gift, turns down all else,
/// and plays the next level. It only looks and says what to do; whoever asks it has the hand.
/// </summary>
internal sealed class Wayfarer(int seed, float degreesOff = Wayfarer.SteadyHand)
{
    private const float SteadyHand = 0.1f, SecondsToReact = 0.3f, SecondsBeforeLeaving = 1.5f, SecondsBeforeEscape = 6, SecondsForAnErrandsStep = 15;
    private const int CoinsForLives = 120;

    private static readonly string[] welcome =
    [
        "PrivacyPolicyPopup/Main", "TargetedAdsConsentPopup/Decline", "Spot", "Guide/Next", "NotificationsLesson/Main",
        "OpenBoxScreen/Tap", "StreakScreen/Main", "StarRoadRewardPopup/Main", "StarRoadScreen/CollectButton", "WorldTourPopup/Collect",
        "PurchaseCompletePopup/Main", "WinPopup/Main", "SyncConfirmationPopup/Main", "SyncPopup/Device/Use",
    ];

    private static readonly string[] waysOut =
    [
        "OutOfTurnsPopup/Leave", "LeaveConfirmationPopup/Leave", "LosePopup/Map", "OfferExitButton", "Close", "Back", "Cancel",
    ];

    private readonly ShotFinder finder = new(new Random(seed), degreesOff);
    private readonly Queue<string> errand = [];
    private IEnumerator<Gesture> shot;
    private SceneObject[] controls = [];
    private float calmSince, waitsForErrandUntil;

    /// <summary>The level, counted from 1, at which it stays on the map.</summary>
    public int RestsAt
    {
        get;
        set => (field, IsResting) = (value, false);
    } = int.MaxValue;

    /// <summary>Whether it stands on the map with nothing left to do.</summary>
    public bool IsResting { get; private set; }

    public bool HasErrand => errand.Count > 0;

    /// <summary>The furthest level that is open, counted from 1.</summary>
    public static int Level => Player.MaximumUnlockedLevel.Value + 1;

    public static bool CanShoot =>
        IsAtTheTable && State == MatchState.Ongoing && Shared.TurnPrepared.Value && !Shared.IsRedoTurnActive.Value && !Shared.OngoingShot.Value;

    /// <summary>Whether a part of the map is open yet.</summary>
    public static bool IsThere(string button) => PlayedGame.Find(button) is { IsActiveInHierarchy: true };

    /// <summary>A stand-in's sheet is no state, and a late one may come over a table.</summary>
    private static bool IsAtTheTable => StateMachine.Instance.FocusedState?.Name is "GameplayState" or "SpinFrameState" or "FTUETutorialState"
        && !Loaded.All<StandInSheet>().Any(static sheet => sheet.IsActiveAndEnabled);

    private float Calm => Time.Now - calmSince;

    /// <summary>Has it press these buttons in their order, each as soon as it can.</summary>
    public void Send(params string[] buttons)
    {
        foreach (string button in buttons) errand.Enqueue(button);
        IsResting = false;
    }

    /// <summary>What to do now, or null to wait.</summary>
    public Gesture Look()
    {
        SceneObject[] before = controls;
        controls = Gesture.FindControls();
        if (!controls.SequenceEqual(before) || Time.Now < calmSince) calmSince = Time.Now;
        IsResting = false;
        if (Calm < SecondsToReact) return null;

        Gesture gesture = Decide();
        if (gesture != null) calmSince = Time.Now;
        return gesture;
    }

    public override string ToString() =>
        $"At level {Level} in {string.Join(", ", StateMachine.Instance.OpenStates.Select(static state => state.Name))}, " +
        $"with {string.Join(", ", controls.Where(static control => control != null).Select(static control => Gesture.Press(control).What))} to press " +
        $"and {(HasErrand ? errand.Peek() : "nothing")} in mind.";

    private Gesture Decide()
    {
        if (HasErrand && Press(errand.Peek()) is { } step)
        {
            errand.Dequeue();
            waitsForErrandUntil = Time.RealNow + SecondsForAnErrandsStep;
            return step;
        }
        if (Press(welcome) is { } press) return press;
        if (HasErrand && Time.RealNow < waitsForErrandUntil) return null;
        if (Press("OutOfLivesPopup/RefillButton") is { } refill && WantsToPlay) return refill;
        if (Press("StoreSheet/Buy", "ShopPopup/CoinsHandful/Buy") is { } buy && IsDownAndOut) return buy;
        if (PlayedGame.Find("Carry/CueBall") is { } ball) return Gesture.Press(ball) with { To = PlayedGame.PlaceOf(ball) + new Vector2(0, 20) };
        if (CanShoot) return Shoot();
        shot = null;
        if (Press("LevelInfoPopup/Main") is { } play && WantsToPlay && IsPinAtTheFront) return play;
        if (Calm > SecondsBeforeLeaving && Press(waysOut) is { } leave) return leave;
        if (StateIdentifiers.MainMenuState.IsFocused) return UseMap();
        return Calm > SecondsBeforeEscape && !IsAtTheTable && !StateIdentifiers.LoadingState.IsFocused ? Gesture.Escape : null;
    }

    private bool WantsToPlay => Level < RestsAt && !HasErrand && Gift == null;

    private static bool IsPinAtTheFront => Player.CurrentLevelVariable.Value + 1 == Level;

    private static bool IsDownAndOut => LivesService.Instance.LivesAmount == 0 && Player.Wallet.Coins.Value < CoinsForLives;

    private static string Gift =>
        StarRoadSystem.Instance.HasPrizeToCollect() && IsThere("StarRoadButton") ? "StarRoadButton" : SagaMapService.Instance.HasWorldTourRewardsToCollect() ? "WorldTourButton" : null;

    private Gesture UseMap()
    {
        if (Calm < SecondsBeforeLeaving || !Sees("SettingsButton")) return null;
        if (Gift != null) return Press(Gift);
        errand.Clear(); // its next button is not there
        IsResting = !WantsToPlay;
        return WantsToPlay ? Press($"Level Launcher: {Level - 1}") ?? LookForTheStop() : null;
    }

    private Gesture LookForTheStop()
    {
        if (IsPinAtTheFront && Press("BackToPin", "OnToPin") is { } back) return back;
        bool isBehind = Enumerable.Range(Level, 36).Any(stop => Sees($"Level Launcher: {stop}"));
        Vector2 middle = Screen.Size / 2;
        return Press(isBehind ? "PreviousTourLauncher" : "NextTourLauncher") ?? new("map", middle, middle + new Vector2(isBehind ? 300 : -300, 0));
    }

    private Gesture Shoot()
    {
        shot ??= ShotByMouse.Play(finder.Play(finder.Find())).GetEnumerator();
        if (shot.MoveNext()) return shot.Current;
        shot = null;
        return null;
    }

    private bool Sees(string path) => Press(path) != null;

    /// <summary>The first of these that is within reach.</summary>
    private Gesture Press(params string[] paths) =>
        (from path in paths from control in controls where PlayedGame.Fits(control, path) select Gesture.Press(control)).FirstOrDefault();
}
