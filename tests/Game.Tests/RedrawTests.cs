/*
 * Plays through the map, the settings and a match while one surface gets only the changes of each
 * frame, and compares it now and then with a surface drawn whole. The test method leads from
 * screen to screen and calls Watch after each step. The first surface is kept through the whole
 * test, so a remnant of one screen still shows in the checks of the next.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Hosting;
using Game.Tests.Map;
using Game.Tests.Matches;
using SkiaSharp;
using Xunit;

namespace Game.Tests;

/// <summary>A surface on which only the changes were drawn shows what a frame drawn whole does.</summary>
public sealed class RedrawTests : IDisposable
{
    private static readonly SKImageInfo form = new(640, 360);

    private readonly SKSurface kept = SKSurface.Create(form), whole = SKSurface.Create(form);
    private readonly Damage damage = new();
    private readonly PlayedGame game = new PlayedGame().StartAt(29);

    public void Dispose() => game.Dispose();

    [Fact]
    public void NothingStaysBehindOnTheMapOrAtTheTable()
    {
        game.Host.Size = new(form.Width, form.Height);
        game.PlayToMap();
        game.PlayUntilFree();
        Watch("map");
        game.Press("Settings");
        Watch("settings");
        game.PressKey(Key.Escape);
        Watch("map-again");

        _ = new PlayedMatch(game, null);
        Watch("table");
        PlayedMatch.Match.TakeShot(new Vector2(3, 1), 0.5f, 0, 0.6f);
        Watch("shot", frames: 150);
        PlayedMatch.Match.WinMatch();
        Watch("win", frames: 120);
    }

    private void Watch(string name, int frames = 45)
    {
        for (int frame = 1; frame <= frames; frame++)
        {
            game.Host.Damage = damage;
            game.Frame(canvas: kept.Canvas);
            if (frame % 15 != 0) continue;
            // With no damage set the renderer draws everything. The next round sets it again
            // before its frame.
            game.Host.Damage = null;
            FrameRenderer.Draw(whole.Canvas);
            using SKPixmap a = kept.PeekPixels(), b = whole.PeekPixels();
            ReadOnlySpan<byte> left = a.GetPixelSpan(), right = b.GetPixelSpan();
            int different = 0;
            // Compares single bytes, not pixels: 10 against 100 passes, 10 against 101 counts.
            for (int i = 0; i < left.Length; i++)
                if (Math.Abs(left[i] - right[i]) > 90) different++;
            Assert.True(different <= 40, $"{name}, frame {frame}: {different} values differ.");
        }
    }
}
