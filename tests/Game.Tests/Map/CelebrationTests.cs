/*
 * Plays matches from the map and checks what the map does on the return: stars, the pin's jump,
 * newly opened cities and the card of the next level. A test usually places the player with
 * StartAt, presses a level, books a win with WinAndReturn and lets the sequences run out with
 * PlayUntilFree. Asserts between those last two calls see the map before its celebration, and
 * those after see the result. Tests that restart the game share the progress folder, so one game
 * must be disposed before the next opens it.
 */
using Engine.Content;
using Engine.Hosting;
using Engine.Objects;
using Game.Economy.Lives;
using Game.Map.Sequences;
using Game.Progression.StarRoad;
using Game.Variables;
using Xunit;
using static Game.Map.LevelLauncher.States;
using static Game.Tests.Map.PlayedMap;

namespace Game.Tests.Map;

/// <summary>What the map shows of a won match.</summary>
public sealed class CelebrationTests : IDisposable
{
    /// <summary>
    /// Holds the save of those tests that hand it to a game. xUnit creates the class anew for each
    /// test, so tests do not see each other's progress.
    /// </summary>
    private readonly string progress = Directory.CreateTempSubdirectory("one-old-cue-map-").FullName;

    public void Dispose() => Directory.Delete(progress, true);

    [Fact]
    public void AfterAWinThePinMovesOnAndTheNextCardOpens()
    {
        using PlayedGame game = new PlayedGame().StartAt(2);
        game.PlayToMap();
        StarRoadButton StarRoad() => Loaded.First<StarRoadButton>();

        game.PressLevel(2);
        game.WinAndReturn(stars: 0);
        // The win is booked already, but the map still shows the state before it: level 3 is
        // locked and the pin stands on 2. Both change only while the sequence plays.
        Assert.Equal((Locked, true), (Stop(3).State, Stop(2).PlayerOnLauncher));
        game.PlayUntilFree();
        Assert.Equal((Star0, Star0Pulsing), (Stop(2).State, Stop(3).State));
        Assert.Equal((Stop(3).PlayerPinPlaceholder, "Level 3"), (Saga.PlayerPin.Position, PlayedGame.TextOf("LevelInfoPopup/Title")));

        game.CloseCard();
        game.PressLevel(2);
        game.PressLevel(1); // too late: the pin is on its way
        game.PlayUntilFree();
        Assert.Equal((true, "Level 2"), (Stop(2).PlayerOnLauncher, PlayedGame.TextOf("LevelInfoPopup/Title")));
        game.WinAndReturn(stars: 2);
        // StartAt writes two stars for level 1 into the tours' data, yet this total starts at 0.
        // The two stars just won are added during the celebration, which is why the same total is
        // read again afterwards.
        Assert.Equal(0, StarRoad().TotalStarsWon);
        game.PlayUntilFree();
        Assert.Equal((2, Star2, true, true), (StarRoad().TotalStarsWon, Stop(2).State, Stop(3).PlayerOnLauncher, IsCardOpen));
        // Launchers are named by an index from 0, so "Level Launcher: 1" is level 2. With two
        // stars won, its third must be absent.
        Assert.True(PlayedGame.Find("Level Launcher: 1/Star2") != null && PlayedGame.Find("Level Launcher: 1/Star3") == null);
    }

