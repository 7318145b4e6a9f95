using System.Numerics;

namespace Game.Physics.Visuals;

/// <summary>A place on the inner edge of a rail, and the way from there to its outer edge.</summary>
internal readonly record struct RailPoint(Vector2 Inner, Vector2 Outwards)
{
    public Vector2 At(float depth) => Inner + Outwards * depth;
}

/// <summary>
/// The course of a rail around any outline. Its inner edge keeps the outline's corners, its outer edge rounds them.
/// Lengths are those of the drawing, whose y runs down.
/// </summary>
internal sealed class RailLine
{
    public const float CushionWidth = 18, Width = 42, Middle = Width / 2;
    /// <summary>How far the points of a stretch lie apart, at most.</summary>
    public const float Step = 1;

    // An outline that turns by less than this at a point is a curve there, and no corner.
    private const float CosineOfCorner = 0.94f;

    private readonly Vector2[] noses;
    private readonly List<RailPoint> points = [];

    /// <param name="outline">The cushions' noses without the mouths of the pockets, clockwise.</param>
    public RailLine(IEnumerable<Vector2> outline)
    {
        noses = [.. outline.Distinct()];
        InnerEdge = Around(CushionWidth);
        for (int i = 0; i < noses.Length; i++)
        {
            Vector2 start = InnerEdge[i], end = InnerEdge[(i + 1) % noses.Length], before = Outwards(i - 1), outwards = Outwards(i);
            float turn = MathF.Atan2(Vector2.Cross(before, outwards), Vector2.Dot(before, outwards)), length = Vector2.Distance(start, end);
            for (float angle = 0; angle < turn; angle += Step / Middle) points.Add(new(start, Vector2.Transform(before, Matrix3x2.CreateRotation(angle))));
            for (float way = 0; way < length; way += Step) points.Add(new(Vector2.Lerp(start, end, way / length), outwards));
        }
    }

    public Vector2[] InnerEdge { get; }

    /// <summary>The outline, moved outwards.</summary>
    public Vector2[] Around(float distance) => [.. noses.Select((nose, i) =>
    {
        Vector2 before = Outwards(i - 1), after = Outwards(i);
        return nose + (before + after) * distance / (1 + Vector2.Dot(before, after));
    })];

    /// <summary>The stretch of the rail that passes a place, as far as it stays within reach of it.</summary>
    public RailPoint[] StretchNear(Vector2 place, float reach)
    {
        int nearest = Enumerable.Range(0, points.Count).MinBy(DistanceAt), first = nearest, last = nearest;
        while (DistanceAt(first - 1) < reach && nearest - first < points.Count / 2) first--;
        while (DistanceAt(last + 1) < reach && last - nearest < points.Count / 2) last++;
        return [.. Enumerable.Range(first, last - first + 1).Select(PointAt)];

        RailPoint PointAt(int index) => points[PlaneMath.NegativeMod(index, points.Count)];
        float DistanceAt(int index) =>
            MathF.Min(Vector2.Distance(PointAt(index).At(Middle), place), Vector2.Distance(PointAt(index).Inner, place) + Middle / 3);
    }

    /// <summary>Places in the middle of the rail that divide each side into equal parts of about a length.</summary>
    /// <param name="length">Measured along the cushion.</param>
    /// <param name="endsSide">Whether a side ends at a point of the outline although there is no corner.</param>
    public IEnumerable<Vector2> DivideSides(float length, Func<Vector2, bool> endsSide)
    {
        int[] ends = [.. Enumerable.Range(0, noses.Length).Where(i => Vector2.Dot(Outwards(i - 1), Outwards(i)) < CosineOfCorner || endsSide(noses[i]))];
        for (int side = 0; side < ends.Length; side++)
        {
            int first = ends[side], end = side + 1 < ends.Length ? ends[side + 1] : ends[0] + noses.Length;
            float whole = Enumerable.Range(first, end - first).Sum(i => Edge(i).Length());
            int parts = (int)MathF.Round(whole / length);
            for (int part = 1; part < parts; part++) yield return MiddleAfter(first, whole * part / parts);
        }
    }

    private Vector2 MiddleAfter(int nose, float way)
    {
        for (; way > Edge(nose).Length(); nose++) way -= Edge(nose).Length();
        return Nose(nose) + Vector2.Normalize(Edge(nose)) * way + Outwards(nose) * (CushionWidth + Middle);
    }

    private Vector2 Nose(int index) => noses[PlaneMath.NegativeMod(index, noses.Length)];
    private Vector2 Edge(int index) => Nose(index + 1) - Nose(index);
    private Vector2 Outwards(int edge) => Vector2.Normalize(new(Edge(edge).Y, -Edge(edge).X));
}
