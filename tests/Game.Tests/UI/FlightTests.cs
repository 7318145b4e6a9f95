/*
 * Plays flights of items and checks the order in which their callbacks fire. Start instantiates a
 * template under the run's canvas and starts it with callbacks that append "out", "in" or "end" to
 * heard. The tests then advance the run frame by frame and compare that list with what they
 * expect.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Tests.Interface;
using Game.UI.Flights;
using Xunit;

namespace Game.Tests.UI;

public sealed class FlightTests : IDisposable
{
    private const string Flight = """
        { "size": [0, 0], "ItemsMoveWithEmphasisAnimation": { "itemPrefab": "@Item", "startPosition": "#Start",
          "endPosition": "#End", "midPositionRandomRadius": [9, 9],
            "firstPartMovementCurve": [[0, 0], [0.2, 1]], "secondPartMovementCurve": [[0, 0], [0.2, 1]],
            "firstPartOpacityCurve": [[0, 0], [1, 1]], "secondPartOpacityCurve": [[0, 1], [1, 1]] },
          "children": [{ "name": "Start" }, { "name": "End", "position": [500, 0] }] }
        """;

    /// <summary>
    /// Replace returns the text unchanged when nothing matches, so the variants depend on these
    /// exact values staying in Flight; otherwise they become ordinary flights without any error.
    /// </summary>
    private readonly InterfaceRun run = new(
        ("templates/Item.json", """{ "size": [9, 9], "Image": {}, "ItemMoveWithEmphasis": {} }"""),
        ("templates/Flight.json", Flight),
        ("templates/FlatFlight.json", Flight.Replace("[9, 9]", "[9, 0]")),
        ("templates/LateFlight.json", Flight.Replace("[[0, 1], [1, 1]]", "[[0, 1], [0.9, 1]]")));

    private readonly List<string> heard = [];

    [Fact]
    public void ItemsLeaveAndArriveOneByOne()
    {
        ItemsMoveWithEmphasisAnimation flight = Start("Flight");
        // A start during a running flight changes nothing: the list below still shows three items
        // rather than five, and "ignored" is never heard.
        flight.StartAnimation(5, () => heard.Add("ignored"));
        run.Frames(10);
        Assert.Equal("out out", string.Join(" ", heard));
        run.Frames(60);
        Assert.Equal("out out out in in in end", string.Join(" ", heard));
        // The two children left are Start and End, so the three items have gone.
        Assert.Equal(2, flight.Transform.ChildCount);
    }

    [Fact]
    public void AStoppedFlightEndsOnce()
    {
        ItemsMoveWithEmphasisAnimation flight = Start("Flight");
        // Three frames let just the first item out before the stop.
        run.Frames(3);
        flight.StopAnimation(true);
        flight.StopAnimation(true);
        run.Frames(60);
        Assert.Equal("out end", string.Join(" ", heard));
    }

    [Theory]
    [InlineData("FlatFlight", 3)]
    [InlineData("LateFlight", 3)]
    [InlineData("Flight", 0)]
    public void AnImpossibleFlightHoldsNobodyUp(string template, int items)
    {
        // No frame runs here: a zero in the radius, an opacity curve that ends at 0.9 or a count
        // of zero must report the end within StartAnimation itself.
        Start(template, items);
        Assert.Equal(["end"], heard);
    }

    public void Dispose() => run.Dispose();

    private ItemsMoveWithEmphasisAnimation Start(string template, int items = 3)
    {
        var flight = EngineObject.Instantiate(Templates.Get(template), run.Canvas.Transform).GetComponent<ItemsMoveWithEmphasisAnimation>();
        flight.StartAnimation(items, () => heard.Add("end"), () => heard.Add("out"), () => heard.Add("in"));
        return flight;
    }
}