    [Theory]
    [InlineData("watched", 3.5, 10)]
    [InlineData("skipped", 0.5, 2.5)]
    [InlineData("closed", 0, 10)]
    public void HoweverItGoesANewCityEndsUpOpen(string how, double leastSeconds, double mostSeconds)
    {
        // There is no using here, because the "closed" case puts a second game into the variable.
        // The finally block disposes whichever game is current.
        PlayedGame game = new PlayedGame(progress).StartAt(6);
        try
        {
            game.PlayToMap();
            game.Host.Size = new(300, 700); // the city's gate is far out of view
            game.Frame();
            game.PressLevel(6);
            game.WinAndReturn(stars: 1);
            // Lives are taken away so that IsFull at the end shows they were filled again on the
            // way.
            LivesService.Instance.SubtractLives(3, false, false);
            Assert.True(PlayedGame.Find("CityLock") != null && PlayedGame.Find("Fog") != null);
            double start = game.Host.Seconds;
            // Long enough for the sequence to have begun, so that the skip or the closing falls
            // into the middle of it.
            game.Play(0.4);
            if (how == "skipped") game.Press("InputBlocker");
            if (how == "closed")
            {
                game.Dispose();
                (game = new(progress)).PlayToMap();
                // The new game has its own host, so the time must be measured from that host's
                // clock.
                start = game.Host.Seconds;
            }
            game.PlayUntilFree();

            Assert.InRange(game.Host.Seconds - start, leastSeconds, mostSeconds);
            Assert.True(PlayedGame.Find("CityLock") == null && PlayedGame.Find("Fog") == null && LivesService.Instance.IsFull);
            Assert.Equal((Star0Pulsing, Stop(7).PlayerPinPlaceholder, "Saltmere"), (Stop(7).State, Saga.PlayerPin.Position, City));
            // Level numbers count from 0 here, so 6 is level 7. UnlockingLevel is back at -1 even
            // after the game was closed midway, but in that case no card opens by itself.
            Assert.Equal((6, -1, how != "closed"), (Saga.CurrentLevelNumber, Player.UnlockingLevel.Value, IsCardOpen));
        }
        finally
        {
            game.Dispose();
        }
    }

    [Fact]
    public void ASaveFromBeforeTheToursGoesOnWhereItStood()
    {
        // The sample must lie in this folder before the game is created, or the game would not
        // start from it.
        string folder = Directory.CreateDirectory(Path.Combine(progress, "cv1", "Corvane_Caromia")).FullName;
        File.Copy(Samples.PathOf("four-levels-won"), Path.Combine(folder, "u_s")); // it still holds level 5 as waiting to be unlocked
        using PlayedGame game = new(progress);
        game.PlayToMap();
        Assert.Equal((Star3, Star0Pulsing, true), (Stop(4).State, Stop(5).State, Stop(5).PlayerOnLauncher));

        game.PressLevel(5);
        game.WinAndReturn(stars: 1);
        game.PlayUntilFree();
        // The save brings 12 stars, three for each of four levels, and this win adds 1.
        Assert.Equal((13, true), (Loaded.First<StarRoadButton>().TotalStarsWon, Stop(6).PlayerOnLauncher));
    }

    [Fact]
    public void TheRoadEndsAndEveryLevelCanBePlayedAgain()
    {
        // The inner block disposes the first game before the later one reads the same folder.
        using (PlayedGame game = new PlayedGame(progress).StartAt(36))
        {
            game.PlayToMap();
            game.PressLevel(36);
            game.Play(0.3);
            Assert.Equal("Very hard", PlayedGame.TextOf("LevelInfoPopup/VeryHard/Word"));
            game.WinAndReturn(stars: 1);
            game.PlayUntilFree();
            Assert.Equal((Star1, true, false), (Stop(36).State, Stop(36).PlayerOnLauncher, IsCardOpen));
            Assert.True(PlayedGame.Find("ComingSoon") != null && PlayedGame.Find("NextTourLauncher") == null);

            game.PressLevel(36);
            game.WinAndReturn(stars: 1); // nothing new to show
            // A win that equals the former result leaves nothing to celebrate, and the map must
            // still become free, or this wait runs out.
            game.PlayUntilFree();
        }
        using PlayedGame later = new(progress);
        later.PlayToMap();
        Assert.Equal(("Highglass", "6/6", true), (City, PlayedGame.TextOf("WorldTourButton/Levels"), Stop(36).PlayerOnLauncher));
        later.PressLevel(35);
        later.PlayUntilFree();
        Assert.Equal("Level 35", PlayedGame.TextOf("LevelInfoPopup/Title"));
    }

