/*
 * Plays matches to their end and checks which popup follows and what it takes in coins, lives and
 * helpers. Most tests set up a small table, use up its turns or pot its balls, and then press
 * through the popups while waiting on match state and interface focus. Wallet, lives and the
 * Shared variables carry the result from step to step, so the order within a test matters: later
 * amounts build on earlier ones.
 */
using System.Numerics;
using Engine.Content;
using Engine.Hosting;
using Engine.Interface;
using Engine.Scenes;
using Game.Economy;
using Game.Economy.Lives;
using Game.Matches;
using Game.Physics;
using Game.States;
using Game.Tests.Matches;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Presentation;

/// <summary>How a match ends, and what that costs.</summary>
public class MatchPopupTests
{
    /// <summary>
    /// Looked up at each use, so the tests hold no service from an earlier moment.
    /// </summary>
    private static LivesService Lives => LivesService.Instance;
    private static string Turns => PlayedGame.TextOf("Turns/Number");

    [Fact]
    public void OutOfTurnsThePlayerUndoesPlaysOnOrLeaves()
    {
        using PlayedMatch match = WithTurns(1);
        PlayedGame game = match.Game;
        RunOutOfTurns(match);
        // The wallet still holds extra shots, so playing on is free. Further down they are debited
        // to zero, and the same button then costs 90 coins.
        Assert.Equal("Free", PlayedGame.TextOf("OutOfTurnsPopup/Price"));
        // Escape must not dismiss the offer: the undo button is pressed right after it.
        game.PressKey(Key.Escape);
        game.PressWhenUsable("OutOfTurnsPopup/Undo");
        game.PlayUntil(static () => State == MatchState.Ongoing && Shared.TurnPrepared.Value);
        Assert.Equal("1", PlayedGame.TextOf("HUD/Turns/Number"));
        Assert.NotNull(PlayedGame.Find("HUD/Undo"));

        Player.Wallet.ExtraShots.Debit(Player.Wallet.ExtraShots.Value);
        long coins = Shared.Coins.Value;
        RunOutOfTurns(match);
        game.TakePicture("out-of-turns");
        Assert.NotNull(PlayedGame.Find("OutOfTurnsPopup/UndoHint"));
        // The second press must not pay again: coins are checked to be down by 90, not 180.
        game.Press("OutOfTurnsPopup/Main");
        game.Press("OutOfTurnsPopup/Main");
        game.PlayUntil(static () => Turns == "1");
        // The turns are counted in one at a time. At "1" the match still counts as lost, and it
        // goes on once the third has arrived.
        Assert.Equal(MatchState.LossOutOfTurns, State); // until the last shot has arrived
        game.PlayUntil(static () => StateIdentifiers.GameplayState.IsFocused);
        Assert.Equal((MatchState.Ongoing, "3", coins - 90), (State, PlayedGame.TextOf("HUD/Turns/Number"), Shared.Coins.Value));

        // What was paid stays paid, once.
        match.Miss();
        match.Undo();
        Assert.Equal(("3", coins - 90), (Turns, Shared.Coins.Value));

        // Two misses and the one inside RunOutOfTurns use up the three bought turns. Playing on
        // from the confirmation popup then costs another 90, which makes 180 together.
        match.Miss();
        match.Miss();
        RunOutOfTurns(match);
        game.Press("OutOfTurnsPopup/Leave");
        game.PlayUntilUsable("LeaveConfirmationPopup/Main");
        game.PressKey(Key.Escape);
        game.Play(0.4);
        game.TakePicture("leave-out-of-turns");
        game.Press("LeaveConfirmationPopup/Main");
        game.PlayUntil(static () => StateIdentifiers.GameplayState.IsFocused);
        Assert.Equal((MatchState.Ongoing, "3", coins - 180), (State, PlayedGame.TextOf("HUD/Turns/Number"), Shared.Coins.Value));
    }

    /// <summary>A potted cue ball takes its shot back by itself, and the offer comes before that has ended.</summary>
    [Fact]
    public void HoweverOftenUndoIsPressedItIsPaidOnce()
    {
        using PlayedMatch match = WithTurns(2);
        match.Miss();
        RunOutOfTurns(match); // draws the popup's pictures, so that it comes quickly from now on
        match.Undo();
        // Exactly one undo is left. If a second press were charged as well, it would find none in
        // stock, and a popup to buy one would take the focus from the game.
        Player.Wallet.Undo.Debit(Player.Wallet.Undo.Value - 1);
        ShootCueBallIntoPocket();
        match.Game.PlayUntil(static () => Shared.IsResettingOnPottedCueBall.Value);
        // Presses go on until the turn is ready again. The limit of 200 keeps a match that never
        // recovers from hanging the run; the assertions below then fail instead.
        for (int presses = 0; presses < 200 && !(State == MatchState.Ongoing && Shared.TurnPrepared.Value); presses++) match.Game.Press("Undo");
        Assert.Equal((MatchState.Ongoing, 2, 0), (State, Shared.CurrentTurn.Value, Player.Wallet.Undo.Value));
        Assert.True(StateIdentifiers.GameplayState.IsFocused);
    }

