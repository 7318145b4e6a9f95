/*
 * Checks the pixels that the painter leaves on a surface of 100 by 100, where y counts upwards and
 * untouched pixels are black. Drawing goes through TestSurface.Draw, which hands the painter to a
 * callback, for several frames if asked, because a picture that rests is kept and copied. Several
 * tests therefore compare resting with fresh drawing, or change something after a rest. The others
 * cover vertex colours, sliced borders, clips and masks.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Xunit;

namespace Engine.Tests.Drawing;

public class PainterTests
{
    private static readonly Color32 red = new(255, 0, 0), green = new(0, 255, 0), blue = new(0, 0, 255), white = Color32.White, black = new(0, 0, 0);

    /// <summary>Red and green above, blue and white below.</summary>
    private static Texture FourColors()
    {
        Color32[] pixels = new Color32[64];
        // The first 32 pixels are the upper four rows, and within a row of 8 the first four are
        // the left half.
        for (int i = 0; i < 64; i++) pixels[i] = i < 32 ? i % 8 < 4 ? red : green : i % 8 < 4 ? blue : white;
        return Texture.FromPixels(8, 8, pixels);
    }

    /// <summary>
    /// The points lie inside the four quarters of a picture that covers 20 to 60 across and 30 to
    /// 70 up, well away from the edges.
    /// </summary>
    private static void AssertCorners(TestSurface surface, Color32 topLeft, Color32 topRight, Color32 bottomLeft, Color32 bottomRight) =>
        Assert.Equal([topLeft, topRight, bottomLeft, bottomRight], [surface[25, 65], surface[55, 65], surface[25, 35], surface[55, 35]]);

    [Fact]
    public void PicturesStandUprightAndANegativeScaleMirrorsThem()
    {
        using TestSurface surface = new();
        using Mesh mesh = new();
        mesh.AddQuad(new(-20, -20, 40, 40), white);
        Texture texture = FourColors();
        void Draw(float across) => surface.Draw(painter =>
        {
            // The matrix replaces the painter's own, so the view has to be multiplied in last or
            // the drawing would miss the surface's coordinates.
            painter.Matrix = Matrix3x2.CreateScale(across, 1) * Matrix3x2.CreateTranslation(40, 50) * painter.View;
            painter.DrawMesh(mesh, texture, null, Color.White);
        });
        Draw(1);
        AssertCorners(surface, red, green, blue, white);
        // Two pixels beyond each side, so a picture that is too large or misplaced shows up.
        Assert.Equal([black, black, black, black], [surface[18, 50], surface[62, 50], surface[40, 28], surface[40, 72]]);
        Draw(-1);
        AssertCorners(surface, green, red, white, blue);
    }

    /// <summary>What has rested is copied from pixels that were kept, also when it moves on. Nobody should see that.</summary>
    [Theory]
    [InlineData("upright", 0, 0.6f)]
    [InlineData("mirrored", 0, -0.6f)]
    [InlineData("turned", 12, 0.6f)]
    [InlineData("faded", 12, 0.6f, 0.4f)]
    [InlineData("masked", 12, 0.6f, 1, true)]
    [InlineData("larger than the surface", 12, 4)]
    public void ARestingPictureLooksAsIfDrawnAnew(string _, float angle, float scale, float alpha = 1, bool isMasked = false)
    {
        using TestSurface rested = new(), anew = new();
        using Mesh restedMesh = new(), changingMesh = new();
        restedMesh.AddQuad(new(-40, -30, 80, 60), new(250, 180, 90));
        Texture texture = FourColors();
        Sprite mask = new(Texture.FromPixels(2, 1, [white, new(255, 255, 255, 99)]));
        // Only the width takes the sign, so a negative scale mirrors across and doesn't also turn
        // the picture upside down.
        Matrix3x2 turn = Matrix3x2.CreateScale(scale, MathF.Abs(scale)) * Matrix3x2.CreateRotation(float.DegreesToRadians(angle));
        void Draw(TestSurface surface, Mesh mesh, Vector2 place, int frames) => surface.Draw(painter =>
        {
            if (isMasked) painter.PushMask(mask, new(5, 5, 90, 90));
            painter.Alpha = alpha;
            painter.Matrix = turn * Matrix3x2.CreateTranslation(place) * painter.View;
            painter.DrawMesh(mesh, texture, null, Color.White);
            if (isMasked) painter.PopClip();
        }, frames);

        // The second place is exactly 9 and 3 pixels from the first, so kept pixels would still
        // fit the grid. The third changes the fraction, where a plain copy would be off by part of
        // a pixel.
        foreach (Vector2 place in new Vector2[] { new(52.3f, 47.6f), new(61.3f, 50.6f), new(60.8f, 49.9f) })
        {
            // Five frames with an unchanged mesh let the picture come to rest.
            Draw(rested, restedMesh, place, 5);
            for (int i = 0; i < 2; i++)
            {
                // Refilling the mesh before each single frame counts as a change, even with the
                // same quad, so this side is drawn anew.
                changingMesh.Clear();
                changingMesh.AddQuad(new(-40, -30, 80, 60), new(250, 180, 90));
                Draw(anew, changingMesh, place, 1);
            }
            for (int i = 0; i < 10_000; i++)
            {
                Color32 expected = anew[i % 100, i / 100], actual = rested[i % 100, i / 100];
                int difference = Math.Max(Math.Abs(expected.R - actual.R), Math.Max(Math.Abs(expected.G - actual.G), Math.Abs(expected.B - actual.B)));
                // Copying and drawing may round differently, so each channel may differ by up to 4
                // of 255.
                Assert.True(difference <= 4, $"{expected} became {actual} at {i % 100}, {i / 100}.");
            }
        }
    }

    [Fact]
    public void ARestingPictureFollowsEveryChange()
    {
        using TestSurface surface = new();
        using Mesh mesh = new();
        mesh.AddQuad(new(20, 30, 40, 40), white);
        Texture texture = FourColors();
        Color tint = Color.White;
        Vector2 shift = Vector2.Zero;
        // Four frames for each state let the picture rest before the next change, so an outdated
        // copy would be seen.
        void Draw() => surface.Draw(painter =>
        {
            painter.Matrix = Matrix3x2.CreateTranslation(shift) * painter.View;
            painter.DrawMesh(mesh, texture, null, tint);
        }, 4);

        Draw();
        tint = new(0, 1, 1);
        Draw();
        // The tint takes away red: red turns black, white turns cyan, and green and blue stay.
        AssertCorners(surface, black, green, blue, new(0, 255, 255));
        tint = Color.White;
        shift = new(30, 0);
        Draw();
        // The picture now covers 50 to 90, so the old upper left point is bare and 55 lies in its
        // red quarter.
        Assert.Equal([black, red], [surface[25, 65], surface[55, 65]]);
        shift = Vector2.Zero;
        mesh.Clear();
        mesh.AddQuad(new(20, 30, 40, 40), red);
        Draw();
        // Vertex colours multiply the texture: only red and white have any red to keep.
        AssertCorners(surface, red, black, black, red);
        EngineObject.DestroyNow(texture);
        Draw();
        // Without its texture the mesh shows its plain vertex colour.
        AssertCorners(surface, red, red, red, red);
    }

    [Fact]
    public void WhatIsHiddenGetsReadyOnOtherThreadsWhateverBecomesOfIt()
    {
        using TestSurface surface = new();
        using Mesh mesh = new();
        mesh.AddQuad(new(20, 30, 40, 40), white);
        Texture texture = FourColors();
        void Draw(bool isHidden) => surface.Draw(painter =>
        {
            painter.IsHidden = isHidden;
            painter.DrawMesh(mesh, texture, null, Color.White);
        });

        Draw(true);
        AssertCorners(surface, black, black, black, black);
        // Waits up to ten seconds for the work ahead to end, so that the next draw can use what
        // was prepared.
        Assert.True(SpinWait.SpinUntil(() => !surface.Painter.IsDrawingAhead, 10_000));
        Draw(false);
        AssertCorners(surface, red, green, blue, white);
        for (int i = 0; i < 100; i++)
        {
            mesh.Clear();
            // Moves by one pixel every other time, so the work prepared for the round before no
            // longer fits.
            mesh.AddQuad(new(20 + i % 2, 30, 40, 40), white);
            surface.Draw(static _ => { }, 2); // so that it appears anew
            Draw(true);
        }
        // Work from the loop was not waited for and may still be using the texture and the mesh.
        // Neither a crash nor an old picture may come of it.
        EngineObject.DestroyNow(texture);
        mesh.Clear();
        mesh.AddQuad(new(20, 30, 40, 40), red);
        Draw(false);
        AssertCorners(surface, red, red, red, red);
    }

    [Fact]
    public void TrianglesShowTheirVertexColours()
    {
        using TestSurface surface = new();
        using Mesh plain = new(), mixed = new(), pictured = new();
        Vector2[] corners = [new(0, 0), new(0, 90), new(30, 0)];
        for (int i = 0; i < 3; i++)
        {
            plain.AddVertex(corners[i], red, default);
            mixed.AddVertex(corners[i], i == 0 ? red : new(255, 0, 255), default);
            // Magenta times the yellow texture gives red, so a missing factor would show as
            // another colour.
            pictured.AddVertex(corners[i], new(255, 0, 255), new(0.9f, 0.9f));
        }
        foreach (Mesh mesh in new[] { plain, mixed, pictured }) mesh.AddTriangle(0, 1, 2);
        surface.Draw(painter =>
        {
            painter.DrawMesh(plain, null, null, Color.White);
            painter.Matrix = Matrix3x2.CreateTranslation(30, 0) * painter.View;
            painter.DrawMesh(mixed, null, null, Color.White);
            painter.Matrix = Matrix3x2.CreateTranslation(60, 0) * painter.View;
            painter.DrawMesh(pictured, Texture.FromPixels(1, 1, [new(255, 255, 0)]), null, Color.White);
        }, 3);
        Assert.Equal([red, red], [surface[5, 20], surface[65, 20]]);
        // The point is 9 across and 25 up in a triangle of 30 by 90, so the two magenta corners
        // weigh about 0.3 + 0.28, which gives a blue near 150.
        Assert.InRange(surface[39, 25].B, 100, 200);
    }

    [Fact]
    public void SlicedPicturesKeepTheirCorners()
    {
        Color32[] pixels = new Color32[100];
        for (int i = 0; i < 100; i++) pixels[i] = i / 10 is 0 or 9 || i % 10 is 0 or 9 ? red : blue;
        Texture texture = Texture.FromPixels(10, 10, pixels);
        Sprite sprite = new(texture) { Border = new(2, 2, 2, 2) };
        using TestSurface surface = new();
        // The scale of 5 turns the border of 2 into 10 units, of which the outer 5 are red. So 12
        // is red and 18 is blue on both axes, however far the middle is stretched.
        surface.Draw(painter => painter.DrawSliced(sprite, new(10, 10, 80, 40), Color.White, 5));
        Assert.Equal([red, blue, blue, red], [surface[12, 30], surface[18, 30], surface[50, 18], surface[50, 12]]);
        // Left and right need 40 where 20 are there, so both are halved. Above and below need 30
        // of 40 and stay.
        Assert.Equal(new Vector4(10, 15, 10, 15), NineSlice.FitBorder(new(20, 15, 20, 15), new(20, 40)));
    }

    [Fact]
    public void SlicesThatMeetInTheMiddleOfAPixelLeaveNoSeam()
    {
        byte[] drawing = [.. """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 86"><rect width="120" height="86" fill="#ff0000"/></svg>"""u8];
        Sprite sprite = new(Texture.FromSvg(drawing)) { Border = new(30, 10, 30, 10) };
        using TestSurface surface = new();
        for (int width = 240; width < 300; width++)
        {
            using Mesh button = new();
            // 30 * 1.8 = 54 puts the border's end at -162, which becomes -67.5 on the surface and
            // 32.5 after the shift: the middle of pixel 32. Two half-covered edges blended there
            // would let black through, so full red is asked for.
            NineSlice.Fill(button, sprite, new(-216, 0, width, 144), white, 1.8f); // as drawn, its left border ends 67.5 pixels from the origin
            surface.Draw(painter =>
            {
                painter.Matrix = Matrix3x2.CreateScale(450f / 1080) * Matrix3x2.CreateTranslation(100, 0) * painter.View;
                painter.DrawMesh(button, sprite.Texture, null, Color.White);
            });
            Assert.Equal([red, red], [surface[32, 20], surface[33, 20]]);
        }
    }

    [Fact]
    public void ClipsAndMasksHideWhatLiesOutside()
    {
        Texture half = Texture.FromPixels(2, 1, [white, new(255, 255, 255, 0)]);
        using TestSurface surface = new();
        surface.Draw(painter =>
        {
            painter.PushClip(new(0, 0, 100, 50));
            painter.PushMask(new(half), new(10, 10, 80, 80));
            painter.DrawRectangle(new(0, 0, 100, 100), red);
            // Takes off the mask, the last thing pushed, while the clip below it stays. That is
            // why green shows at height 20, where the mask didn't reach, but not at 60.
            painter.PopClip();
            painter.DrawRectangle(new(95, 0, 5, 100), green);
            painter.PopClip();
        });
        // Of the mask only the left half is opaque, from 10 to 50. So 80 is hidden by its clear
        // half, 5 by lying outside it, and height 60 by the clip.
        Assert.Equal([red, black, black, black, green, black],
            [surface[20, 20], surface[80, 20], surface[20, 60], surface[5, 20], surface[97, 20], surface[97, 60]]);
    }
}