    [Fact]
    public void ACitysRewardThatWaitsKeepsTheCardShutUntilItIsCollected()
    {
        using PlayedGame game = new PlayedGame().StartAt(14);
        // Levels count from 0 here, so 6 to 11 are levels 7 to 12. StartAt gave them two stars
        // each; raising them to three completes the city and makes its star reward wait.
        for (int level = 6; level < 12; level++) Player.ToursData.SetStars("World1Tour1", level, 3, keepMaximum: true); // the second city, not the first
        game.PlayToMap();
        game.PressLevel(14);
        game.WinAndReturn(stars: 1);
        game.PlayUntilFree();
        Assert.Equal(("1", false), (PlayedGame.TextOf("WorldTourButton/Count"), IsCardOpen));

        // One bit stands for each city, counted from 0, so 0b10 marks the second city's star
        // reward as collected. The card that was held back can open from then on.
        Library.Get<IntVariable>("CollectedCitiesStarsRewards").Value = 0b10;
        game.PressLevel(15);
        Assert.True(PlayedGame.Find("WorldTourButton/Collect") == null && IsCardOpen);

        game.CloseCard();
        game.Press("WorldTourButton");
        Assert.NotNull(PlayedGame.Find("WorldTourPopup"));
    }

    [Fact]
    public void NoCardOpensOverAQuestionThatCameWhileThePinJumped()
    {
        using PlayedGame game = new PlayedGame().StartAt(3);
        game.PlayToMap();
        game.PressLevel(2);
        // The key is pressed while the pin is still jumping to level 2. The pin must arrive all
        // the same, but its card must give way to the question.
        game.PressKey(Key.Escape);
        game.PlayUntilFree();
        Assert.Equal((true, false), (Stop(2).PlayerOnLauncher, IsCardOpen));
        Assert.NotNull(PlayedGame.Find("ExitConfirmationPopup"));
    }

    [Fact]
    public void WithoutALifeTheCardLeadsToMoreLives()
    {
        using PlayedGame game = new PlayedGame().StartAt(2);
        game.PlayToMap();
        LivesService.Instance.SubtractLives((int)LivesService.Instance.LivesAmount, false, false);
        game.PressLevel(2);
        game.PressWhenUsable("LevelInfoPopup/Main");
        game.Play(0.6);
        // The map is still loaded, so the card's button led to the popup and not into a match.
        Assert.True(PlayedGame.Find("OutOfLivesPopup") != null && Saga != null);
    }

    [Fact]
    public void TheTesterPlaysEverySequenceToItsEnd()
    {
        using PlayedGame game = new PlayedGame().StartAt(3);
        game.PlayToMap();
        SagaMapAnimationsManager manager = Loaded.First<SagaMapAnimationsManager>();
        SagaMapAnimationsTester tester = manager.SceneObject.AddComponent<SagaMapAnimationsTester>();
        // The flag tells where the pin has to end: at 5340, by the way to the next tour, or at the
        // place of level 2. The sequences run on the same map one after another, so each starts
        // from what the last one left.
        foreach ((Action play, bool leadsToNextTour) in new (Action, bool)[]
        {
            (tester.PlayLevelUnlockSequence, false), (tester.PlayNextTourUnlockedSequence, true), (tester.PlayLevelRetriedImprovedSequence, false),
            (tester.PlayLastLevelRetriedImprovedSequence, true), (tester.PlayPlayerPinJumpSequence, false),
        })
        {
            play();
            game.Play(3);
            Assert.Equal((false, leadsToNextTour ? 5340 : Stop(2).PlayerPinPlaceholder.X), (manager.IsPlaying, Saga.PlayerPin.Position.X));
        }
        Assert.DoesNotContain(game.Log, static line => line.StartsWith("The clip"));
    }
}
