/*
 * Draws the aiming aids around the cue ball. Draw calls DrawAim last, and only for a cue that is
 * active and enabled. DrawAim shows the search along the cue, the two circles that bound the
 * neutral zone and, while the aim is in its corridor, the corridor's lines. Searched collects what
 * the grid's own line search visits, so that it can be drawn afterwards.
 */
using System.Numerics;
using Engine.Drawing;
using Game.Physics;
using Game.Physics.Cushions;
using Game.Shot;

namespace Game.DebugTools.Overlays;

// What follows the cue: the cushions that are searched along it, and the zones in which it turns differently.
public sealed partial class TableEditorView
{
    private const float CorridorReach = 500;

    private void DrawAim(Painter painter, Table table, CueAim aim)
    {
        Vector2 ball = table.TablePhysics.CueBall.Position;
        CushionLinesContainer grid = table.TableProperties.Container;
        // The diagonal of the grid is long enough to leave it from any point inside: 300 by 400
        // gives 500.
        if (settings.DrawCueBallPrediction) DrawSearch(painter, grid, ball, ball + PlaneMath.PointInCircle(aim.Angle, grid.Bounds.Size.Length()));

        Outline(painter, Shapes.Circle(ball, CueAim.NeutralStart, CirclePoints), Color.White);
        Outline(painter, Shapes.Circle(ball, CueAim.NeutralEnd, CirclePoints), Color.White);
        if (!aim.IsInCorridor) return;
        Vector2 along = aim.CorridorDirection * CorridorReach, aside = PlaneMath.RotateVector(aim.CorridorDirection, 90) * CueAim.CorridorHalfWidth;
        // Sides -1, 0 and 1 give one edge, the middle and the other edge, each reaching
        // CorridorReach both ahead of the ball and behind it.
        for (int side = -1; side <= 1; side++) Outline(painter, [ball + side * aside - along, ball + side * aside + along], Color.White);
    }

    private void DrawSearch(Painter painter, CushionLinesContainer grid, Vector2 start, Vector2 end)
    {
        // These cells are found by a separate test of each rectangle, not reported by
        // VisitItemsInLine below.
        foreach (Rectangle cell in CellsOf(grid))
            if (PlaneMath.LineIntersectsRect(start, end, cell)) painter.DrawRectangle(cell, settings.CueBallPredictionColor);
        // The same colour fills the cells and may be translucent, so the line is made opaque to
        // stand out.
        Outline(painter, [start, end], settings.CueBallPredictionColor with { A = 1 });

        Searched searched = new([], []);
        grid.VisitItemsInLine(start, end, ref searched);
        foreach (CushionSegment segment in searched.Segments) Outline(painter, [segment.Start, segment.End], settings.ContactSpheresColor);
        if (!settings.DrawCueBallContactSpheres) return;
        foreach (Vector2 point in searched.Points) Outline(painter, Shapes.Circle(point, grid.LinesRadius, CirclePoints), settings.ContactSpheresColor);
    }

    /// <summary>
    /// The struct holds only references to its lists, so even a copy of it would add to the same
    /// ones.
    /// </summary>
    private readonly record struct Searched(List<CushionSegment> Segments, List<Vector2> Points) : ICushionVisitor
    {
        public void VisitSegment(in CushionSegment segment) => Segments.Add(segment);

        public void VisitPoint(Vector2 point) => Points.Add(point);
    }
}
