/*
 * Follows stars into prizes on the star road, and what the map button shows meanwhile. The first
 * test walks through the prize screen with a Traveller; the other two use a PlayedGame directly,
 * one winning a level for its stars, the other setting the star total and calling the button
 * itself. StarRoadSystem holds the prizes, and marking some with PrizeCollected moves the road on
 * to a later one without opening its screen.
 */
using Engine.Content;
using Engine.Drawing;
using Engine.Interface;
using Game.Economy.Lives;
using Game.Progression.StarRoad;
using Game.Tests.Map;
using Game.Variables;
using Xunit;

namespace Game.Tests.Progression;

public sealed class StarRoadTests
{
    private static StarRoadSystem Road => StarRoadSystem.Instance;

    [Fact]
    public void PrizesAreCollectedOneAfterTheOther()
    {
        using Traveller player = new(3, 3, 3, 3);
        // Four levels with three stars give 12. With two prizes marked as collected, the third is
        // the one waiting in the middle of the screen.
        Road.PrizeCollected(Road.Prizes[0]);
        Road.PrizeCollected(Road.Prizes[1]);
        player.Press("StarRoadButton");
        player.Game.TakePicture("star-road");
        // Kept for later: once the prize is taken, the label of the next one must stand in the
        // same place.
        float waiting = PlayedGame.PlaceOf(PlayedGame.Find("StarRoadScreen/CollectButton")).X;
        Assert.Equal(Screen.Width / 2, waiting, 1f);
        Assert.Equal("12", PlayedGame.TextOf("CurrStarsIndicator/WhiteOutlineText"));

        player.Press("StarRoadScreen/CollectButton");
        Assert.Equal("Ferryman's Friend", PlayedGame.TextOf("StarRoadRewardPopup/PrizeName"));
        player.Press("StarRoadRewardPopup/Main", 0.5);
        // The cue just won is also put into the player's hands.
        Assert.Equal("FerrymansFriend", Traveller.Player.CueIdentifier.Value);
        Assert.Null(PlayedGame.Find("StarRoadScreen/CollectButton"));
        Assert.Equal(waiting, PlayedGame.PlaceOf(PlayedGame.Find("NextPrizeLabel")).X, 1f);

        player.Press("StarRoadScreen/Back");
        // Twelve stars read as 2 of 4, because the count starts afresh after each prize.
        Assert.Equal("2 / 4", PlayedGame.TextOf("StarRoadButton/Counter"));
    }

    [Fact]
    public void AStarThatReachesAPrizeKeepsTheNextCardShutAlsoWhenHurried()
    {
        using PlayedGame game = new PlayedGame().StartAt(2);
        game.PlayToMap();
        game.PressLevel(2);
        game.WinAndReturn(stars: 3);
        game.Play(0.8); // as the first star leaves
        game.Press("InputBlocker");
        game.PlayUntilFree();
        // Compared as a pair, so that a failure shows both: the prize waits, and the next level's
        // card has not opened over it.
        Assert.Equal((true, false), (PlayedGame.Find("StarRoadButton/Collect") != null, PlayedMap.IsCardOpen));
    }

    [Fact]
    public void TheButtonTurnsWithTheStarThatReachesAPrizeAndRestsAtTheEndOfTheRoad()
    {
        using PlayedGame game = new PlayedGame().StartAt(2);
        game.PlayToMap();
        StarRoadButton button = Library.Get<StarRoadButtonVariable>("CurrentStarRoadButton").Value;
        // Setting the variable is enough for the road to name the unlocked product. Seven stars
        // reach more than the first prize.
        Library.Get<IntVariable>("TotalStars").Value = 7;
        Assert.Equal("undo_2", Library.Get<StringVariable>("ProductUnlocked").Value);
        Assert.False(Road.IsOnlyFirstPrizeAvailableToCollect());

        // The button shows the number it is handed, though the total is still 7. One more star
        // makes 3 of 3, and the face changes to brass.
        button.Initialize(2);
        Assert.Equal(("2 / 3", "plate"), (PlayedGame.TextOf("StarRoadButton/Counter"), Skin()));
        button.StarCollected();
        Assert.Equal("plate-brass", Skin());

        // The assignment yields its value, so the total and the button get the same 108.
        button.Initialize(Library.Get<IntVariable>("TotalStars").Value = 108);
        foreach (StarRoadPrize prize in Road.Prizes)
            Road.PrizeCollected(prize);
        game.Play(0.1);
        // With no prize left the face is plain again, and the counter gives the total without a
        // goal.
        Assert.Equal((0, "plate"), (((UIRect)PlayedGame.Find("StarRoadButton/Fill").Transform).OffsetMax.X, Skin()));
        Assert.Equal("108", PlayedGame.TextOf("StarRoadButton/Counter"));
        Assert.True(LivesService.Instance.HasInfiniteLivesModifier);

        static string Skin() => PlayedGame.Find("StarRoadButton/Face").GetComponent<Image>().Sprite.Name;
    }
}
