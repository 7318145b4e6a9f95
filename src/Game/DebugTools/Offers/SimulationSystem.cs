/*
 * Holds the graph's nodes and links and handles the pointer for them. Initialize has to come
 * first, as it stores the PromoSystem that drawing needs and adds missing nodes; Refresh then
 * derives links and known events from the nodes. DrawNodes and ProcessEvents work on the same
 * lists, with selectedNode and draggingDrawable carrying a press over to later events.
 */
using System.Numerics;
using Engine.Immediate;
using Game.Promotions;
using Game.Promotions.Offers;
using Game.Promotions.Triggers;

namespace Game.DebugTools.Offers;

/// <summary>What can be dragged about in the graph.</summary>
public interface IDrawable
{
    void AddOffset(Vector2 offset);
}

/// <summary>Offers as a graph: a node for each, and a link wherever one's trigger publishes an event that another's waits for.</summary>
public sealed class SimulationSystem : DataAsset
{
    [Field] private List<OfferConfig> offers = [];
    /// <summary>The places of the first offers, in their order. The others get a node when they are loaded.</summary>
    [Field] private List<SimulationNode> nodes = [];

    private PromoSystem promoSystem;
    private SimulationNode selectedNode;
    private IDrawable draggingDrawable;

    public IReadOnlyList<SimulationNode> Nodes => nodes;
    public IReadOnlyList<SimulationLink> LinkedTriggers { get; private set; } = [];
    /// <summary>All that the offers publish or wait for.</summary>
    public IReadOnlyList<string> KnownEvents { get; private set; } = [];

    public void Initialize(PromoSystem system)
    {
        promoSystem = system;
        promoSystem.LoadStateWithConfiguration(offers);
        // With 3 placed nodes and 5 offers, the last two offers get nodes; a second call adds
        // none. Math.Min keeps the range valid when there are more nodes than offers.
        nodes.AddRange(offers[Math.Min(nodes.Count, offers.Count)..].Select(static offer => new SimulationNode(offer)));
    }

    public void Refresh()
    {
        // Each ordered pair is tried, a node with itself included, so an offer's triggers can be
        // linked to one another.
        LinkedTriggers = [.. from source in nodes from target in nodes from link in FindLinks(source, target) select link];
        KnownEvents = [.. nodes.SelectMany(static node => node.TriggerConfigs)
            .SelectMany(static trigger => trigger.OnActivateEvents.Concat(AwaitedBy(trigger))).Distinct()];
    }

    public void DrawNodes(Gui gui, Vector2 offset)
    {
        foreach (SimulationNode node in nodes) node.Draw(gui, offset, promoSystem, node == selectedNode);
        foreach (SimulationLink link in LinkedTriggers) link.Draw(gui, offset);
    }

    public void OffsetNodes(Vector2 offset) => nodes.ForEach(node => node.AddOffset(offset));

    /// <summary>Selects and drags.</summary>
    public void ProcessEvents(Gui gui, Vector2 offset)
    {
        switch (gui.Event.Kind)
        {
            case GuiEventKind.PointerDown:
                // Rect is in graph coordinates, so the view's offset is taken off the pointer's
                // position.
                Vector2 point = gui.Event.Position - offset;
                selectedNode = nodes.Find(node => node.Rect.Contains(point));
                // Nodes go before links. A press on neither clears both selection and drag.
                draggingDrawable = selectedNode ?? (IDrawable)LinkedTriggers.FirstOrDefault(link => link.Rect.Contains(point));
                break;
            case GuiEventKind.PointerDrag when draggingDrawable != null:
                draggingDrawable.AddOffset(gui.Event.Delta);
                // Marks the drag as used, so that the view does not move as well.
                gui.UseEvent();
                break;
            case GuiEventKind.PointerUp:
                draggingDrawable = null;
                break;
        }
    }

    /// <summary>
    /// A trigger that publishes A and B and one that awaits B and C give one link, with B. Pairs
    /// without a common event give none.
    /// </summary>
    private static IEnumerable<SimulationLink> FindLinks(SimulationNode source, SimulationNode target) =>
        from start in source.TriggerConfigs
        from end in target.TriggerConfigs
        let matches = start.OnActivateEvents.SelectMany(published => AwaitedBy(end).Where(awaited => awaited == published)).ToArray()
        where matches.Length > 0
        select new SimulationLink(source, start, target, end, matches);

    private static List<string> AwaitedBy(TriggerConfig trigger) => trigger is TriggerOnEventConfig onEvent ? onEvent.ActivationEventInfo.EventsNames : [];
}
