/*
 * Lays out text widgets from one inline template and checks what ends up on screen: shared font
 * sizes, a struck-out number, growing dots and shortened thousands. xUnit makes a new instance for
 * each test case, so each has its own InterfaceRun, closed by Dispose. Show instantiates the
 * template under that run's canvas, frames are then run so that the widgets can do their work, and
 * Find fetches a component by its object's name.
 */
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Interface;
using Engine.Objects;
using Engine.Tests.Interface;
using Game.UI.Texts;
using Xunit;

namespace Game.Tests.UI;

public sealed class TextWidgetTests : IDisposable
{
    private readonly InterfaceRun run = new(("templates/Texts.json", """
        { "size": [600, 300], "FontSizeEqualizer": { "labels": ["#Short", "#Long"], "minSize": 10, "maxSize": 60 },
          "children": [
            { "name": "Short", "size": [200, 80], "Label": { "text": "Go", "autoSize": true } },
            { "name": "Long", "size": [200, 80], "Label": { "text": "A good deal longer", "wrap": false, "autoSize": true } },
            { "name": "Price", "size": [400, 80], "Label": { "text": "only 1,200 now" } },
            { "name": "Line", "pivot": [0, 0], "Image": {}, "Strikethrough": { "startGraphic": "#Price", "endGraphic": "#Price",
              "startCharacterOffset": 5, "endCharacterOffset": 4, "overrideY": false, "lineHeight": 6 } },
            { "name": "Busy", "Label": { "text": "Loading" }, "TextWithEllipsisAnimation": { "frequency": 0.1 } }
          ] }
        """));

    [Fact]
    public void LabelsOfOneGroupGetTheSizeThatFitsTheLongest()
    {
        Transform texts = Show();
        run.Frames(3);
        float size = Find<Label>(texts, "Long").LaidOutFontSize;
        // Staying below maxSize 60 shows that the long text forced the size down, and the far
        // shorter label must follow it.
        Assert.InRange(size, 10, 59);
        Assert.Equal(size, Find<Label>(texts, "Short").LaidOutFontSize);
    }

    [Fact]
    public void ALineCrossesTheCharactersItIsMeantFor()
    {
        Transform texts = Show();
        run.Frames(3);
        Label price = Find<Label>(texts, "Price");
        // In "only 1,200 now" offset 5 is the "1". The end offset counts from the back: 13 - 4 =
        // 9, the last "0" of the number.
        Rectangle first = price.CharacterBox(5), last = price.CharacterBox(9);
        UIRect line = (UIRect)texts.Find("Line");
        Assert.Equal(new Vector2(last.Right - first.Left, 6), line.Size);
        // With pivot [0, 0] the position is a corner, so it lies half the line height, 6 / 2 = 3,
        // off the characters' centre.
        Assert.Equal(new Vector3(first.Left, first.Center.Y - 3, 0), line.LocalPosition);
    }

    [Fact]
    public void DotsComeOneByOne()
    {
        Transform texts = Show();
        List<string> seen = [];
        for (int i = 0; i < 33; i++)
        {
            run.Frame();
            string now = Find<Label>(texts, "Busy").Text;
            // Only changes are kept, so the number of frames each text stays does not matter.
            if (seen.Count == 0 || seen[^1] != now) seen.Add(now);
        }
        Assert.Equal(["Loading", "Loading.", "Loading..", "Loading...", "Loading", "Loading."], seen);
    }

    /// <summary>
    /// Below 1000 the number stays as it is. Above, at most two decimals remain: 1.999 rounds to 2,
    /// without trailing zeros.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1000, "1K")]
    [InlineData(1250, "1.25K")]
    [InlineData(1999, "2K")]
    [InlineData(-5, "-5")]
    public void ThousandsAreWrittenInShort(int number, string text) => Assert.Equal(text, number.KiloFormat());

    public void Dispose() => run.Dispose();

    private Transform Show() => EngineObject.Instantiate(Templates.Get("Texts"), run.Canvas.Transform).Transform;
    private static T Find<T>(Transform texts, string name) where T : class => texts.Find(name).GetComponent<T>();
}
