/*
 * Tests the order and the isolation of callbacks in the event dispatcher. Most subscribers come
 * from Hear, which writes a name and the published number into the heard list, so comparing that
 * list checks both who was called and when.
 */
using Engine.Tests;
using Game.Core;
using Xunit;

namespace Game.Tests.Core;

public class EventDispatcherTests
{
    private readonly EventDispatcher<string, int> dispatcher = new();
    private readonly List<string> heard = [];

    [Fact]
    public void AFaultStopsNobodyElse()
    {
        using TestRun game = new();
        dispatcher.AddSubscriber("pot", (_, _) => throw new InvalidOperationException("deaf"));
        dispatcher.AddSubscriber("pot", Hear("second"));
        dispatcher.Publish("pot", 8);
        Assert.Equal(["second 8"], heard);
        Assert.Contains("deaf", Assert.Single(game.Errors));
    }

    [Fact]
    public void ASubscriberKeepsItsPlaceWithItsLatestCallback()
    {
        dispatcher.AddSubscriber("pot", Hear("old"), "a");
        dispatcher.AddSubscriber("pot", Hear("b"), "b");
        // Subscribing again under "a" swaps the callback but keeps the place before "b".
        dispatcher.AddSubscriber("pot", Hear("new"), "a");
        dispatcher.Publish("pot", 1);
        dispatcher.RemoveSubscriber("pot", "a");
        // By now "a" is gone already; removing it once more must do no harm.
        dispatcher.RemoveSubscriber("a");
        dispatcher.Publish("pot", 2);
        Assert.Equal(["new 1", "b 1", "b 2"], heard);
    }

    [Fact]
    public void ChangesDuringAPublishCountFromTheNextOne()
    {
        dispatcher.AddSubscriber("pot", (_, number) =>
        {
            dispatcher.RemoveSubscriber("later");
            dispatcher.AddSubscriber("pot", Hear("newcomer"), "newcomer");
            // The inner publish already sees the changes, so the newcomer hears 2; the outer one
            // then goes on with its old list, and "later" still hears 1. The condition keeps the
            // publishing from going round without end.
            if (number == 1) dispatcher.Publish("pot", 2);
        });
        dispatcher.AddSubscriber("pot", Hear("later"), "later");
        dispatcher.Publish("pot", 1);
        Assert.Equal(["newcomer 2", "later 1"], heard);
    }

    [Fact]
    public void NoArgumentsArriveAsOneEmpty()
    {
        object[] received = null;
        EventDispatcher bus = new();
        bus.AddSubscriber("pot", (_, arguments) => received = arguments);
        bus.Publish("pot");
        // The subscriber gets an array holding a single null, not an empty array or null itself.
        Assert.Equal([null], received);
    }

    private Action<string, int> Hear(string who) => (_, number) => heard.Add($"{who} {number}");
}
