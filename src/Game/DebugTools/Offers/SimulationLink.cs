/*
 * Shows one connection as a box of event names, with a line from the start trigger's row and
 * another to the end trigger's. The box's position is set at construction and changes only through
 * AddOffset. The line ends are asked of the nodes at each Draw, so the lines follow a dragged node
 * while the box stays.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Immediate;
using Game.Promotions.Triggers;

namespace Game.DebugTools.Offers;

/// <summary>The events by which one trigger moves another. It begins halfway between their nodes.</summary>
public sealed class SimulationLink(
    SimulationNode startNode, TriggerConfig startTrigger, SimulationNode endNode, TriggerConfig endTrigger, string[] matchedEvents) : IDrawable
{
    private const float Width = 100, SideMargin = 3, TopMargin = 10, BotMargin = 3, EventNameHeight = 20;

    private Vector2 position = (startNode.Rect.Min + endNode.Rect.Min) / 2;

    public TriggerConfig StartTrigger => startTrigger;
    public TriggerConfig EndTrigger => endTrigger;
    public IReadOnlyList<string> MatchedEvents => matchedEvents;
    /// <summary>
    /// In graph coordinates, without the view's offset. Two events give a height of 10 + 2 * 20 + 3
    /// = 53.
    /// </summary>
    public Rectangle Rect => new(position, new(Width, TopMargin + EventNameHeight * matchedEvents.Length + BotMargin));

    public void AddOffset(Vector2 offset) => position += offset;

    public void Draw(Gui gui, Vector2 offset)
    {
        Rectangle box = new(position + offset, Rect.Size);
        gui.Line(startNode.TriggerPosition(startTrigger, rightSide: true) + offset, new(box.Left, box.Center.Y), Color.White);
        gui.Line(new(box.Right, box.Center.Y), endNode.TriggerPosition(endTrigger, rightSide: false) + offset, Color.White);
        gui.Box(box, style: "flow node 0");
        foreach ((int row, string name) in matchedEvents.Index())
            gui.Box(new(box.X + SideMargin, box.Y + TopMargin + EventNameHeight * row, Width - 2 * SideMargin, EventNameHeight), name, "NodeRow");
    }
}
