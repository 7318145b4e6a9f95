/*
 * Plays whole matches through PlayedMatch to check how they end: won with stars saved, lost for
 * want of turns and then continued, or given up because the level can't be loaded. The tests
 * change shared state such as the current level's turn limit or the match state directly, and read
 * the outcome from the shared variables, the last result and the player's data.
 */
using System.Numerics;
using Engine.Content;
using Engine.Scenes;
using Game.Levels;
using Game.Matches;
using Game.States;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches;

public class MatchTests
{
    private static LevelResult Result => Library.Get<LevelResult>("LastLevelPlayedResult");

    [Fact]
    public void AWinSavesItsStarsAndOpensTheNextLevel()
    {
        using PlayedMatch match = new("FirstLight");
        Assert.Equal(3, Shared.MatchTotalTargetBalls.Value);
        PotAll(match);

        // Seven turns are left, each worth a score.
        Assert.Equal(MatchState.Won, State);
        Assert.True(StateIdentifiers.WinState.IsOpen);
        Assert.False(Shared.CanUseConsumables.Value); // nothing can be undone any more
        // Kept to compare with the second, poorer win.
        int stars = Result.Stars;
        Assert.InRange(stars, 1, 3);
        Assert.Equal(1, Player.MaximumUnlockedLevel.Value);
        Assert.True(Result.LevelUnlocked && Result.AdvanceToNextLevel);

        // Stars once won are never lost, nor counted twice, and the way that was opened stays open.
        Player.MaximumUnlockedLevel.Value = 4;
        match.Start("FirstLight");
        // Three pots use up all three turns, so no turn is left over to add to the score and fewer
        // stars are won than before.
        Shared.CurrentLevel.Value.TurnConstraints = 3;
        PotAll(match);
        Assert.InRange(Result.Stars, 0, stars - 1);
        Assert.Equal((false, 4), (Result.LevelUnlocked, Player.MaximumUnlockedLevel.Value));
        Assert.Equal(stars, Result.StarsDelta);

        // Reads the player's data anew, so the stars checked next are the saved ones: the better
        // result of the two wins.
        Player.Load();
        Assert.Equal(stars, Player.ToursData.GetStars("World1Tour1", 0));
        Assert.Equal(1, Player.UnlockingLevel.Value);
        Assert.Empty(match.Game.Errors);
    }

    [Fact]
    public void WithoutTurnsTheMatchIsLostUntilSomeAreBought()
    {
        using PlayedMatch match = new("FirstLight");
        // The limit counts even though the match has already begun: after one shot, 2 - 1 = 1 turn
        // remains.
        Shared.CurrentLevel.Value.TurnConstraints = 2;
        int firstShots = 0;
        // Must be subscribed before the first shot. Two shots follow, yet the count has to stay at
        // one.
        GameplayService.Instance.OnFirstShotTakenEvent += () => firstShots++;
        match.Shoot(new(-100, 0), 0.1f);
        Assert.Equal(1, Shared.CurrentRuleset.Value.TurnRule.RemainingTurns);
        match.Shoot(new(-100, 0), 0.1f);

        Assert.Equal(MatchState.LossOutOfTurns, State);
        Assert.True(StateIdentifiers.OutOfTurnsState.IsOpen && Shared.OngoingShot.Value);
        Assert.Equal(1, firstShots);
        Assert.Equal(1, Library.Get<LevelAttemptsListVariable>("LevelAttempts").GetLevelAttemptData(0).Attempts);

        Vector2 cueBall = Shared.CueBall.Value.Position;
        // The extra turn is granted before the state returns to Ongoing, so the match resumes with
        // a shot to play. That shot uses it up, and the match is lost again.
        Shared.ExtraShots.Value++;
        Shared.CurrentMatchState.Value = MatchState.Ongoing;
        Assert.False(Shared.IsLostGame.Value || Shared.OngoingShot.Value);
        Assert.Equal(cueBall, Shared.CueBall.Value.Position);
        match.Shoot(new(-100, 0), 0.1f);
        Assert.Equal(MatchState.LossOutOfTurns, State);
    }

    [Fact]
    public void ALevelThatCannotBeLoadedLeadsBackToTheMap()
    {
        using PlayedMatch match = new("FirstLight", ("levels/Broken.json", """{ "settings": {}, "layout": { "balls": [] } }"""));
        match.Game.ExpectErrors("levels/Broken.json");
        // PlayedMatch.Start would wait for a prepared turn, which this level never reaches, so the
        // scene is loaded directly.
        Shared.CurrentLevel.Value = LevelFile.GetSettings("Broken");
        SceneManager.Load("Gameplay");
        match.Game.PlayUntil(static () => StateIdentifiers.GenericErrorPopupState.IsOpen);
        match.Game.Play(0.5);
        match.Game.Press("GenericErrorPopup/Main");
        match.Game.PlayUntil(static () => SceneManager.ActiveScene.Name == "Map");
        Assert.False(Shared.IsMatchRunning.Value);
        Assert.Contains("levels/Broken.json:1", Assert.Single(match.Game.Errors));
    }

    /// <summary>
    /// Pots the three targets of FirstLight. Each pot waits until the next turn is ready or the
    /// match is decided, so the win has been settled when this returns.
    /// </summary>
    private static void PotAll(PlayedMatch match)
    {
        foreach (string ball in new[] { "Ball1", "Ball2", "Ball3" }) match.Pot(Ball(ball));
    }
}
