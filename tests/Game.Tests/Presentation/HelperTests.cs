/*
 * Checks what the helper buttons cost and do during a match: undo, aim boost and moving the cue
 * ball. The tests press the real buttons and then compare wallet, coins and current turn in the
 * shared variables. An undo runs over several frames, so they wait for IsRedoTurnActive to clear
 * before they look at its result.
 */
using Game.Economy;
using Game.Shot;
using Game.States;
using Game.Tests.Matches;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Presentation;

public class HelperTests
{
    private const string Balls = """{ "use": "Ball1", "position": [60, 30] }, { "use": "Ball2", "position": [60, -30] }""";

    [Fact]
    public void AHelperThatHasRunOutIsBoughtFirstAndThenUsed()
    {
        using PlayedMatch match = On("", Balls);
        PlayedGame game = match.Game;
        WalletProductVariable undos = Player.Wallet.Undo;
        undos.Debit(undos.Value);
        long coins = Shared.Coins.Value;
        match.Miss();
        game.Play(0.6);
        game.Press("Undo");
        game.PlayUntilUsable("UndoPurchasePopup/Main");
        game.TakePicture("buy-undo");
        game.Press("UndoPurchasePopup/Main");
        game.Press("UndoPurchasePopup/Main");
        game.PlayUntil(static () => StateIdentifiers.GameplayState.IsFocused);
        // Two presses bought one undo for 30 coins. The turn is still 2, so buying does not yet
        // take the shot back.
        Assert.Equal((1, coins - 30, 2), (undos.Value, Shared.Coins.Value, Shared.CurrentTurn.Value));

        game.Press("Undo");
        game.PlayUntil(static () => !Shared.IsRedoTurnActive.Value);
        Assert.Equal((0, coins - 30, 1), (undos.Value, Shared.Coins.Value, Shared.CurrentTurn.Value));
        game.PlayUntil(() => PlayedGame.TextOf("HUD/Coins/Amount") == $"{coins - 30}");

        // Too few coins lead to the shop.
        Player.Wallet.Coins.Debit(Shared.Coins.Value - 29);
        // With 29 coins left, one short of the price, the same button opens the shop and neither
        // coins nor undos change.
        match.Miss();
        game.Play(0.6);
        game.Press("Undo");
        game.PressWhenUsable("UndoPurchasePopup/Main");
        game.PlayUntilUsable("ShopPopup/Back");
        Assert.Equal((0, 29), (undos.Value, Shared.Coins.Value));
    }

    [Fact]
    public void AnUndoTakesNoShotAndEndsTheAimBoost()
    {
        using PlayedMatch match = On("", Balls);
        PlayedGame game = match.Game;
        match.Miss();
        game.Play(0.6);
        game.Press("AimBoost");
        Assert.NotEqual(0, ShotVariables.Instance.CurrentAimBoost.Value);
        game.Press("Undo");
        // This pull comes while the undo is still running and must not start a shot. The same pull
        // half a second later does, which proves that the gesture itself works.
        game.Drag("PowerBar/Grip", new(0, -300));
        game.PlayUntil(static () => !Shared.IsRedoTurnActive.Value);
        Assert.Equal((1, false, 0), (Shared.CurrentTurn.Value, Shared.OngoingShot.Value, ShotVariables.Instance.CurrentAimBoost.Value));

        game.Play(0.5);
        game.Drag("PowerBar/Grip", new(0, -300));
        Assert.True(Shared.OngoingShot.Value);
    }

    /// <summary>
    /// Zero turns stand for no limit here. The first press takes one helper from the wallet; the
    /// second leaves both the wallet and the moving of the cue ball as they are.
    /// </summary>
    [Fact]
    public void WithoutALimitOfTurnsTheCueBallCanBeMovedAndASecondPressIsFree()
    {
        using PlayedMatch match = On("", Balls, turns: 0);
        long owned = Player.Wallet.Reposition.Value;
        match.Game.Play(0.6);
        match.Game.Press("Reposition");
        match.Game.Press("Reposition");
        Assert.Equal((true, owned - 1), (Shared.IsMoveCueBallActive.Value, Player.Wallet.Reposition.Value));
    }
}
