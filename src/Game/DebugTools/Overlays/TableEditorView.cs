using System.Numerics;
using Engine.Drawing;
using Game.Matches;
using Game.Matches.TargetPockets;
using Game.Physics;
using Game.Physics.Cushions;
using Game.Variables;

namespace Game.DebugTools.Overlays;

/// <summary>Draws over a running match what its table is made of, and which pockets suit the balls.</summary>
public sealed class TableEditorView : WorldRenderer
{
    private const float LineWidth = 0.4f, GridWidth = 0.1f;

    [Field] private TableEditorSettings settings;
    [Field] private TableVariable currentTable;
    [Field] private BoolVariable showTableLayout, showConvenientPocketsDebug;

    private readonly Polyline line = new();

    protected override Rectangle LocalBounds => new(-1000, -1000, 2000, 2000);

    protected override void Draw(Painter painter)
    {
        Table table = currentTable.Value;
        if (table == null || table.TablePhysics == null) return;
        if (showConvenientPocketsDebug.Value) DrawConvenientPockets(painter);
        if (!showTableLayout.Value) return;
        DrawGrid(painter, table);
        DrawDesign(painter, table.TableProperties);
        DrawCushions(painter, table);
        if (settings.DrawSpawnBallsRadius) DrawSpawnAreas(painter, table);
    }

    protected override void Teardown() => line.Dispose();

    private void DrawGrid(Painter painter, Table table)
    {
        CushionLinesContainer grid = table.TableProperties.Container;
        for (int x = 0; x < grid.Divisions.X; x++)
            for (int y = 0; y < grid.Divisions.Y; y++)
            {
                Rectangle cell = new(grid.Bounds.Min + new Vector2(x, y) * grid.DivisionSize, grid.DivisionSize);
                if (settings.DrawPhysicsGrid) Outline(painter, Shapes.Corners(cell), settings.PhysicsGridColor, GridWidth);
                if (settings.DrawBallGridPosition && table.TablePhysics.Balls.Any(ball => ball.SceneObject.IsActive && cell.Contains(ball.Position)))
                    painter.DrawRectangle(cell, settings.BallGridPositionColor);
            }
    }

    private void DrawDesign(Painter painter, TableProperties table)
    {
        if (settings.DrawOriginalPhysics)
            foreach (Cushion cushion in table.GetComponentsInChildren<Cushion>()) Outline(painter, cushion.GetPoints(), settings.OriginalPhysicsLineColor);
        foreach (CushionCutter cutter in table.GetComponentsInChildren<CushionCutter>())
        {
            if (cutter is KeyholeCushionCutter && settings.DrawKeyholePolygon) Outline(painter, cutter.GetCorners(), settings.KeyholePolygonColor);
            else if (settings.DrawCutterLines) Outline(painter, cutter.GetCorners(), settings.CutterLinesColor);
            if (settings.KeyholeCutLine && cutter is KeyholeCushionCutter keyhole && new KeyholeMouth(keyhole) is { IntersectPoints.Count: 2 } mouth)
                Outline(painter, mouth.IntersectPoints, mouth.SameLength ? new Color(0, 1, 1) : new Color(1, 0, 0));
        }
    }

    private void DrawCushions(Painter painter, Table table)
    {
        foreach ((Vector2 start, Vector2 end) in table.TableProperties.GetCushions().SelectMany(static cushion => cushion.Segments))
        {
            Vector2 away = new CushionSegment(start, end).Normal * table.TablePhysics.CueBall.Radius;
            if (settings.DrawCushionLine) Outline(painter, [start, end], settings.CushionLineColor);
            if (settings.DrawPhysicsLine) Outline(painter, [start + away, end + away], settings.PhysicsLineColor);
        }
    }

    private void DrawSpawnAreas(Painter painter, Table table)
    {
        foreach (Ball ball in table.TablePhysics.Balls)
            if (ball.GetComponent<BallSpawner>() is { SpawnBall: true, HasSpawned: false } spawner)
                Outline(painter, Shapes.Corners(new Rectangle(ball.Position, Vector2.Zero).Grown(spawner.SpawnRadius / 2)), settings.SpawnBallsRadiusColor);
    }

    private void DrawConvenientPockets(Painter painter)
    {
        TargetPocketSystem system = GameplayService.Instance.TargetPocket;
        if (!MatchVariables.Instance.TurnPrepared.Value || system.GetTargetPocket(PocketSelection.First) == null) return;
        foreach (TargetPocketData candidate in system.Candidates)
        {
            Color color = candidate.BallHasFreePathToCueBall ? settings.TargetPocketsConvenientColor : settings.TargetPocketsInconvenientColor;
            foreach (VisualPocket pocket in candidate.VisualPockets)
                Outline(painter, [candidate.Ball.Position, pocket.PocketRepresentation.AimPosition], color);
        }
    }

    private void Outline(Painter painter, IEnumerable<Vector2> points, Color color, float width = LineWidth)
    {
        line.Points.Clear();
        line.Points.AddRange(points);
        line.IsClosed = line.Points.Count > 2;
        painter.DrawPolyline(line, width, color);
    }
}
