/*
 * Plays the tutorial lessons through simulated presses, drags and keys, in a game that advances
 * frame by frame. Most tests start past the first level, use Reach to begin the level at which a
 * lesson is due, and then wait for the lesson with Read, PressPointedAt or PlayToStep before
 * acting. Player, match and shot values are shared by the whole program, so the tests read them
 * directly to check the effect of an input. Tests about interrupted or saved progress run two
 * games one after the other on the same data folder.
 */
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Game.Audio;
using Game.Economy.Lives;
using Game.Levels;
using Game.Matches;
using Game.Players;
using Game.Shot;
using Game.States;
using Game.Tests.Matches;
using Game.Tutorial;
using Game.Tutorial.Popups;
using Game.UI.Marks;
using Game.UI.Popups;
using Game.Variables;
using Game.Variables.Commands;
using Xunit;

namespace Game.Tests.Tutorial;

public sealed class TutorialTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so no two tests share this folder. Only tests that
    /// pass it on carry progress from one game to the next.
    /// </summary>
    private readonly string progress = Directory.CreateTempSubdirectory("one-old-cue-tutorial-").FullName;

    /// <summary>
    /// Looked up on each use, so that a second game within a test is not read through an object of
    /// the first.
    /// </summary>
    private static MatchVariables Shared => MatchVariables.Instance;
    private static PlayerData Player => PlayedMatch.Player;
    private static bool IsMusicPlaying => AudioManager.Instance.IsPlaying(Library.Get<AudioEvent>("MapMusicAudioEvent"));

    [Fact]
    public void ANewPlayerIsTaughtTheShotAndThenTheStarRoad()
    {
        // Closed in the middle, the lesson begins anew.
        using (PlayedGame first = PlayedGame.OfNewPlayer(progress))
        {
            PlayToStep(first, "Welcome");
            first.Play(1);
            first.TakePicture("tutorial-welcome");
            PlayToStep(first, "Turn");
        }

        using PlayedGame game = PlayedGame.OfNewPlayer(progress);
        bool wasMusicHeard = false; // it belongs to the map, which is left in the dark
        // Gathers over the frames, so that even one frame of music would be remembered.
        game.AfterFrame = () => wasMusicHeard |= IsMusicPlaying;
        game.PlayUntilUsable("FirstLevelLesson/Next");
        Assert.False(wasMusicHeard);
        // Taken before the press, since the same spot is pressed again later, when the button may
        // be gone.
        Vector2 next = PlayedGame.PlaceOf(PlayedGame.Find("FirstLevelLesson/Next"));
        game.PressWhenUsable("FirstLevelLesson/Next");
        game.Play(0.4);
        game.Drag(next, Vector2.Zero, 0); // the second press of a slow double-click
        game.Play(0.4);
        PlayToStep(game, "Turn");
        // The back key must not end the lesson: the next press still has to lead to the Pull step.
        game.PressKey(Key.Escape);
        game.Play(0.8);
        game.TakePicture("tutorial-turn");
        game.Press("Ball2");
        PlayToStep(game, "Pull");
        game.Press("Cue/Picture"); // away from every ball
        PlayToStep(game, "Aim");

        // Too soft a shot is taken back, and the cue turned just off its ball.
        game.Press("Ball1");
        float aimed = ShotVariables.Instance.CurrentCueAngle.Value;
        Pull(game, 60);
        PlayToStep(game, "Aim");
        // The remainder brings the difference into -180 to 180, so a turn across zero counts as
        // small: from 359 to 2 is -357, which becomes 3. At least 1 proves that the cue was
        // turned, at most 20 that it still points near the ball.
        Assert.InRange(MathF.Abs(MathF.IEEERemainder(ShotVariables.Instance.CurrentCueAngle.Value - aimed, 360)), 1, 20);
        game.Play(0.6);
        Assert.NotNull(PlayedGame.Find("Aim/Missed"));
        // The cue must be aimed anew first, so there is no power bar to pull yet.
        Assert.Null(PlayedGame.Find("PowerBar"));
        game.TakePicture("tutorial-miss");

        game.Press("Ball1");
        PlayToStep(game, "Pull");
        game.Play(1.7);
        game.TakePicture("tutorial");
        Pull(game, 200);
        game.PlayUntil(static () => Shared.TurnPrepared.Value);
        game.Play(1);
        game.TakePicture("tutorial-pot");
        Assert.Equal(("1/3", "∞"), (PlayedGame.TextOf("Progress"), PlayedGame.TextOf("Turns/Number")));
        Assert.Null(PlayedGame.Find("Helpers/Undo"));

        // From here on the player aims alone, until the next miss.
        game.Press("Ball2");
        // Drags the bar directly instead of calling Pull, which would wait for a step that is no
        // longer shown.
        game.Drag("PowerBar/Track", new(0, -60));
        PlayToStep(game, "Aim");
        game.Play(0.6);
        Assert.NotNull(PlayedGame.Find("Aim/Missed"));
        // The miss is taken back, so the count stays at the one ball potted before.
        Assert.Equal("1/3", PlayedGame.TextOf("Progress"));
        game.Press("Ball2");
        PlayToStep(game, "Pull");

        // Takes over the match that the lesson has already begun. Potting the two balls left of
        // three wins it.
        PlayedMatch match = PlayedMatch.Running(game);
        match.Pot(PlayedMatch.Ball("Ball2"));
        match.Pot(PlayedMatch.Ball("Ball3"));
        game.PressWhenUsable("WinPopup/Main");
        game.PlayUntilShown("CollectingStar");
        game.Play(0.55);
        game.TakePicture("stars-fly");
        Assert.True(IsMusicPlaying);

        // Read before the reward is collected, so that the 50 coins can be told from what the
        // level itself paid.
        long coins = Shared.Coins.Value;
        PressPointedAt(game, "StarRoadReadyLesson");
        PressPointedAt(game, "StarRoadCollectLesson");
        game.PressWhenUsable("StarRoadRewardPopup/Main");
        Assert.Equal((coins + 50, 5), (Shared.Coins.Value, LivesService.Instance.LivesAmount));
        Assert.False(Shared.IsShowingFTUE.Value);
    }

    /// <summary>From there no line may reach another ball, and a miss brings the cue ball back.</summary>
    [Theory]
    [InlineData(123, 62.5f)]
    [InlineData(1.3f, 63)]
    public void TheFirstLessonGoesOnFromAPocketsJaws(float x, float y)
    {
        using PlayedGame game = PlayedGame.OfNewPlayer();
        game.PressWhenUsable("FirstLevelLesson/Next");
        PlayToStep(game, "Turn");
        game.Play(0.8);
        game.Press("Ball1");
        Pull(game, 200);
        game.PlayUntil(static () => Shared.TurnPrepared.Value);

        // The balls must be in place before the shot, because the lesson picks its next line from
        // where they lie when the turn is over.
        PlayedMatch.Ball("Ball2").SpotAt(new(-98, 50));
        Shared.CueBall.Value.SpotAt(new(x, y));
        PlayedMatch.Running(game).Shoot(Vector2.Zero, 0.1f);
        game.AfterFrame = static () => Assert.NotNull(PlayedGame.Find("PowerBar/Grip")); // it does not blink
        PlayToStep(game, "Pull");
        // Removed before the pull, so that the grip is demanded only while the lesson moves on to
        // its next step.
        game.AfterFrame = null;
        Pull(game, 200);
    }

    [Fact]
    public void EachRuleAndHelperIsTaughtOnceAtItsLevel()
    {
        using PlayedGame game = PastFirstLevel();
        Reach(game, 2);
        Read(game, "TargetLesson");
        PlayedMatch match = Reach(game, 3);
        Assert.Null(PlayedGame.Find("Helpers/AimBoost"));
        Read(game, "ObjectivesLesson");
        // This lesson has two pages with the same button, so the second must be waited for before
        // it is read.
        PlayToStep(game, "Shots");
        Read(game, "ObjectivesLesson");
        long undos = Player.Wallet.Undo.Value;
        // No lesson comes over the menu.
        game.PlayUntil(static () => StateIdentifiers.GameplayState.IsFocused);
        // The miss falls while the menu is open. The lesson on undoing has to hold back then, and
        // comes only after the second miss, with the table in front again.
        game.PressKey(Key.Escape);
        match.Miss();
        game.PressWhenUsable("InGameMenuPopup/Main");
        game.PlayUntil(static () => StateIdentifiers.GameplayState.IsFocused);
        match.Miss();
        PressPointedAt(game, "ForcedUndoLesson");
        game.PlayUntil(static () => !Shared.IsRedoTurnActive.Value);
        // The undo that the lesson forces leaves the player's own stock as it was.
        Assert.Equal((2, undos), (Shared.CurrentTurn.Value, Player.Wallet.Undo.Value));

        // A lesson that is left with its table comes again, and its gift does not.
        long boosts = Player.Wallet.AimBoost.Value;
        Reach(game, 4);
        Read(game, "SequenceLesson");
        // The match object is still the one returned for level 3; it goes on serving the tables
        // begun later.
        match.Miss();
        game.PlayUntilUsable("AimBoostLesson/Spot");
        // Begins the level again with the lesson open and its button not yet pressed.
        Reach(game, 4);
        PressPointedAt(game, "AimBoostLesson");
        Assert.Equal((true, boosts), (ShotVariables.Instance.CurrentAimBoost.Value > 0, Player.Wallet.AimBoost.Value));

        Reach(game, 5);
        Read(game, "PocketLesson");
        match.Miss();
        PressPointedAt(game, "RepositionLesson");
        PlayToStep(game, "Carry");
        game.Play(0.3);
        game.TakePicture("tutorial-carry");
        Vector2 before = Shared.CueBall.Value.Position;
        game.Drag("Carry/CueBall", new(0, 100));
        // Asks only for a clear move in the direction of the drag, not for an exact distance.
        Assert.True(Shared.CueBall.Value.Position.Y > before.Y + 10);
        game.Hold("BallCue"); // the second press of a double-click, which outlasts the lesson
        game.Play(0.3);
        game.LetGo();
        game.Drag("PowerBar/Track", new(0, -60));
        Assert.True(Shared.OngoingShot.Value);
        game.PlayUntil(static () => Shared.TurnPrepared.Value);
        game.Play(0.5);
        Assert.True(StateIdentifiers.GameplayState.IsFocused);
    }

    [Fact]
    public void CrownsWaitForRulesAndAllForAChoiceOfSavedGames()
    {
        using PlayedGame game = PastFirstLevel();
        BoolVariable conflict = Library.Get<BoolVariable>("HasSyncConflict");
        // While a choice between saved games is pending, the lesson due at level 2 must hold back
        // and leave the table in front.
        conflict.Value = true;
        Reach(game, 2);
        game.Play(0.5);
        Assert.True(StateIdentifiers.GameplayState.IsFocused);
        conflict.Value = false;
        Read(game, "TargetLesson");

        Reach(game, 12);
        game.PlayUntil(static () => StateMachine.Instance.FocusedState.Name.StartsWith("FTUE"));
        game.PressWhenUsable("ReadStep/Next");
        game.PlayUntilUsable("CrownLesson/Next");
        // Left alone for a while, the reminder must still be there; only the player's shot takes
        // it away.
        game.Play(5);
        Assert.True(UIMark.ContainsAny(UITag.CrownReminderNotification));
        game.TakePicture("tutorial-crown");
        // A tap within one frame aims and ends the lesson. That is no reason to ignore what follows at the same place.
        Vector2 cloth = PlayedGame.PlaceOf(PlayedGame.Find("AimArea"));
        // Both events are handed over before the next frame, so that press and release fall into
        // the same one.
        foreach (InputKind kind in (InputKind[])[InputKind.PointerDown, InputKind.PointerUp]) game.Host.Give(new(kind, Position: Screen.ToPixels(cloth)));
        game.Frame();
        float tapped = ShotVariables.Instance.CurrentCueAngle.Value;
        game.Drag(cloth, new(0, -100), 30);
        Assert.NotEqual(tapped, ShotVariables.Instance.CurrentCueAngle.Value);
        game.Drag("PowerBar/Track", new(0, -200));
        Assert.True(Shared.OngoingShot.Value);
        Assert.True(Library.Get<FTUETracker>("CrownTutorial").IsComplete);
        game.PlayUntil(static () => !UIMark.ContainsAny(UITag.CrownReminderNotification));
    }

    /// <summary>A lesson is due on the map, but has to wait, for another popup or for a choice of saved games.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALessonThatStillWaitsWhenTheGameStartsAnewComesThen(bool forAChoice)
    {
        using PlayedGame game = PastFirstLevel();
        BoolVariable conflict = Library.Get<BoolVariable>("HasSyncConflict");
        // Just one obstacle is set up per case: the pending choice, or the popup opened below.
        conflict.Value = forAChoice;
        Player.MaximumUnlockedLevel.Value = Player.CurrentLevelVariable.Value = 1;
        if (!forAChoice) Popup.Open(Templates.Get("InfoPopup").GetComponent<Popup>());
        // Announces that the map is ready, which makes the lesson due while it cannot be shown
        // yet.
        Library.Get<ScriptableEvent>("OnEnterMapAnimationsEnd").Trigger();
        // An hour away makes the game load anew, with the lesson still waiting.
        game.StayAway(3600);
        game.PlayUntil(static () => StateIdentifiers.LoadingState.IsOpen);
        conflict.Value = false;
        // The lesson never got its turn, so the flag must not stay set and block it after the
        // restart.
        Assert.False(Shared.IsShowingFTUE.Value);
        game.PlayUntilUsable("StarRoadLesson/Next");
    }

    [Fact]
    public void WhoOnlyTapsTheCueBallInItsLessonCanCarryItAtOnce()
    {
        using PlayedGame game = PastFirstLevel();
        PlayToCarrying(game);
        game.Play(0.3);
        Vector2 before = Shared.CueBall.Value.Position;
        // Presses without moving, which ends the lesson's step. The ball on the table must then
        // follow a drag straight away.
        game.Press("Carry/CueBall");
        game.Drag("BallCue", new(0, 100));
        Assert.True(Shared.CueBall.Value.Position.Y > before.Y + 10);
    }

    [Fact]
    public void ALessonWhoseGiftWentWithTheProgramSellsNothingAndBlocksNothing()
    {
        using (PlayedGame first = PastFirstLevel(progress))
        {
            // Empties the stock, so that the only reposition to be had is the lesson's gift, which
            // is lost when this game closes in the middle of the carrying.
            Player.Wallet.Reposition.Debit(Player.Wallet.Reposition.Value);
            PlayToCarrying(first);
        }

        using PlayedGame game = PastFirstLevel(progress);
        Reach(game, 5);
        game.Play(1);
        game.Drag("PowerBar/Track", new(0, -200));
        // A shot that gets under way shows that no half-finished lesson holds the table.
        Assert.True(Shared.OngoingShot.Value);
    }

    [Fact]
    public void ASavedGameFromBeyondTheFirstLevelNeedsNoFirstLesson()
    {
        using (PlayedGame game = PastFirstLevel(progress))
        {
            // Makes a contradictory save: far beyond the first level, yet with its lesson marked
            // as not done. The level reached has to win.
            Player.MaximumUnlockedLevel.Value = 9;
            Library.Get<FTUETracker>("FirstLevelTutorial").MarkIncomplete();
        }

        using PlayedGame later = PlayedGame.OfNewPlayer(progress);
        later.PlayUntilUsable("NotificationsLesson/Main");
        later.TakePicture("tutorial-notifications");
        later.Press("NotificationsLesson/Main");
        later.PlayToMap();
        Assert.True(Library.Get<FTUETracker>("NotificationsTutorial").IsComplete);
    }

    /// <summary>
    /// The games are closed by their using statements before this runs, so the folder is no longer
    /// in use when it is deleted with its contents.
    /// </summary>
    public void Dispose() => Directory.Delete(progress, true);

    private static PlayedGame PastFirstLevel(string dataFolder = null)
    {
        PlayedGame game = PlayedGame.OfNewPlayer(dataFolder);
        // Must be set before the game plays on, or the first lesson would come instead of the map.
        Library.Get<BoolVariable>("IsTutorialFTUEComplete").SetInitialValue(true);
        game.PlayToMap();
        return game;
    }

    /// <summary>Begins a level, counted from 1, as the furthest that the player has reached.</summary>
    private static PlayedMatch Reach(PlayedGame game, int level)
    {
        // Levels are stored counted from 0, so level 5 is kept as 4. The value is set before the
        // match is made, so that the level begins as the furthest reached.
        Player.MaximumUnlockedLevel.Value = level - 1;
        return new(game, WorldLayoutService.Instance.WorldLayoutData.GetLevel(level - 1).Name);
    }

    private static void PlayToCarrying(PlayedGame game)
    {
        // Marks the lessons that would otherwise come first at level 5, so that the one on
        // repositioning is next.
        foreach (string taught in (string[])["Target", "Pocket", "AimBoost"]) Library.Get<FTUETracker>($"{taught}Tutorial").MarkComplete();
        Reach(game, 5);
        PressPointedAt(game, "RepositionLesson");
        PlayToStep(game, "Carry");
    }

    /// <summary>
    /// Compares only the step's own name, not its lesson, so a step of the same name in another
    /// lesson would satisfy it too.
    /// </summary>
    private static void PlayToStep(PlayedGame game, string step) =>
        game.PlayUntil(() => Loaded.All<FTUEPopupStep>().Any(shown => shown.Name == step && shown.IsActiveAndEnabled));

    /// <summary>
    /// The way is given as a positive length and dragged downwards. In the first lesson 60 is too
    /// soft and 200 is enough. The final check makes sure that a shot really began.
    /// </summary>
    private static void Pull(PlayedGame game, float way)
    {
        PlayToStep(game, "Pull");
        game.Play(0.6);
        game.Drag("PowerBar/Track", new(0, -way));
        Assert.True(Shared.OngoingShot.Value);
    }

    /// <summary>
    /// Waits for a lesson, checks how it appears and closes it. The bubble's places are collected
    /// only while it is visible, so moves made before it fades in do not count, and a bubble never
    /// seen fails too.
    /// </summary>
    private static void Read(PlayedGame game, string lesson)
    {
        HashSet<Vector3> places = [];
        game.AfterFrame = () =>
        {
            if (PlayedGame.Find($"{lesson}/Bubble") is { } bubble && bubble.GetComponentInParent<CanvasGroup>().Alpha > 0) places.Add(bubble.Transform.Position);
        };
        game.PlayUntilUsable($"{lesson}/Next");
        game.Play(0.2);
        // Cleared before the lesson is closed, so that its way out is not measured.
        game.AfterFrame = null;
        Assert.Single(places); // the guide does not jump while it comes into sight
        game.TakePicture($"tutorial-{lesson}");
        AssertNoBallIsHidden(lesson);
        // One lesson is closed with the back key, so that both ways out are exercised.
        if (lesson == "SequenceLesson") game.PressKey(Key.Escape);
        else game.Press($"{lesson}/Next");
        game.Play(0.2);
    }

    /// <summary>
    /// Converts each ball's centre from the table to the screen and then into the figure's own
    /// space, where its rectangle is tested. Only centres count, so a figure may touch a ball's
    /// edge. A failure lists figure and ball by name.
    /// </summary>
    private static void AssertNoBallIsHidden(string lesson) => Assert.Empty(
        from figure in new[] { "Gull", "Bubble" }
        let rect = (UIRect)PlayedGame.Find($"{lesson}/{figure}").Transform
        from ball in Shared.CurrentBalls.Values
        where ball.IsInPlay() && rect.Rect.Contains(rect.InverseTransformPoint(Camera.Main.WorldToScreen(ball.Transform.Position)).AsVector2())
        select $"{lesson}: {figure} over {ball.Name}");

    /// <summary>
    /// Waits until the spot can really be pressed, not just seen, and takes the picture before the
    /// press changes the scene.
    /// </summary>
    private static void PressPointedAt(PlayedGame game, string lesson)
    {
        game.PlayUntil(() => PlayedGame.Find($"{lesson}/Spot") is { } spot && spot.GetComponent<Button>() is { IsUsable: true });
        game.TakePicture($"tutorial-{lesson}");
        game.Press($"{lesson}/Spot");
    }
}
