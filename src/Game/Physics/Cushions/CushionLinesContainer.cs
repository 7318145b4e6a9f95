/*
 * Lays a grid over the cushion segments and answers from it what a line could touch and whether an
 * area is free. The constructor fills the cells once, through FillCells, and they stay as they
 * are. VisitItemsInLine picks the cells along a line and hands their content to a visitor through
 * VisitCell and VisitPoint, which compare walk numbers to skip what this walk has already met.
 * IsOpenAround only checks whether the cells near a point are empty.
 */
using System.Numerics;
using Engine.Drawing;

namespace Game.Physics.Cushions;

/// <summary>
/// A grid over the cushions. Each cell lists the segments that pass within one ball radius of it, so that a walk along
/// the path of a ball's centre meets everything the ball could touch.
/// </summary>
public sealed class CushionLinesContainer
{
    /// <summary>
    /// Widens the margin by 0.01 percent, so that rounding does not drop a segment that lies
    /// exactly one radius from a cell.
    /// </summary>
    private const float RadiusEpsilonMultiplier = 1.0001f;
    private const int MaxDivisions = 1000;

    private readonly (int Start, int End)[] lines;
    private readonly Vector2[] points;
    private readonly CushionSegment[] segments;
    private readonly int[][] cells;
    // The number of the last walk that met a line or a point: each is reported once a walk.
    private readonly int[] visitedLines, visitedPoints;
    private int walk;

    public CushionLinesContainer(IReadOnlyList<Vector2> points, IReadOnlyList<(int Start, int End)> lines, float smallestCell, float radius)
    {
        this.points = [.. points];
        this.lines = [.. lines];
        segments = Array.ConvertAll(this.lines, line => new CushionSegment(this.points[line.Start], this.points[line.End]));
        visitedLines = new int[lines.Count];
        visitedPoints = new int[points.Count];
        LinesRadius = radius;

        float margin = radius * RadiusEpsilonMultiplier;
        // Aggregate throws on an empty sequence, so without points the grid is laid around the
        // origin.
        Vector2 min = (points.Count == 0 ? default : points.Aggregate(Vector2.Min)) - new Vector2(margin);
        Vector2 max = (points.Count == 0 ? default : points.Aggregate(Vector2.Max)) + new Vector2(margin);
        Bounds = new Rectangle(min, Vector2.Max(max - min, new Vector2(smallestCell)));
        Divisions = (CountDivisions(Bounds.Width), CountDivisions(Bounds.Height));
        DivisionSize = new Vector2(Bounds.Width / Divisions.X, Bounds.Height / Divisions.Y);
        cells = FillCells(margin);

        // Rounding down keeps a cell from being shorter than smallestCell: a length of 10 with
        // cells of 3 gives 3 divisions of about 3.33. Past 1000 divisions the cells grow instead.
        int CountDivisions(float length) => (int)Math.Clamp(MathF.Floor(length / smallestCell), 1, MaxDivisions);
    }

    /// <summary>The grid over a table's cushions.</summary>
    public static CushionLinesContainer Create(IReadOnlyList<CushionDefinition> cushions, float smallestCell, float radius)
    {
        List<Vector2> points = [];
        List<(int, int)> lines = [];
        foreach (CushionDefinition cushion in cushions)
        {
            // Consecutive lines share a point index, and the closing corner is stored again at the
            // end: 4 segments give 4 lines and 5 points.
            points.Add(cushion.Segments[0].PointA);
            foreach (LineSegment segment in cushion.Segments)
            {
                lines.Add((points.Count - 1, points.Count));
                points.Add(segment.PointB);
            }
        }
        return new CushionLinesContainer(points, lines, smallestCell, radius);
    }

    public Rectangle Bounds { get; }
    public (int X, int Y) Divisions { get; }
    public Vector2 DivisionSize { get; }
    /// <summary>The largest ball radius that the grid serves.</summary>
    public float LinesRadius { get; }
    public IReadOnlyList<Vector2> Points => points;
    public IReadOnlyList<(int Start, int End)> Lines => lines;

