/*
 * Draws one offer as a box whose rows are its triggers. The layout comes from the offer's
 * configuration, while the colour and the row texts come from the live offer, looked up by name at
 * each Draw. TriggerConfigs and TriggersOf must therefore list the kinds in the same order, or
 * links would meet the wrong rows. Positions are in graph coordinates; the view's offset is added
 * only for drawing.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Immediate;
using Game.Promotions;
using Game.Promotions.Offers;
using Game.Promotions.Triggers;

namespace Game.DebugTools.Offers;

/// <summary>An offer in the graph, coloured by its state, with a row for each trigger.</summary>
[Fields]
public sealed class SimulationNode : IDrawable
{
    public const string InterruptedStyle = "flow node 1";

    private const float Width = 200, SideMargin = 5, TopMargin = 30, BotMargin = 5, TriggerHeight = 30;

    [Field] private OfferConfig offerRef;
    [Field] private Vector2 position = new(500, 500);

    public SimulationNode() { }
    public SimulationNode(OfferConfig offer) => offerRef = offer;

    /// <summary>
    /// Three triggers give a height of 30 + 3 * 30 + 5 = 125.
    /// </summary>
    public Rectangle Rect => new(position, new(Width, TopMargin + TriggerHeight * TriggerConfigs.Count + BotMargin));

    public List<TriggerConfig> TriggerConfigs => Present(
        offerRef.StartTriggerConfig, offerRef.BadgeEndTriggerConfig, offerRef.WakeUpTriggerConfig, offerRef.InterruptTriggerConfig,
        offerRef.ResumeTriggerConfig, offerRef.PopupTriggerConfig, offerRef.ResetTriggerConfig, offerRef.KillTriggerConfig);

    public static string StyleOf(OfferState state) => state switch
    {
        OfferState.NotStarted => "flow node 0",
        OfferState.WaitStartTrigger => "flow node 4",
        OfferState.Active => "flow node 2",
        OfferState.WaitWakeUpTrigger => "flow node 5",
        _ => "flow node 6",
    };

    public void AddOffset(Vector2 offset) => position += offset;

    public void Draw(Gui gui, Vector2 offset, PromoSystem promoSystem, bool isSelected)
    {
        Offer offer = promoSystem.GetOffer(offerRef.OfferName);
        // An offer that is not found fails the pattern too, so it gets the interrupted style and,
        // below, no rows.
        string style = offer is { InterruptPromotion: false } ? StyleOf(offer.OfferState) : InterruptedStyle;
        Vector2 corner = position + offset;
        gui.Box(new(corner, Rect.Size), offerRef.OfferName, isSelected ? style + " on" : style);
        if (offer == null) return;
        foreach ((int row, Trigger trigger) in TriggersOf(offer).Index())
        {
            Rectangle place = new(corner.X + SideMargin, corner.Y + TopMargin + TriggerHeight * row, Width - 2 * SideMargin, TriggerHeight);
            gui.Box(place, Describe(trigger), "NodeRow");
        }
    }

    /// <summary>Where a link meets a trigger's row.</summary>
    public Vector2 TriggerPosition(TriggerConfig trigger, bool rightSide)
    {
        int row = TriggerConfigs.IndexOf(trigger);
        // The middle of the row: for row 1 on the right, x is 200 - 5 = 195 and y is 30 + 30 * 1.5
        // = 75 from the node's corner.
        if (row >= 0) return position + new Vector2(rightSide ? Width - SideMargin : SideMargin, TopMargin + TriggerHeight * (row + 0.5f));
        Log.Error("Trigger not found");
        return Vector2.Zero;
    }

    private static List<Trigger> TriggersOf(Offer offer) => Present(
        offer.StartTrigger, offer.BadgeEndTrigger, offer.WakeUpTrigger, offer.InterruptTrigger,
        offer.ResumeTrigger, offer.PopupTrigger, offer.ResetTrigger, offer.KillTrigger);

    /// <summary>
    /// OfType drops nulls, so an offer that lacks a trigger has no gap in its rows.
    /// </summary>
    private static List<T> Present<T>(params T[] items) where T : class => [.. items.OfType<T>()];

    /// <summary>
    /// Event triggers are matched first and show counts, whatever their time. For the rest, a
    /// negative TimeOfNextActivation shows PromoClock.None in place of a date.
    /// </summary>
    private static string Describe(Trigger trigger) => trigger.Config.Name + trigger switch
    {
        TriggerOnEvent onEvent => $" (evtCount: {onEvent.Count} | activations: {onEvent.NumActivations} )",
        { TimeOfNextActivation: >= 0 and var time } => $" (time: {PromoClock.DateOf(time)} )",
        _ => $" (time: {PromoClock.None} )",
    };
}
