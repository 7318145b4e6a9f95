using System.Numerics;
using Engine.Drawing;
using Game.Physics.Cushions;

namespace Game.Physics.Visuals;

/// <summary>
/// Draws a table of any outline around its cushions and pockets, so that the picture shows just what the balls will meet:
/// cloth, cushions, blocks, rails with their brass and sights, and the leather rings. The pockets are holes.
/// </summary>
internal sealed class TableDrawing
{
    // All lengths are those of the pictures it is made of.
    public const float PixelsPerUnit = 900f / 254;
    /// <summary>The width of a pocket with its leather ring, in its radii.</summary>
    public const float RingSize = 2.125f;

    /// <summary>Four tables away from the middle. A point that was put beyond would take the drawing for ever.</summary>
    private const float Furthest = 1000;
    private const float NoseWidth = 5, ShadowDrop = 16, Margin = 20, SightDistance = 112.5f, PlateReach = 22;
    // The hole's share of the ring's radius, and a little of the leather, whose like lies below and hides the cut.
    private const float HoleShare = 0.76f;
    private const string Cream = "#FFF4DF", Brass = "#F2B84B", LitBrass = "#FFDB8A", DarkBrass = "#C68A24";

    private readonly RailLine rail;
    private readonly (Vector2 Center, float Radius)[] rings;
    private readonly (Vector2[] Corners, BlockLook Look)[] blocks;
    private readonly Vector2[] spots;
    private readonly Vector2 size;
    private readonly Rectangle area;
    private readonly string bed, cushions;

    /// <param name="table">Its cushions and pockets, and the blocks below it.</param>
    /// <param name="outline">The cushion around the table before the pockets were cut into it.</param>
    /// <param name="spots">Places to mark. The head string runs through the first.</param>
    public TableDrawing(TableProperties table, IReadOnlyList<Vector2> outline, IEnumerable<Vector2> spots)
    {
        rail = new RailLine(outline.Select(ToPixels));
        rings = [.. table.GetPockets().Select(static pocket => (ToPixels(pocket.Position), pocket.Radius * RingSize / 2 * PixelsPerUnit))];
        blocks = [.. table.GetComponentsInChildren<BlockLook>()
            .Select(static look => (look.GetComponent<Cushion>().GetPoints().Select(ToPixels).ToArray(), look))];
        this.spots = [.. spots.Select(ToPixels)];
        area = BoundsOf([.. outline.Select(ToPixels)]);
        size = 2 * (new Vector2(Margin) + rail.InnerEdge.Select(static corner => Vector2.Abs(corner) + new Vector2(RailLine.Width))
            .Concat(rings.Select(static ring => Vector2.Abs(ring.Center) + new Vector2(ring.Radius))).Aggregate(Vector2.Max));
        bed = SvgSheet.Path(rail.InnerEdge);
        cushions = SvgSheet.Path(table.GetCushions()[0].Segments.Select(static segment => ToPixels(segment.PointA)));
    }

    /// <summary>The cloth on the bed and over the cushions. It is grey: its material gives it the colour.</summary>
    public byte[] DrawCloth() => Draw(sheet =>
    {
        // It reaches a little under the rails, or the floor would shine through the seam.
        string covered = SvgSheet.Path(rail.Around(RailLine.CushionWidth + 2));
        sheet.Fill(covered, "#8B8B8B");
        sheet.Within(covered, () =>
        {
            sheet.Line(cushions, "#FFFFFF", NoseWidth);
            sheet.Fill(cushions, Lamplight(sheet, "stop-color='#F7F7F7'", "stop-color='#DEDEDE'", "stop-color='#ABABAB'"));
        });
    });

    /// <summary>All that lies on the cloth or around it.</summary>
    public byte[] DrawFrame() => Draw(sheet =>
    {
        sheet.Within(bed, () =>
        {
            DrawSheenAndMarks(sheet);
            foreach ((Vector2[] corners, BlockLook look) in blocks) DrawBlock(sheet, corners, look);
        });
        sheet.Within(sheet.Edge + bed, () =>
        {
            DrawRails(sheet);
            foreach ((Vector2 center, float radius) in rings) DrawPlate(sheet, center, radius);
        });
        foreach (Vector2 sight in rail.DivideSides(SightDistance, place => IsNearPocket(place, PlateReach)))
            if (!IsNearPocket(sight, 2 * PlateReach)) sheet.Picture(Pictures.Get("sight"), sight, new(16));
        foreach ((Vector2 center, float radius) in rings) sheet.Picture(Pictures.Get("pocket"), center, new(2 * radius));
    });

    private byte[] Draw(Action<SvgSheet> draw)
    {
        SvgSheet sheet = new(size);
        sheet.Within(sheet.Edge + string.Concat(rings.Select(static ring => SvgSheet.Circle(ring.Center, ring.Radius * HoleShare))), () => draw(sheet));
        return sheet.Finish();
    }

    /// <summary>A paint that changes from below the lamp, over halfway, to the ends of the table.</summary>
    private string Lamplight(SvgSheet sheet, string middle, string halfway, string ends)
    {
        Vector2 center = area.Center - new Vector2(0, 0.03f * area.Height), reach = area.Size * new Vector2(0.64f, 0.72f);
        sheet.Write($"""
            <defs><radialGradient id='lamp' gradientUnits='userSpaceOnUse' cx='0' cy='0' r='1'
              gradientTransform='translate({center.X} {center.Y}) scale({reach.X} {reach.Y})'>
              <stop offset='0' {middle}/><stop offset='0.45' {halfway}/><stop offset='1' {ends}/>
            </radialGradient></defs>
            """);
        return "url(#lamp)";
    }