    /// <summary>What opens or comes to light under the first press has its buttons in the same place.</summary>
    [Fact]
    public void TheSecondPressOfADoubleClickCostsAndSkipsNothing()
    {
        using PlayedMatch match = WithTurns(1);
        PlayedGame game = match.Game;
        // With neither extra shots nor undos in stock, the undo button leads to the purchase
        // popup, where the first double click lands.
        Player.Wallet.ExtraShots.Debit(Player.Wallet.ExtraShots.Value);
        Player.Wallet.Undo.Debit(Player.Wallet.Undo.Value);
        long coins = Shared.Coins.Value;
        RunOutOfTurns(match);
        game.Press("OutOfTurnsPopup/Undo");
        DoubleClick("UndoPurchasePopup/Main");
        // The first click buys an undo for 30 coins. Had the second reached the offer underneath,
        // the undo would be spent and the count 0.
        Assert.Equal((1, coins - 30), (Player.Wallet.Undo.Value, Shared.Coins.Value));

        DoubleClick("OutOfTurnsPopup/Leave");
        // The second click must not confirm the question that the first has just opened, so the
        // match is still merely out of turns.
        Assert.Equal(MatchState.LossOutOfTurns, State);
        DoubleClick("LeaveConfirmationPopup/Leave");
        Assert.True(StateIdentifiers.LosePopupState.IsFocused);

        void DoubleClick(string path)
        {
            game.PlayUntilUsable(path);
            // The place is noted before the press, because the button may be gone afterwards. The
            // second click is a drag of no length at that spot, and so hits whatever has come to
            // lie there 0.4 seconds later.
            Vector2 place = PlayedGame.PlaceOf(PlayedGame.Find(path));
            game.Press(path);
            game.Play(0.4);
            game.Drag(place, Vector2.Zero, 0);
            game.Play(1);
        }
    }

    /// <summary>
    /// The lives run as follows: three are taken, which leaves 2; a replay before any shot asks
    /// nothing and costs nothing; the first miss makes it 1, and the miss in the next match 0. That
    /// is why the lose popup leads to the one for lives, where a refill brings back 5.
    /// </summary>
    [Fact]
    public void AfterTheFirstShotLeavingAsksAndALostLifeCanBeBoughtBack()
    {
        using PlayedMatch match = new("TheFerrymansCorner");
        PlayedGame game = match.Game;
        Lives.SubtractLives(3, allowBellowZero: false, forceResetTimer: false);
        ChooseInMenu(game, "Replay");
        match.PlayToNextMatch();
        Assert.Equal(2, Lives.LivesAmount);

        match.Miss();
        Assert.Equal(1, Lives.LivesAmount);
        ChooseInMenu(game, "Replay");
        game.PlayUntilUsable("LeaveConfirmationPopup/Leave");
        Assert.Equal("Start over", PlayedGame.TextOf("LeaveConfirmationPopup/Leave/Label"));
        // Escape takes back the choice, so the menu has to be opened again for the replay that is
        // really meant.
        game.PressKey(Key.Escape);
        ChooseInMenu(game, "Replay");
        game.PressWhenUsable("LeaveConfirmationPopup/Leave");
        match.PlayToNextMatch();

        match.Miss();
        ChooseInMenu(game, "Leave");
        game.PlayUntilUsable("LeaveConfirmationPopup/Leave");
        Assert.Equal("Leave", PlayedGame.TextOf("LeaveConfirmationPopup/Leave/Label"));
        game.TakePicture("leave");
        game.Press("LeaveConfirmationPopup/Leave");
        game.PlayUntilUsable("LosePopup/Main");
        game.TakePicture("lose");
        game.Press("LosePopup/Main");
        game.PressWhenUsable("OutOfLivesPopup/RefillButton");
        match.PlayToNextMatch();
        Assert.Equal(5, Lives.LivesAmount);
    }

