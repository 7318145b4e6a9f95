/*
 * Plays one frame of a match and checks that the theme's first material is on the cloth's
 * renderer, while the frame's renderer is left without one.
 */
using Engine.Content;
using Engine.Drawing;
using Game.Physics.Visuals;
using Game.Tests.Matches;
using Xunit;

namespace Game.Tests.Physics;

public class TableThemeTests
{
    [Fact]
    public void AThemeDressesOnlyWhatItNames()
    {
        using PlayedMatch match = new("CrowdedQuay");
        match.Game.Frame();
        Material themed = Library.Get<TableTheme>("SaltmereTheme").Materials[0];
        Assert.Same(themed, PlayedGame.Find("Cloth").GetComponent<SpriteRenderer>().Material);
        Assert.Null(PlayedGame.Find("Frame").GetComponent<SpriteRenderer>().Material);
    }
}
