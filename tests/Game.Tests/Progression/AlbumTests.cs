/*
 * Checks the payouts of the city album by reading the numbers under its polaroids. Album turns
 * each polaroid into one text, where a plus marks a sum that can be collected now, and Collect
 * takes one such sum and waits until the album is ready for the next.
 */
using Engine.Interface;
using Game.Progression.Cities;
using Xunit;

namespace Game.Tests.Progression;

public sealed class AlbumTests
{
    [Fact]
    public void AConqueredCityPaysOnceAndAgainForAllItsStars()
    {
        using Traveller player = new(3, 3, 3, 3, 3, 3, 3, 3, 2, 2, 1, 1, 2, 1);
        player.Press("WorldTourButton", 1);
        player.Game.TakePicture("album");
        // Fourteen levels fill two cities of six and start a third. Their stars add up to 18 and 3
        // + 3 + 2 + 2 + 1 + 1 = 12, while 2/6 counts levels.
        Assert.Equal(["18/18 +50", "12/18 +50", "2/6", "", "", ""], Album());

        long before = Traveller.Coins;
        Collect();
        Assert.Equal(["18/18 +50", "12/18 150", "2/6", "", "", ""], Album());
        Collect();
        Assert.Equal("18/18 +150", Album()[0]);
        Collect();
        // 50 for each of two cities and 150 for all the stars of the first.
        Assert.Equal(before + 250, Traveller.Coins);

        player.ComeBack();
        player.Press("WorldTourButton");
        Assert.Equal(["18/18", "12/18 150", "2/6", "", "", ""], Album());

        void Collect()
        {
            player.Press("WorldTourPopup/Cities/Collect");
            player.Game.PlayUntilGone("WorldTourPopup/Blocker");
            player.Game.Play(0.1);
        }
    }

    /// <summary>The numbers that stand below each polaroid.</summary>
    private static string[] Album() =>
    [
        .. from polaroid in PlayedGame.Find("WorldTourPopup/Cities").GetComponentsInChildren<CityProgressPolaroid>()
           select string.Join(' ', polaroid.GetComponentsInChildren<Label>().Select(static label => label.Text).Where(static text => text.Any(char.IsDigit))),
    ];
}
