/*
 * Draws the table's grid, cushions, pockets and spawn areas, and lines from balls to their
 * candidate pockets. Draw is the entry: it needs a table with physics, and then two separate
 * variables decide on the pocket lines and on the layout. The settings switch the parts of the
 * layout one by one. Nearly all strokes pass through Outline, which refills one shared Polyline,
 * while filled cells go straight to the painter. Update works beside this, and hides the keyhole
 * masks while the layout is shown.
 */
using System.Numerics;
using Engine.Drawing;
using Game.Matches;
using Game.Matches.TargetPockets;
using Game.Physics;
using Game.Physics.Cushions;
using Game.Shot;
using Game.Variables;

namespace Game.DebugTools.Overlays;

/// <summary>Draws over a running match what its table is made of, and which pockets suit the balls.</summary>
public sealed partial class TableEditorView : WorldRenderer
{
    private const float LineWidth = 0.4f, GridWidth = 0.1f;
    private const int CirclePoints = 100;

    private static readonly Color red = new(1, 0, 0), cyan = new(0, 1, 1);

    [Field] private TableEditorSettings settings;
    [Field] private TableVariable currentTable;
    [Field] private BoolVariable showTableLayout, showConvenientPocketsDebug;

    /// <summary>
    /// Shared by all strokes and released in Teardown. Its contents last only until the next call
    /// of Outline.
    /// </summary>
    private readonly Polyline line = new();

    /// <summary>
    /// A fixed square from -1000 to 1000 on both axes, not worked out from the table; anything
    /// drawn further out lies outside the stated bounds.
    /// </summary>
    protected override Rectangle LocalBounds => new(-1000, -1000, 2000, 2000);

    protected override void Draw(Painter painter)
    {
        Table table = currentTable.Value;
        if (table == null || table.TablePhysics == null) return;
        if (showConvenientPocketsDebug.Value) DrawConvenientPockets(painter);
        // The pocket lines come before this check, so they can be shown without the layout.
        if (!showTableLayout.Value) return;
        DrawGrid(painter, table);
        if (settings.DrawOriginalPhysics) DrawOriginalTable(painter, settings.OriginalPhysicsLineColor);
        DrawCushions(painter, table.TableProperties);
        DrawPockets(painter, table.TableProperties);
        if (settings.DrawSpawnBallsRadius) DrawSpawnAreas(painter, table);
        // The pattern also fails on null, so without a cue nothing of the aim is drawn.
        if (MatchVariables.Instance.CurrentCue.Value is Cue { IsActiveAndEnabled: true } cue) DrawAim(painter, table, cue.Aim);
    }

    protected override void Update()
    {
        if (settings.UseKeyholeMask) return;
        // Set to the opposite of the layout variable on each update, so the masks come back once
        // the layout is hidden.
        foreach (KeyholeMeshGenerator mask in Loaded.All<KeyholeMeshGenerator>())
            if (mask.SceneObject.IsActiveInHierarchy) mask.Enabled = !showTableLayout.Value;
    }

    protected override void Teardown() => line.Dispose();

    private void DrawGrid(Painter painter, Table table)
    {
        foreach (Rectangle cell in CellsOf(table.TableProperties.Container))
        {
            if (settings.DrawPhysicsGrid) Outline(painter, Shapes.Corners(cell), settings.PhysicsGridColor, GridWidth);
            // Only the ball's position counts: a ball that overlaps a neighbouring cell does not
            // mark that one. With the setting off, the balls are not searched at all.
            if (settings.DrawBallGridPosition && table.TablePhysics.Balls.Any(ball => ball.SceneObject.IsActive && cell.Contains(ball.Position)))
                painter.DrawRectangle(cell, settings.BallGridPositionColor);
        }
    }

    /// <summary>
    /// Takes its shape from StandardTableShape alone, so it stays the same whichever table is
    /// current.
    /// </summary>
    private void DrawOriginalTable(Painter painter, Color color)
    {
        Outline(painter, StandardTableShape.Outline, color);
        foreach (Pocket pocket in StandardTableShape.Pockets) Outline(painter, Shapes.Circle(pocket.Position, pocket.Radius, CirclePoints), color);
    }

