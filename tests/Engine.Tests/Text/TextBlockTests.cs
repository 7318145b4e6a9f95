/*
 * Sets up TextBlocks and checks what they report about their layout: lines, sizes, character boxes
 * and the chosen font size. Several tests change a property after reading a result, so a block
 * must lay itself out anew when it is next asked. One test also draws a block and reads back a
 * pixel. Each test has an engine run of its own, which supplies the inline pictures and collects
 * the log.
 */
using Engine.Drawing;
using Engine.Tests.Drawing;
using Engine.Text;
using Xunit;

namespace Engine.Tests.Text;

public sealed class TextBlockTests : IDisposable
{
    /// <summary>
    /// Twice as wide as high and pure red, which the tests below rely on for its width and its
    /// pixel.
    /// </summary>
    private const string Coin =
        "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"20\" height=\"10\"><rect width=\"20\" height=\"10\" fill=\"#ff0000\"/></svg>";
    /// <summary>
    /// Created before each test, even where the test does not mention it. The "inline" entry makes
    /// "onecoin" another name for the picture "coin".
    /// </summary>
    private readonly TestRun run = new(("pictures/coin.svg", Coin), ("pictures/pictures.json", "{ \"borders\": {}, \"inline\": { \"onecoin\": \"coin\" } }"));

    public void Dispose() => run.Dispose();

    [Fact]
    public void LinesBreakAtTheBoxAndWhereTold()
    {
        TextBlock text = new() { Text = "one two three", Size = 20, Box = new(0, 0, 80, 200) };
        Assert.Equal(2, text.LineCount);
        // Without wrapping the box no longer breaks the line, but a tag or a newline still does,
        // as the three lines below show.
        text.Wrap = false;
        Assert.Equal(1, text.LineCount);
        text.Text = "one<br>two\nthree";
        Assert.Equal(3, text.LineCount);
        Assert.Equal(text.LaidOutSize, text.Measure());
    }

    /// <summary>
    /// A tag that is not understood counts as text: "&lt;color=nonsense&gt;" is 16 characters, and
    /// with the "a" 17. Closing tags without an opening one still vanish, and a lone "&lt;" stays.
    /// </summary>
    [Theory]
    [InlineData("<b>a</b>", 1)]
    [InlineData("a < b > c", 9)]
    [InlineData("<color=yellow>ab</color><size=50%>c", 3)]
    [InlineData("<color=nonsense>a", 17)]
    [InlineData("</b></size>a<", 2)]
    [InlineData("", 0)]
    public void OnlyKnownTagsVanish(string written, int characters)
    {
        TextBlock text = new() { Text = written };
        Assert.Equal(characters, text.CharacterCount);
        text.ReadsTags = false;
        Assert.Equal(written.Length, text.CharacterCount);
    }

    [Theory]
    [InlineData("<sprite index=\"onecoin\">")]
    [InlineData("<sprite name=\"coin\">")]
    public void PicturesStandInTheLine(string tag)
    {
        TextBlock text = new() { Text = "a" + tag + "b", Size = 20, Box = new(0, 0, 100, 100), Vertical = VerticalAlignment.Middle };
        // A picture counts as one character, so "a" is 0, the picture 1 and "b" 2.
        Rectangle picture = text.CharacterBox(1);
        // The picture is 2:1, so a width of 46 means a height of 23 at font size 20.
        Assert.Equal(46, picture.Width, 0.5f);
        Assert.Equal(picture.Right, text.CharacterBox(2).Left, 0.1f);
        using TestSurface surface = new();
        surface.Draw(painter => painter.DrawText(text, Color.White));
        // The block is centred vertically in a box 100 high, so y = 50 passes through the picture.
        Assert.Equal(new Color32(255, 0, 0), surface[(int)picture.Center.X, 50]);
    }

