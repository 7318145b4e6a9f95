/*
 * Opens the offer simulation from the debug menu for each test and works it by pointer and
 * keyboard at fixed pixel positions. Drag feeds pointer events to the host, one a frame, and Click
 * is a drag that does not move. The results are read from the PromoSystem and from the
 * simulation's nodes, and leaving with Escape must bring back the player's own offers.
 */
using System.Numerics;
using Engine.Content;
using Engine.Hosting;
using Game.DebugTools.Offers;
using Game.Promotions;
using Game.Promotions.Offers;
using Game.States;
using Xunit;

namespace Game.Tests.DebugTools;

/// <summary>Places are pixels of the test's window, which are also the units of the view.</summary>
public sealed class OfferSimulationTests : IDisposable
{
    private static readonly Vector2 sliderStart = new(170, 25), dateField = new(100, 50), reset = new(450, 50), eventList = new(780, 50), post = new(1100, 50);

    private readonly PlayedGame game = PlayedDebugMenu.OnMap();

    public OfferSimulationTests()
    {
        game.Choose("5 Screens", "Offer simulation");
        game.Play(0.2);
    }

    private static SimulationSystem Simulation => Library.Get<SimulationSystem>("OfferSimulation");

    public void Dispose() => game.Dispose();

    [Fact]
    public void TimeAndEventsMoveTheOffersAndLeaveThePlayersAlone()
    {
        SimulationLink link = Assert.Single(Simulation.LinkedTriggers);
        Assert.Equal(("AfterOneWeek", "WelcomeOver"), (link.StartTrigger.Name, link.EndTrigger.Name));
        Assert.Equal((OfferState.Active, OfferState.WaitStartTrigger), Examples);

        Drag(sliderStart, new(400, 25));
        Assert.Equal((OfferState.WaitWakeUpTrigger, OfferState.Active), Examples);
        // Pulling the slider back does not take the offers back; the reset further down does.
        Drag(new(400, 25), sliderStart);
        Assert.Equal((OfferState.WaitWakeUpTrigger, OfferState.Active), Examples);

        Click(eventList);
        game.TakePicture("offer-simulation");
        // Rows are 20 pixels high and start below the head of the list, hence the + 1: the entry
        // at index 4 is clicked 100 pixels down.
        Click(eventList + new Vector2(0, 20 * (Simulation.KnownEvents.ToList().IndexOf("ON_LEVEL_WON_16_EVENT") + 1)));
        Click(post);
        Assert.Equal(OfferState.Active, StateOf("DesertPacks"));

        Drag(sliderStart, new(1200, 25));
        Assert.Equal(OfferState.Killed, StateOf("ExampleFollowUp"));
        Click(reset);
        Assert.Equal((OfferState.Active, OfferState.WaitStartTrigger), Examples);
        Assert.Equal(Simulation.Nodes.Count, PromoSystem.Instance.Offers.Count);

        // Time is moved ahead once more, so that offers or timestamps left over from the
        // simulation would show after it is closed.
        Drag(sliderStart, new(1200, 25));
        game.PressKey(Key.Escape);
        game.PlayUntil(static () => StateIdentifiers.LoadingState.IsOpen);
        game.PlayToMap();
        Assert.Null(PromoSystem.Instance.GetOffer("ExampleWelcome"));
        Assert.Equal(OfferState.WaitStartTrigger, StateOf("DesertPacks"));
        Assert.All(PromoSystem.Instance.Offers, static offer => Assert.True(offer.CurrentTimestamp <= PromoClock.Now));
    }

    [Fact]
    public void ADateIsTypedAndNodesAreDraggedOnPannedGround()
    {
        DateTime later = PromoClock.DateOf(PromoClock.Now).AddDays(10);
        Click(dateField);
        // Thirty presses are to empty the field. The s format typed next holds whole seconds, as
        // in 2031-02-03T00:00:00, so the equality below needs a date without a fraction.
        for (int i = 0; i < 30; i++) game.PressKey(Key.Backspace);
        game.Host.Give(new(InputKind.Text, Text: $"{later:s}"));
        game.PressKey(Key.Enter);
        Assert.Equal(later, PromoClock.DateOf(PromoSystem.Instance.CurrentTimestamp));

        SimulationNode node = Simulation.Nodes[0];
        Vector2 place = node.Rect.Center, panned = new(60, 30);
        Drag(new(600, 650), new Vector2(600, 650) + panned);
        // Panning moves the ground under the view, not the node's own Rect: the node is grabbed at
        // place + panned but ends at place + (0, 300).
        Drag(place + panned, place + panned + new Vector2(0, 300));
        Assert.True(Vector2.Distance(place + new Vector2(0, 300), node.Rect.Center) < 0.1f);
    }

    private static (OfferState, OfferState) Examples => (StateOf("ExampleWelcome"), StateOf("ExampleFollowUp"));

    private static OfferState StateOf(string offer) => PromoSystem.Instance.GetOffer(offer).OfferState;

    private void Click(Vector2 place) => Drag(place, place);

    private void Drag(Vector2 from, Vector2 to)
    {
        foreach (InputEvent input in (InputEvent[])[new(InputKind.PointerDown, 0, from), new(InputKind.PointerMove, 0, to), new(InputKind.PointerUp, 0, to)])
        {
            game.Host.Give(input);
            game.Frame();
        }
    }
}
