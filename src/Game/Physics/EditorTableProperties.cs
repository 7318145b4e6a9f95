/*
 * Builds a table's physical cushions and pockets from the components below it. Either getter
 * triggers FindPhysicsObjects, which does the work once and fills both lists; later calls return
 * the same lists, even if the components have changed since.
 */
using System.Numerics;
using Game.Physics.Cushions;

namespace Game.Physics;

/// <summary>A designed table: the cushions below it, cut by the cutters below it, and the pockets.</summary>
public sealed class EditorTableProperties : TableProperties
{
    private List<CushionDefinition> definitions;
    private List<Pocket> pockets;

    public override IReadOnlyList<CushionDefinition> GetCushions()
    {
        FindPhysicsObjects();
        return definitions;
    }

    public override IReadOnlyList<Pocket> GetPockets()
    {
        FindPhysicsObjects();
        return pockets;
    }

    public override Vector2 GetHeadSpot() => Vector2.Zero;
    public override Vector2 GetCenterSpot() => Vector2.Zero;
    public override Vector2 GetFootSpot() => Vector2.Zero;

    private void FindPhysicsObjects()
    {
        // A non-null list marks the work as done, for the pockets too.
        if (definitions != null) return;
        definitions = [];
        List<CushionCutter> cutters = GetComponentsInChildren<CushionCutter>();
        foreach (Cushion cushion in GetComponentsInChildren<Cushion>())
        {
            IReadOnlyList<Vector2> points = cushion.GetPoints();
            // Each cutter works on what the one before it left, so a single cushion can lose a
            // piece to several pockets.
            foreach (CushionCutter cutter in cutters) points = cutter.CutPoints(points);
            // CushionDefinition throws when it gets no points, so a cushion that was cut away
            // entirely is logged and skipped.
            if (points.Count > 0) definitions.Add(new CushionDefinition(points));
            else Log.Error($"The cutters of table \"{Name}\" leave nothing of its cushion \"{cushion.Name}\". It is left out.");
        }

        // A pocket's outline is known only now that all cushions are cut.
        pockets = [];
        foreach (VisualPocket pocket in GetComponentsInChildren<VisualPocket>())
        {
            // The representation is refreshed before it is read, so that it can follow the
            // finished cuts.
            pocket.UpdateRepresentation();
            pockets.Add(pocket.PocketRepresentation);
        }
    }
}