    [Fact]
    public void CharactersKnowTheirPlaces()
    {
        TextBlock text = new()
        {
            Text = "ab אב",
            Size = 20,
            Box = new(100, 100, 200, 100),
            Horizontal = HorizontalAlignment.Right,
            Vertical = VerticalAlignment.Bottom,
        };
        Assert.Equal(5, text.CharacterCount);
        // Indices follow the order of writing: 3 is the first Hebrew letter and 4 the second.
        // Hebrew runs leftwards, so 3 touches the box's right edge at 100 + 200 and 4 lies to its
        // left.
        Assert.Equal(300, text.CharacterBox(3).Right, 0.1f);
        Assert.Equal(text.CharacterBox(3).Left, text.CharacterBox(4).Right, 0.1f);
        Assert.True(text.CharacterBox(0).Left < text.CharacterBox(1).Left);
        // The lower edge equals the box's y of 100, not 200: y grows upwards here.
        Assert.Equal(100, text.CharacterBox(0).Bottom, 0.1f);
    }

    [Fact]
    public void AutomaticSizeFillsTheBoxWithoutBreakingWords()
    {
        TextBlock text = new() { Text = "Congratulations", AutoSize = true, MinSize = 10, MaxSize = 100, Box = new(0, 0, 200, 200) };
        float chosen = text.LaidOutFontSize;
        Assert.Equal(1, text.LineCount);
        Assert.InRange(text.LaidOutSize.X, 190, 200);
        // A limit below the size that fitted must be taken exactly.
        text.MaxSize = chosen - 5;
        Assert.Equal(chosen - 5, text.LaidOutFontSize);
        // The word cannot fit here even at MinSize, which is kept all the same.
        text.Box = new(0, 0, 10, 10);
        Assert.Equal(10, text.LaidOutFontSize);
    }

    [Fact]
    public void EveryWeightIsDrawnInItsOwnTypeface()
    {
        float[] widths = [.. new[] { 300, 400, 500, 700, 900 }.Select(static weight => new TextBlock { Text = "Hamburg", Weight = weight }.Measure().X)];
        // Holds when the widths strictly increase: two weights drawn in the same typeface would be
        // equal, and Distinct would shorten the list.
        Assert.Equal(widths.Distinct().Order(), widths);
    }

    [Fact]
    public void AFontFileBringsTheOtherWeightsOfItsFamily()
    {
        Font font = Font.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans-Bold.ttf"));
        // The file is the bold one, so weight 400 matches only if the regular typeface of the
        // family is found from it.
        foreach (int weight in new[] { 400, 700 })
            Assert.Equal(WidthIn(Font.Get("OpenSans"), weight), WidthIn(font, weight));

        static float WidthIn(Font font, int weight) => new TextBlock { Text = "Hamburg", Font = font, Weight = weight }.Measure().X;
    }

    /// <summary>Roboto has no Hebrew; the font that steps in has higher lines.</summary>
    [Fact]
    public void AFontThatStepsInLeavesLinesAsHighAsTheyAre()
    {
        TextBlock latin = new() { Text = "ab\nc", Size = 20, Box = new(0, 0, 200, 200) };
        TextBlock hebrew = new() { Text = "אב\nג", Size = 20, Box = new(0, 0, 200, 200) };
        Assert.Equal(latin.LaidOutSize.Y, hebrew.LaidOutSize.Y, 0.1f);
        // The newline counts as a character, so index 3 is the first letter of the second line.
        Assert.Equal(latin.CharacterBox(3).Top, hebrew.CharacterBox(3).Top, 0.1f);
        hebrew.Text = latin.Text + hebrew.Text;
        // The joined text has three lines against two, hence 1.5, and its middle line mixes both
        // fonts.
        Assert.Equal(latin.LaidOutSize.Y * 1.5f, hebrew.LaidOutSize.Y, 0.1f);
    }

    [Fact]
    public void ACharacterThatNoFontHasIsToldOnce()
    {
        TextBlock text = new() { Text = "\U0010FFFD \U0010FFFE", Size = 20 };
        // Even without a glyph the characters must take up room.
        Assert.True(text.Measure().X > 10);
        new TextBlock { Text = "\U0010FFFC" }.Measure();
        // Three different characters in two blocks lead to one message in the whole run.
        Assert.Single(run.Host.Logged, static entry => entry.Message.Contains("No font"));
    }
}
