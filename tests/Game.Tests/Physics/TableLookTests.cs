/*
 * Draws a played match into a bitmap and compares single pixels with the colours expected there.
 * Each expected place is a point on the table, which the main camera turns into a pixel, so the
 * bitmap must have the size of the host's screen.
 */
using System.Numerics;
using Engine.Drawing;
using Game.Tests.Matches;
using SkiaSharp;
using Xunit;

namespace Game.Tests.Physics;

public class TableLookTests
{
    /// <summary>From the middle of the hourglass up through its waist, and past a corner that holds no pocket.</summary>
    [Fact]
    public void TheFrameFollowsTheCushionsInTheColoursOfItsCity()
    {
        using PlayedMatch match = new("TheGate");
        match.Game.Play(1);
        using SKSurface surface = SKSurface.Create(new SKImageInfo((int)match.Game.Host.Size.X, (int)match.Game.Host.Size.Y));
        match.Game.Frame(canvas: surface.Canvas);
        using SKPixmap picture = surface.PeekPixels();

        (string What, Vector2 Place, string Color)[] expected =
        [
            ("cloth", new(0, 0), "#819F4E"), ("cushion", new(0, 20), "#405421"), ("rail", new(3, 28), "#7A4A2B"), ("lamplight", new(0, 50), "#DE9C9C"),
            ("bare corner", new(75, 71), "#7A4A2B"), ("brass", new(134.5f, 58), "#F2B84B"), ("floor", new(146, 76), "#C97A86")
        ];
        Assert.All(expected, seen =>
        {
            Vector2 pixel = Screen.ToPixels(Camera.Main.WorldToScreen(new(seen.Place, 0)).AsVector2());
            SKColor found = picture.GetPixelColor((int)pixel.X, (int)pixel.Y), wanted = SKColor.Parse(seen.Color);
            // The differences of the three channels are added up: 6 in each make 18 and pass, 7 in
            // each make 21 and fail.
            Assert.True(Math.Abs(found.Red - wanted.Red) + Math.Abs(found.Green - wanted.Green) + Math.Abs(found.Blue - wanted.Blue) < 20, $"It is {found}.");
        });
    }
}