    /// <summary>Hands over each segment, and each end of one, that a line could come near. Only one walk runs at a time.</summary>
    public void VisitItemsInLine<TVisitor>(Vector2 start, Vector2 end, ref TVisitor visitor) where TVisitor : struct, ICushionVisitor
    {
        int firstX = GetXIndex(MathF.Min(start.X, end.X)), lastX = GetXIndex(MathF.Max(start.X, end.X));
        int firstY = GetYIndex(MathF.Min(start.Y, end.Y)), lastY = GetYIndex(MathF.Max(start.Y, end.Y));
        // The line's box lies wholly beside the grid, whose edge already includes the margin, so
        // there is nothing to meet.
        if (lastX < 0 || lastY < 0 || firstX >= Divisions.X || firstY >= Divisions.Y) return;

        // Within a single row or column the line passes through each cell between its ends, so the
        // rectangle test can be spared. This must be decided before clamping: columns -1 to 0
        // clamp to one column, yet the line may run through only some of its rows.
        bool takesAll = firstX == lastX || firstY == lastY;
        (firstX, lastX) = (Math.Max(firstX, 0), Math.Min(lastX, Divisions.X - 1));
        (firstY, lastY) = (Math.Max(firstY, 0), Math.Min(lastY, Divisions.Y - 1));
        // Raising the number makes all earlier marks stale without clearing the arrays. They start
        // at 0 and the first walk is 1, so nothing counts as met beforehand.
        walk++;
        for (int x = firstX; x <= lastX; x++)
        {
            for (int y = firstY; y <= lastY; y++)
            {
                int[] cell = cells[x + y * Divisions.X];
                if (cell.Length > 0 && (takesAll || PlaneMath.LineIntersectsRect(start, end, GetBounds(x, y)))) VisitCell(cell, ref visitor);
            }
        }
    }

    /// <summary>Whether no cushion comes within a ball's radius of any point that is this close to the given one.</summary>
    public bool IsOpenAround(Vector2 point, float distance)
    {
        // Tests the square around the point, not the circle, and whole cells at that. A true
        // answer is therefore firm for radii up to LinesRadius, while false only means that a
        // cushion may be near. Beside the grid the loops do not run, and the answer is true.
        int firstX = Math.Max(GetXIndex(point.X - distance), 0), lastX = Math.Min(GetXIndex(point.X + distance), Divisions.X - 1);
        int firstY = Math.Max(GetYIndex(point.Y - distance), 0), lastY = Math.Min(GetYIndex(point.Y + distance), Divisions.Y - 1);
        for (int y = firstY; y <= lastY; y++)
        {
            for (int x = firstX; x <= lastX; x++)
            {
                if (cells[x + y * Divisions.X].Length > 0) return false;
            }
        }
        return true;
    }

    /// <summary>The area of a cell.</summary>
    public Rectangle GetBounds(int x, int y) => new(Bounds.X + x * DivisionSize.X, Bounds.Y + y * DivisionSize.Y, DivisionSize.X, DivisionSize.Y);

    private void VisitCell<TVisitor>(int[] cell, ref TVisitor visitor) where TVisitor : struct, ICushionVisitor
    {
        foreach (int line in cell)
        {
            // A long segment is listed in several cells, so the walk may come upon it again.
            if (visitedLines[line] == walk) continue;
            visitedLines[line] = walk;
            visitor.VisitSegment(in segments[line]);
            VisitPoint(lines[line].Start, ref visitor);
            VisitPoint(lines[line].End, ref visitor);
        }
    }

    private void VisitPoint<TVisitor>(int point, ref TVisitor visitor) where TVisitor : struct, ICushionVisitor
    {
        if (visitedPoints[point] == walk) return;
        visitedPoints[point] = walk;
        visitor.VisitPoint(points[point]);
    }

    private int[][] FillCells(float margin)
    {
        List<int>[] filled = new List<int>[Divisions.X * Divisions.Y];
        for (int line = 0; line < lines.Length; line++)
        {
            Vector2 start = points[lines[line].Start], end = points[lines[line].End];
            // The segment's box, grown by the margin, limits the search; the capsule test then
            // drops cells in the box that a slanted segment passes too far away.
            Vector2 min = Vector2.Min(start, end) - new Vector2(margin), max = Vector2.Max(start, end) + new Vector2(margin);
            int lastX = Math.Min(GetXIndex(max.X), Divisions.X - 1), lastY = Math.Min(GetYIndex(max.Y), Divisions.Y - 1);
            for (int x = Math.Max(GetXIndex(min.X), 0); x <= lastX; x++)
            {
                for (int y = Math.Max(GetYIndex(min.Y), 0); y <= lastY; y++)
                {
                    if (PlaneMath.CapsuleIntersectsRect(start, end, margin, GetBounds(x, y))) (filled[x + y * Divisions.X] ??= []).Add(line);
                }
            }
        }
        // Cells that no segment reached are still null here and become empty arrays, so the walks
        // can read Length without a null check.
        return Array.ConvertAll(filled, cell => cell?.ToArray() ?? []);
    }

    /// <summary>
    /// Floor comes before the cast because a cast alone rounds towards zero: half a cell left of
    /// the grid must give -1, not column 0.
    /// </summary>
    private int GetXIndex(float x) => (int)MathF.Floor((x - Bounds.X) / DivisionSize.X);
    private int GetYIndex(float y) => (int)MathF.Floor((y - Bounds.Y) / DivisionSize.Y);
}