    [Fact]
    public void TheMenuListsTheRulesAndInfiniteLivesAskNothing()
    {
        using PlayedMatch match = new("TheFerrymansCorner");
        PlayedGame game = match.Game;
        // While lives are infinite, a shot costs none. So replaying after a miss and leaving when
        // out of turns both skip the confirmation, and the amount stays at 5.
        Lives.AddInfiniteLives(10);
        match.Miss();
        game.PressKey(Key.Escape);
        game.Play(0.4);
        game.TakePicture("match-menu");
        Assert.Equal(3, PlayedGame.Find("InGameMenuPopup/Rows").Transform.ChildCount);
        game.Press("InGameMenuPopup/Replay");
        match.PlayToNextMatch();

        // The loss is called directly, so no turns have to be played out.
        PlayedMatch.Match.LoseMatch();
        game.PressWhenUsable("OutOfTurnsPopup/Leave");
        game.PlayUntilUsable("LosePopup/Map");
        game.PressKey(Key.Escape);
        Assert.Equal((MatchState.LossPopup, 5), (State, Lives.LivesAmount));
        game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen);
    }

    [Fact]
    public void OfTheNextTableTheMenuTellsNothingBeforeItsBallsAreThere()
    {
        using PlayedMatch match = new("TheFerrymansCorner");
        SceneManager.Load("Gameplay");
        // No frame has run since the load, so the key arrives before the table is ready and must
        // open nothing. After PlayToTurn the same key opens the menu.
        match.Game.PressKey(Key.Escape); // in the frame in which it opens
        Assert.Null(PlayedGame.Find("InGameMenuPopup"));
        match.Game.PlayToTurn();
        match.Game.PressKey(Key.Escape);
        Assert.NotNull(PlayedGame.Find("InGameMenuPopup"));
    }

    /// <summary>
    /// The flag drives two things: whether a press on the praise skips ahead to the score, and
    /// whether the wallet holds two coin doublers. The popup must offer the doubler in just that
    /// case.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AWinCountsUpItsScoreAndGivesTheLifeBack(bool isSkipped)
    {
        using PlayedMatch match = On("", """{ "use": "Ball1", "position": [0, 0] }""", turns: 10);
        PlayedGame game = match.Game;
        if (isSkipped) Player.Wallet.CoinDoubler.Credit(2, TransactionsContextKeys.TUTORIAL);
        match.Pot(Ball("Ball1"));
        // The first shot costs a life and the win returns it, so the amount is back at 5 even
        // before the popup opens.
        Assert.Equal(5, Lives.LivesAmount);
        game.PlayUntilUsable("WinPopup/Main");
        if (isSkipped) game.Press("WinPopup/Praise");
        game.Play(0.1);
        // Just after opening, the score is there if the praise was skipped and still missing if
        // not. Both ways end at 4 800 points and two stars.
        Assert.Equal(isSkipped, PlayedGame.Find("WinPopup/Score") != null);

        game.PlayUntil(static () => PlayedGame.TextOf("WinPopup/Score") == "4 800");
        float[] stars =
            [.. new[] { "Left", "Middle", "Right" }.Select(static star => PlayedGame.Find($"WinPopup/{star}/On").GetComponent<CanvasGroup>().Alpha)];
        Assert.Equal([1, 1, 0], stars);
        Assert.NotNull(PlayedGame.Find("WinPopup/Record"));
        game.Play(2);
        Assert.Equal(isSkipped, PlayedGame.Find("WinPopup/Doubler") != null);
        if (isSkipped) Assert.Equal("2", PlayedGame.TextOf("Doubler/Label"));
        game.TakePicture(isSkipped ? "win-coin-doubler" : "win-two-stars");
        game.PressKey(Key.Escape);
        game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen);
    }

    /// <summary>The match is won already while a reward still flies, and while the turns left become score.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void NothingThatIsPressedAfterTheLastPotCostsTheWin(bool isRewardFlying, bool isTableLeft)
    {
        using PlayedMatch match = new("FirstLight");
        PlayedGame game = match.Game;
        // Four lives are left, and the infinite ones keep the shots from costing any. The check
        // for 4 at the end would thus show a life wrongly given back by the win.
        Lives.SubtractLife();
        Lives.AddInfiniteLives(10);
        match.Pot(Ball("Ball1"));
        match.Pot(Ball("Ball2"));
        // Set by hand, this flag makes the match believe that a reward is still on its way, which
        // holds back the win popup until it is cleared.
        Shared.PocketRewardAnimationRunning.Value = isRewardFlying;
        BeginPot(Ball("Ball3"));
        // With the last ball still rolling the match is not won yet, so the menu may open. The
        // next Escape closes it, and a third one, after the last pot, must not open it again.
        game.PressKey(Key.Escape);
        Assert.NotNull(PlayedGame.Find("InGameMenuPopup"));
        game.PlayUntil(static () => Shared.PottedTargetBalls.Values.Length == 3);
        game.Play(0.4);
        game.PressKey(Key.Escape);
        Assert.Null(PlayedGame.Find("InGameMenuPopup"));
        if (isRewardFlying) game.Play(5);
        else game.PlayUntilShown("FlyingTurn");
        if (isTableLeft) SceneManager.Load("Map"); // as after a long absence, or when the window is closed
        else
        {
            game.PressKey(Key.Escape);
            game.Play(0.4);
            Assert.Null(PlayedGame.Find("InGameMenuPopup"));
            Shared.PocketRewardAnimationRunning.Value = false;
            game.PlayUntilUsable("WinPopup/Main");
        }
        // Whether the player stayed or left for the map, the win is recorded with three stars and
        // the next level unlocked. The unlocked level counts from zero, so 1 means the second.
        game.PlayUntil(static () => State == MatchState.Won);
        Assert.Equal((1, 3), (Player.MaximumUnlockedLevel.Value, Player.ToursData.GetStars("World1Tour1", 0)));
        Assert.Equal(4, Lives.LivesAmount); // the match has cost none, so none comes back
    }

    [Fact]
    public void TheEndOfAMatchIsToldThoughAnotherScreenIsOnItsWayIn()
    {
        using PlayedMatch match = WithTurns(1);
        Library.Get<StateIdentifier>("ShopPopupState").Enter(); // it loads for some frames
        // The win comes while the shop is still loading. It must not get lost, so the win screen
        // has to open in the end.
        PlayedMatch.Match.WinMatch();
        match.Game.PlayUntil(static () => StateIdentifiers.WinState.IsOpen);
    }

    [Fact]
    public void WhatTheLastShotStillDoesChangesNoDecision()
    {
        using PlayedMatch match = WithTurns(1);
        PlayedGame game = match.Game;

        // The cue ball drops after the player has left.
        ShootCueBallIntoPocket();
        // The state is set while the cue ball still rolls. It was the only turn, so its end would
        // normally bring up the offer for more; after Quit it must change nothing.
        Shared.CurrentMatchState.Value = MatchState.Quit;
        game.PlayUntil(static () => !Shared.CueBall.Value.IsInPlay());
        game.Play(5);
        Assert.Equal((MatchState.Quit, false), (State, StateIdentifiers.OutOfTurnsState.IsOpen));

        // The life that a win gives back is no reason to start over.
        match.Start("Tested");
        // One life remains. The shot takes it and leaves 0, the win gives it back, and the popup
        // for lives must not get in the way although the amount was zero in between.
        Lives.SubtractLives((int)Lives.LivesAmount - 1, allowBellowZero: false, forceResetTimer: false);
        GameplayService.Instance.OnMatchShotTakenEvent += Lives.TryOpenOutOfLivesPopup;
        match.Pot(Ball("Ball1"));
        game.PlayUntilUsable("WinPopup/Main");
        Assert.Equal((MatchState.Won, 1), (State, Lives.LivesAmount));
    }

    private static PlayedMatch WithTurns(int turns) => On("", """{ "use": "Ball1", "position": [60, 30] }""", turns);

    /// <summary>
    /// Expects exactly one turn to be left; with more, the popup would not come after this miss.
    /// </summary>
    private static void RunOutOfTurns(PlayedMatch match)
    {
        match.Miss();
        match.Game.PlayUntilUsable("OutOfTurnsPopup/Main");
        match.Game.Frame();
    }

    /// <summary>
    /// Puts the cue ball 20 units in front of the first pocket and shoots it straight in. With the
    /// pocket at (0, 0) and its aim position at (3, 4), inwards is (0.6, 0.8), the ball lies at
    /// (15, 20) and the shot goes along (-0.6, -0.8). The two positions must differ, or normalizing
    /// yields no usable direction.
    /// </summary>
    private static void ShootCueBallIntoPocket()
    {
        Pocket pocket = Shared.CurrentPockets.Values[0].PocketRepresentation;
        Vector2 inwards = Vector2.Normalize(pocket.AimPosition - pocket.Position);
        Shared.CueBall.Value.SpotAt(pocket.AimPosition + inwards * 20);
        PlayedMatch.Match.TakeShot(-inwards, 0, 0, 0.3f);
    }

    /// <summary>
    /// Waits until the table has the focus, because the menu button belongs to it. Returns right
    /// after the press, so the caller has to wait for whatever the choice opens.
    /// </summary>
    private static void ChooseInMenu(PlayedGame game, string choice)
    {
        game.PlayUntil(static () => StateIdentifiers.GameplayState.IsFocused);
        game.Play(0.6);
        game.Press("HUD/Menu");
        game.Play(0.3);
        game.Press($"InGameMenuPopup/{choice}");
    }
}