    private void DrawCushions(Painter painter, TableProperties table)
    {
        if (settings.DrawCushionLine)
            foreach (Cushion cushion in table.GetComponentsInChildren<Cushion>()) Outline(painter, cushion.GetPoints(), settings.CushionLineColor);
        // Only PointA of each segment is taken. The stroke to the next PointA stands for the
        // segment, and closing the outline stands for the last one, which holds as long as the
        // segments join end to end.
        if (settings.DrawPhysicsLine)
            foreach (CushionDefinition cushion in table.GetCushions())
                Outline(painter, cushion.Segments.Select(static segment => segment.PointA), settings.PhysicsLineColor);
    }

    private void DrawPockets(Painter painter, TableProperties table)
    {
        if (settings.DrawAccelerationLine)
            foreach (Pocket pocket in table.GetPockets()) Outline(painter, [pocket.Position, pocket.AcceleratePosition], settings.AccelerationLineColor);
        foreach (CushionCutter cutter in table.GetComponentsInChildren<CushionCutter>())
        {
            if (settings.DrawCutterLines) Outline(painter, cutter.GetCorners(), settings.CutterLinesColor);
            if (settings.DrawCutterLines && cutter.BorderPoints.Count > 0) Outline(painter, cutter.BorderPoints, red);
            if (cutter is KeyholeCushionCutter keyhole) DrawKeyhole(painter, keyhole);
        }
    }

    private void DrawKeyhole(Painter painter, KeyholeCushionCutter keyhole)
    {
        if (settings.DrawKeyholePolygon) Outline(painter, keyhole.GetCutPolygon(), settings.KeyholePolygonColor);
        KeyholeMouth mouth = new(keyhole);
        // The mouth can be drawn only if there are exactly two intersections; with any other
        // number, the helpers are skipped as well.
        if (mouth.IntersectPoints is not [Vector2 left, Vector2 right]) return;
        if (settings.KeyholeCutLine) Outline(painter, [left, right], mouth.SameLength ? cyan : red);
        if (!settings.KeyholeRotationHelpers) return;
        // From the middle of the mouth to the straight position: ends at (0, 0) and (2, 4) start
        // the line at (1, 2).
        Outline(painter, [(left + right) / 2, mouth.StraightPosition], cyan);
        Outline(painter, [keyhole.Transform.Position.AsVector2(), mouth.StraightPosition], red);
    }

    /// <summary>
    /// Balls without a spawner, with spawning switched off, or already spawned fail the pattern and
    /// get no circle.
    /// </summary>
    private void DrawSpawnAreas(Painter painter, Table table)
    {
        foreach (Ball ball in table.TablePhysics.Balls)
            if (ball.GetComponent<BallSpawner>() is { SpawnBall: true, HasSpawned: false } spawner)
                Outline(painter, Shapes.Circle(ball.Position, spawner.SpawnRadius, settings.SpawnBallsRadiusPoints), settings.SpawnBallsRadiusColor);
    }

    private void DrawConvenientPockets(Painter painter)
    {
        TargetPocketSystem system = GameplayService.Instance.TargetPocket;
        // Candidates are drawn only once the turn is prepared and a first target pocket exists.
        if (!MatchVariables.Instance.TurnPrepared.Value || system.GetTargetPocket(PocketSelection.First) == null) return;
        foreach (TargetPocketData candidate in system.Candidates)
        {
            // The colour depends on the ball's path to the cue ball, so all lines of one candidate
            // share it, whichever pocket they lead to.
            Color color = candidate.BallHasFreePathToCueBall ? settings.TargetPocketsConvenientColor : settings.TargetPocketsInconvenientColor;
            foreach (VisualPocket pocket in candidate.VisualPockets)
                Outline(painter, [candidate.Ball.Position, pocket.PocketRepresentation.AimPosition], color);
        }
    }

    /// <summary>
    /// Goes through y within x: 2 by 3 divisions give (0, 0), (0, 1), (0, 2), then (1, 0). It is
    /// lazy, so the bounds are asked for again on each pass.
    /// </summary>
    private static IEnumerable<Rectangle> CellsOf(CushionLinesContainer grid) =>
        Enumerable.Range(0, grid.Divisions.X).SelectMany(x => Enumerable.Range(0, grid.Divisions.Y).Select(y => grid.GetBounds(x, y)));

    /// <summary>
    /// The points must not come from line.Points itself, which is emptied before they are read.
    /// </summary>
    private void Outline(Painter painter, IEnumerable<Vector2> points, Color color, float width = LineWidth)
    {
        line.Points.Clear();
        line.Points.AddRange(points);
        // Two points make a plain stroke, which closing would only retrace; three or more make a
        // closed shape.
        line.IsClosed = line.Points.Count > 2;
        painter.DrawPolyline(line, width, color);
    }
}
