/*
 * Feeds the game 2500 rounds of random input, window sizes, pauses and frame lengths, and expects
 * that it has recorded no error at the end. A seed repeats the same random draws. FindControl
 * picks a usable control and Press taps it, while stray pointer input lands anywhere on the
 * screen.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using SkiaSharp;
using Xunit;

namespace Game.Tests;

/// <summary>Somebody who presses whatever can be pressed, drags anywhere, and never leaves the window as it is.</summary>
public class RandomPlayTests
{
    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NothingFails(int seed)
    {
        using PlayedGame game = PlayedGame.OnMap();
        using SKSurface surface = SKSurface.Create(new SKImageInfo(1280, 720));
        Random random = new(seed);
        for (int i = 0; i < 2500; i++)
        {
            // Either side may come out as 0, so the game must also bear a window without area.
            if (random.Next(40) == 0) game.Host.Size = random.Next(2) == 0 ? new(1280, 720) : new(random.Next(2000), random.Next(1200));
            if (random.Next(40) == 0) game.PressKey(Key.Escape);
            if (random.Next(40) == 0) game.SetPaused(true);
            game.SetPaused(false);

            if (random.Next(3) == 0 && FindControl(random) is { } control) Press(game, PlayedGame.PlaceOf(control));
            Vector2 anywhere = Screen.Size * new Vector2(random.NextSingle(), random.NextSingle());
            // The whole-number division gives 1 for a draw of 7 and otherwise 0, so one input in
            // eight differs from the pointer that Press uses.
            game.Host.Give(new((InputKind)random.Next(3), random.Next(8) / 7, Screen.ToPixels(anywhere)));
            // One frame in twenty lasts up to 3 seconds, and each tenth is drawn.
            game.Frame(random.Next(20) == 0 ? random.NextDouble() * 3 : 1 / 60.0, i % 10 == 0 ? surface.Canvas : null);
        }
        Assert.Empty(game.Errors);
    }

    private static void Press(PlayedGame game, Vector2 place)
    {
        game.Host.Give(new(InputKind.PointerDown, 0, Screen.ToPixels(place)));
        // A frame between down and up lets the game see them apart.
        game.Frame();
        game.Host.Give(new(InputKind.PointerUp, 0, Screen.ToPixels(place)));
    }

    private static SceneObject FindControl(Random random)
    {
        Selectable[] usable = [.. Loaded.All<Selectable>().Where(static control => control.IsUsable)];
        // Null if nothing is usable, and the caller's pattern then skips the press.
        return usable.Length == 0 ? null : usable[random.Next(usable.Length)].SceneObject;
    }
}
