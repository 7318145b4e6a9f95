/*
 * Draws a simulation of the offers in immediate mode and lets the user move its time. On each pass
 * OnGui draws the graph, then the panel and legend over it, hands the chosen time to PromoSystem,
 * and only then passes pointer events to the graph. The panel's controls return their new values
 * at once, so startTimestamp, currentTimestamp and endTimestamp hold the state between passes.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Immediate;
using Game.Promotions;
using Game.Promotions.Offers;

namespace Game.DebugTools.Offers;

/// <summary>The offers' graph, under a panel that moves their clock and posts events. The clock goes back only with "Reset".</summary>
public sealed class DebugNodeView : GuiView
{
    private const float Padding = 10, PanelHeight = 100, RowHeight = 20;

    [Field] private SimulationSystem simulation;
    // Now, and two months on, unless told.
    [Field] private long startTimestamp, endTimestamp;

    private readonly GUIPopup popup = new();
    private long currentTimestamp;
    private Vector2 offset;

    protected override void Begin()
    {
        if (startTimestamp == 0) startTimestamp = PromoClock.Now;
        if (endTimestamp == 0) endTimestamp = PromoClock.SecondsOf(Clock.LocalNow.AddMonths(2));
        currentTimestamp = startTimestamp;
        // Initialize makes the missing nodes, from which Refresh then finds links and events.
        simulation.Initialize(PromoSystem.Instance);
        simulation.Refresh();
    }

    protected override void OnGui(Gui gui)
    {
        Rectangle window = new Rectangle(Vector2.Zero, gui.Size).Grown(-Padding);
        gui.Box(window, style: "flow background");
        simulation.DrawNodes(gui, offset);
        gui.Box(window with { Height = PanelHeight });
        DrawTimes(gui, (int)window.Width - 10);
        DrawActions(gui, ((int)window.Width - 10) / 4);
        DrawLegend(gui);
        PromoSystem.Instance.SetCurrentTimestamp(currentTimestamp, force: false);

        // Events with the pointer over the panel stop here, so that moving the slider there leaves
        // the graph alone.
        if (gui.Event.Position.Y <= PanelHeight) return;
        simulation.ProcessEvents(gui, offset);
        // Meant for drags that ProcessEvents did not use for a node or link; these move the whole
        // view.
        if (gui.Event.Kind == GuiEventKind.PointerDrag) offset += gui.Event.Delta;
    }

    private void DrawTimes(Gui gui, int width)
    {
        // The slider gets what the two dates leave. At a width of 790 it runs from 165 to 650, and
        // the end date from 655 to 805.
        int between = width - 300;
        startTimestamp = DrawDate(gui, new(15, 15, 145, RowHeight), startTimestamp);
        currentTimestamp = (long)gui.Slider(new(165, 15, between - 5, RowHeight), currentTimestamp, startTimestamp, endTimestamp);
        endTimestamp = DrawDate(gui, new(165 + between, 15, 150, RowHeight), endTimestamp);
    }

    private void DrawActions(Gui gui, int quarter)
    {
        currentTimestamp = DrawDate(gui, Quarter(0), currentTimestamp);
        gui.Tint = new(1, 0.5f, 0.5f);
        if (gui.Button(Quarter(1), "Reset")) Reset();
        gui.Tint = Color.White;
        IReadOnlyList<string> events = simulation.KnownEvents;
        int selectedEvent = popup.Draw(gui, Quarter(2), events, "OffsetDropDown", "flow background", "TE DropField");
        // The button stands first so that it is drawn even with no events; the count then guards
        // the index.
        if (gui.Button(Quarter(3) with { Width = quarter }, "Post") && events.Count > 0) PromoEventDispatcher.PublishPromoEvent(events[selectedEvent]);

        Rectangle Quarter(int number) => new(15 + number * quarter, 40, quarter - 5, RowHeight);
    }

    private static void DrawLegend(Gui gui)
    {
        OfferState[] states = Enum.GetValues<OfferState>();
        foreach ((int row, OfferState state) in states.Index()) gui.Box(Row(row), state.ToString(), SimulationNode.StyleOf(state));
        gui.Box(Row(states.Length), "Interrupted", SimulationNode.InterruptedStyle);

        static Rectangle Row(int number) => new(20, 120 + 24 * number, 110, 22);
    }

    /// <summary>What cannot be read as a date becomes the earliest there is.</summary>
    private static long DrawDate(Gui gui, Rectangle place, long timestamp) =>
        PromoClock.SecondsOf(DateTime.TryParse(gui.TextField(place, $"{PromoClock.DateOf(timestamp)}"), out DateTime date) ? date : DateTime.MinValue);

    private void Reset()
    {
        currentTimestamp = startTimestamp;
        PromoSystem.Instance.Reset();
        // Loads the offers' configuration again. Nodes are not doubled, and links keep their
        // places because Refresh is not called.
        simulation.Initialize(PromoSystem.Instance);
    }
}
