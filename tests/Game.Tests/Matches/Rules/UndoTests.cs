/*
 * Plays shots in a PlayedMatch, takes them back and compares the match with what it was before.
 * Most tests compare texts: Describe() gives the state as it is now, while match.AtShot, read
 * after a shot, holds the state to which undoing that shot must return. Coins are compared as
 * numbers, because only those won by the shot belong to it. State, Ball and Describe are static
 * members of PlayedMatch, and the values in Shared are static too, so they speak of the match
 * created last.
 */
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Game.Accounts.Prompts;
using Game.Economy;
using Game.Matches;
using Game.Variables;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches.Rules;

/// <summary>Whatever a shot changed, an undo brings back, and the match goes on as if the shot had never been.</summary>
public class UndoTests
{
    /// <summary>Two pots and two undos lead back to the first shot; from there the level can still be won.</summary>
    [Theory]
    [InlineData("Off", "Off", "Off")]
    [InlineData("OnXRemaining", "Off", "Off")]
    [InlineData("AfterXTarget", "On", "Off")]
    [InlineData("OnTurnX", "Off", "On")]
    public void EachShotCanBeTakenBack(string spawns, string targets, string sequence)
    {
        using PlayedMatch match = On($"""
            "spawnerRule": "{spawns}", "targetBallsRule": "{targets}", "sequenceRule": "{sequence}"
            """, """
            { "use": "Ball1", "position": [0, 30], "BallTargetter": { "isTarget": true }, "BallSequencer": { "useBallSequence": true, "sequence": 2 } },
            { "use": "Ball2", "position": [40, 30], "BallTargetter": { "isTarget": true }, "BallSequencer": { "useBallSequence": true, "sequence": 5 } },
            { "use": "Ball3", "position": [80, 30], "BallTargetter": { "isTarget": true }, "BallSequencer": { "useBallSequence": true, "sequence": 9 },
              "BallSpawner": { "spawnBall": true, "spawnAt": 1, "spawnRadius": 10 } }
            """);

        // Undos run backwards through the shots: the first must give the table with only Ball1
        // potted, the second the table before any pot. Both texts are therefore kept in variables
        // before the first undo.
        match.Pot(Ball("Ball1"));
        string first = match.AtShot;
        Assert.NotEqual(0, Shared.CurrentScore.Value);
        match.Pot(Ball("Ball2"));
        string second = match.AtShot;
        match.Undo();
        Assert.Equal(second, Describe());
        match.Undo();
        Assert.Equal(first, Describe());

        // Potted balls must really be back, since all three are needed again. Checking for Ongoing
        // before each pot proves that pots already taken back no longer count towards the win.
        foreach (string ball in new[] { "Ball1", "Ball2", "Ball3" })
        {
            Assert.Equal(MatchState.Ongoing, State);
            match.Pot(Ball(ball));
        }
        Assert.Equal(MatchState.Won, State);
        Assert.Empty(match.Game.Errors);
    }

    [Fact]
    public void EveryLabelReturnsWithItsNumber()
    {
        using PlayedMatch match = new("FirstLight");
        string[] before = VisibleTexts(match);
        match.Pot(Ball("Ball1"));
        Assert.NotEqual(before, VisibleTexts(match));
        match.Undo();
        Assert.Equal(before, VisibleTexts(match));
    }

    private static string[] VisibleTexts(PlayedMatch match)
    {
        // Without this wait the texts would be read halfway through counting. Sorting makes the
        // comparison independent of the order in which labels are loaded.
        match.Game.Play(3); // numbers count up, balls fly to their places
        return [.. Loaded.All<Label>().Where(static label => label.SceneObject.IsActiveInHierarchy)
            .Select(static label => $"{label.Name}: {label.Text}").Order()];
    }

    /// <summary>An answer from outside may come at any time: here the welcome for connecting, a gift and a purchase.</summary>
    [Fact]
    public async Task CoinsThatCameOrWentMeanwhileAreNoPartOfTheShot()
    {
        using PlayedMatch match = new("FirstLight");
        long before = Shared.Coins.Value;
        // A miss, so the 5 coins of Win are the only ones to be taken back. The reward, the 7 and
        // the price paid come after the shot as well, yet must survive the undo; the expected sum
        // therefore leaves out just the 5.
        match.Shoot(new(-100, 0), 0.1f);
        Win(5);
        AwardFBRewardCommand welcome = Library.Get<AwardFBRewardCommand>("AwardLoginReward");
        welcome.Execute();
        Shared.Coins.Credit(7, null);
        Assert.True((await EconomyWrapper.PerformTransaction("buy_undo")).Success);
        match.Undo();
        Assert.Equal(before + welcome.GetRewardAmount() + 7 - EconomyWrapper.CoinPrice("buy_undo"), Shared.Coins.Value);
    }

    [Fact]
    public void CoinsThatWereWonAndSpentAreNoDebt()
    {
        using PlayedMatch match = new("FirstLight");
        match.Miss();
        match.Miss();
        Win(5);
        // With the balance at 0 the 5 won coins cannot be taken back. If the first undo left them
        // as a debt, or the second collected them later, fewer than the 50 credited in between
        // would remain.
        Shared.Coins.Debit(Shared.Coins.Value);
        match.Undo();
        Shared.Coins.Credit(50, null);
        match.Undo();
        Assert.Equal(50, Shared.Coins.Value);
    }

    private static void Win(int coins)
    {
        // Execute takes no amount, so the variable has to be set first.
        Library.Get<IntVariable>("CoinsAward").Value = coins;
        Library.Get<GiveAwardCoinsCommand>("GiveCoins").Execute();
    }

    [Fact]
    public void WithoutTurnsTheLastShotCanBeTakenBack()
    {
        using PlayedMatch match = On("", """{ "use": "Ball1", "position": [0, 30] }""", turns: 2);
        match.Shoot(new(-100, 0), 0.1f);
        match.Shoot(new(-100, 0), 0.1f);
        Assert.Equal(MatchState.LossOutOfTurns, State);
        match.Undo();
        // AtShot belongs to the second miss, so one undo gives back one turn, which the pot below
        // needs in order to win.
        Assert.Equal(match.AtShot, Describe());
        Assert.False(Shared.IsLostGame.Value || Shared.OngoingShot.Value || Shared.BlockGameplayInput.Value);
        match.Pot(Ball("Ball1"));
        Assert.Equal(MatchState.Won, State);
    }

    [Fact]
    public void BeforeTheFirstShotThereIsNothingToTakeBack()
    {
        using PlayedMatch match = new("FirstLight");
        string before = Describe();
        // Despite its name, Redo is the call that takes a shot back. It is called directly here,
        // and three seconds are played so that a wrongly started undo would show.
        GameplayService.Instance.RedoTurnSystem.Redo();
        match.Game.Play(3);
        Assert.False(Shared.IsRedoTurnActive.Value);
        Assert.Equal(before, Describe());
    }
}