    /// <summary>What is paler than the cloth's own colour.</summary>
    private void DrawSheenAndMarks(SvgSheet sheet)
    {
        sheet.Within(sheet.Edge + cushions, () => sheet.Line(cushions, "#FFFFFF", NoseWidth, 0.14f));
        sheet.Within(cushions, () =>
        {
            sheet.Fill(cushions, Lamplight(sheet, White("0.12"), White("0.04"), White("0")));
            if (spots is [Vector2 head, ..]) sheet.Line(SvgSheet.Path([head with { Y = -size.Y }, head with { Y = size.Y }]), Cream, 1, 0.22f);
            foreach (Vector2 spot in spots) sheet.Fill(SvgSheet.Circle(spot, 4.5f), Cream, 0.35f);
        });

        static string White(string opacity) => $"stop-color='#FFFFFF' stop-opacity='{opacity}'";
    }

    /// <summary>Its picture as often as that fits along it, a lit edge, and the shadow of its height.</summary>
    private static void DrawBlock(SvgSheet sheet, Vector2[] corners, BlockLook look)
    {
        string outline = SvgSheet.Path(corners);
        Rectangle bounds = BoundsOf(corners);
        bool isUpright = bounds.Height > bounds.Width + 1;
        Vector2 whole = isUpright ? new(bounds.Height, bounds.Width) : bounds.Size, along = isUpright ? Vector2.UnitY : Vector2.UnitX;
        int count = Math.Max(1, (int)MathF.Round(whole.X / whole.Y * look.Picture.Rect.Height / look.Picture.Rect.Width));
        Vector2 piece = whole with { X = whole.X / count };

        sheet.Group("transform='translate(5 9)'", () => sheet.Fill(outline, "#06161A", 0.35f));
        sheet.Within(outline, () =>
        {
            for (int i = 0; i < count; i++) sheet.Picture(look.Picture, bounds.Center + along * piece.X * (i - (count - 1) / 2f), piece, isUpright ? 90 : 0);
            sheet.Line(outline, look.Rim, 3);
        });
    }

    /// <summary>The table's shadow, and the wood from its lit outer edge to its dark inner one.</summary>
    private void DrawRails(SvgSheet sheet)
    {
        sheet.Group($"transform='translate(0 {ShadowDrop})'", () => sheet.Line(bed, "#5A1F1C", RailLine.Width, 0.42f, isRound: true));
        sheet.Line(bed, "#9C673F", RailLine.Width, isRound: true);
        sheet.Line(bed, "#7A4A2B", RailLine.Width - 4.8f, isRound: true);
        sheet.Line(bed, "#643A21", 8.6f);
    }

    /// <summary>The brass that holds a pocket. It bends as the rail does, and goes around a pocket that reaches beyond it.</summary>
    private void DrawPlate(SvgSheet sheet, Vector2 center, float radius)
    {
        RailPoint[] stretch = rail.StretchNear(center, radius + PlateReach);
        if (stretch.Length < 2 * PlateReach / RailLine.Step) return;

        bool bulges = stretch.Any(point => Vector2.Distance(point.At(RailLine.Width), center) < radius - 1);
        if (bulges) sheet.Fill(SvgSheet.Circle(center, radius + 8), LitBrass);
        sheet.Fill(Band(stretch, -1, RailLine.Width, 8), DarkBrass);
        sheet.Fill(Band(stretch[1..^1], 4.5f, RailLine.Width, 8), Brass);
        sheet.Fill(Band(stretch[5..^5], RailLine.Width - 5, RailLine.Width, 2), LitBrass);
        if (bulges) sheet.Fill(SvgSheet.Circle(center, radius + 3), Brass);
        foreach (RailPoint end in new[] { stretch[11], stretch[^12] }) sheet.Fill(SvgSheet.Circle(end.At(RailLine.Middle), 3.4f), DarkBrass);
    }

    /// <summary>The part of a stretch of rail between two depths, with its four corners cut off.</summary>
    private static string Band(RailPoint[] stretch, float inner, float outer, int cut)
    {
        RailPoint[] body = stretch[cut..^cut];
        float bevel = cut * RailLine.Step;
        return SvgSheet.Path([
            stretch[0].At(inner + bevel), stretch[0].At(outer - bevel), .. body.Select(point => point.At(outer)),
            stretch[^1].At(outer - bevel), stretch[^1].At(inner + bevel), .. body.Reverse().Select(point => point.At(inner))]);
    }

    private bool IsNearPocket(Vector2 place, float distance) => rings.Any(ring => Vector2.Distance(ring.Center, place) < ring.Radius + distance);

    private static Rectangle BoundsOf(Vector2[] points) => Rectangle.FromEdges(points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max));

    private static Vector2 ToPixels(Vector2 place)
    {
        Vector2 drawn = Vector2.Clamp(place, new(-Furthest), new(Furthest)) * PixelsPerUnit;
        return drawn with { Y = -drawn.Y };
    }
}
