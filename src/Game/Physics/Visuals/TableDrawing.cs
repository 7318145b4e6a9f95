using System.Globalization;
using System.Numerics;
using System.Text;
using Engine.Content;
using Engine.Drawing;
using Game.Physics.Cushions;

namespace Game.Physics.Visuals;

/// <summary>
/// Draws a table around its cushions and pockets, so that the picture shows just what the balls will meet: cloth, cushions,
/// blocks of planks, rails with their brass and sights, and the leather rings. The pockets are holes.
/// </summary>
internal sealed class TableDrawing
{
    // All lengths are those of the pictures it is made of.
    public const float PixelsPerUnit = 900f / 254;
    private const float CushionWidth = 18, NoseWidth = 5, RailWidth = 42, Frame = CushionWidth + RailWidth;
    private const float PlankWidth = 15;
    private const float ShadowDrop = 16, Margin = 20;
    // The hole's share of the pocket picture, and a little of the leather, whose like lies below and hides the cut.
    private const float HoleShare = 0.38f;

    private readonly StringBuilder svg = new();
    private readonly List<CushionDefinition> cushions = [], blocks = [];
    private readonly IReadOnlyList<Pocket> pockets;
    private readonly Vector2 nose;
    private readonly float pocketSize;

    /// <param name="area">Width and height of the cloth between the cushions.</param>
    /// <param name="pocketSize">Width of a pocket with its leather ring.</param>
    public TableDrawing(TableProperties table, Vector2 area, float pocketSize)
    {
        foreach (CushionDefinition cushion in table.GetCushions()) (IsBlock(cushion) ? blocks : cushions).Add(cushion);
        pockets = table.GetPockets();
        nose = area * PixelsPerUnit / 2;
        this.pocketSize = pocketSize * PixelsPerUnit;
    }

    /// <summary>The cloth on the bed and over the cushions, with the table's shadow around it.</summary>
    public byte[] DrawCloth() => Draw((bed, outer) =>
    {
        Write($"<rect x=\"{-outer.X}\" y=\"{ShadowDrop - outer.Y}\" width=\"{2 * outer.X}\" height=\"{2 * outer.Y}\" rx=\"46\" fill=\"#5A1F1C\" opacity=\"0.42\"/>");
        // Its marks belong to the area between the cushions. A larger one below fills the mouths of the pockets.
        WritePart("cloth", Vector2.Zero, 0, 2 * bed);
        WritePart("cloth", Vector2.Zero, 0, 2 * nose);
        WriteCushions();
    });

    /// <summary>All that lies on the cloth or around it.</summary>
    public byte[] DrawFrame() => Draw((bed, outer) =>
    {
        for (int i = 0; i < blocks.Count; i++) WriteBlock(blocks[i], $"block{i}");
        WriteRails(bed, outer);
        WriteSights(outer);
        foreach (Pocket pocket in pockets) WritePart("pocket", ToPixels(pocket.Position), 0, new Vector2(pocketSize));
    });

    private byte[] Draw(Action<Vector2, Vector2> writeParts)
    {
        Vector2 bed = nose + new Vector2(CushionWidth), outer = nose + new Vector2(Frame), size = 2 * (outer + new Vector2(Margin));
        svg.Clear();
        Write($"<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" width=\"{size.X}\" height=\"{size.Y}\" viewBox=\"{-size.X / 2} {-size.Y / 2} {size.X} {size.Y}\">");
        WriteClips(bed, size);
        Write($"<g clip-path=\"url(#table)\">");
        writeParts(bed, outer);
        Write($"</g></svg>");
        return Encoding.UTF8.GetBytes(svg.ToString());
    }

    private void WriteClips(Vector2 bed, Vector2 size)
    {
        Write($"<defs><clipPath id=\"table\"><path clip-rule=\"evenodd\" d=\"{Box(size / 2)}");
        float hole = pocketSize * HoleShare;
        foreach (Pocket pocket in pockets)
        {
            Vector2 center = ToPixels(pocket.Position);
            Write($"M{center.X - hole} {center.Y}a{hole} {hole} 0 1 0 {2 * hole} 0a{hole} {hole} 0 1 0 {-2 * hole} 0z");
        }
        Write($"\"/></clipPath><clipPath id=\"frame\"><path clip-rule=\"evenodd\" d=\"{Box(size / 2)}{Box(bed)}\"/></clipPath>");
        Write($"<clipPath id=\"bed\"><path d=\"{Box(bed)}\"/></clipPath><clipPath id=\"cushions\"><path clip-rule=\"evenodd\" d=\"{Box(size)}");
        foreach (CushionDefinition cushion in cushions) WriteOutline(cushion);
        Write($"\"/></clipPath></defs>");
    }

    /// <summary>Cloth along every edge, lit at the nose.</summary>
    private void WriteCushions()
    {
        Write($"<g clip-path=\"url(#bed)\"><g clip-path=\"url(#cushions)\" fill=\"none\">");
        WriteEdge("#0D5D57", CushionWidth);
        WriteEdge("#3DB5A5", NoseWidth);
        Write($"</g></g>");
    }

    private void WriteEdge(string color, float width)
    {
        Write($"<path stroke=\"{color}\" stroke-width=\"{2 * width}\" d=\"");
        foreach (CushionDefinition cushion in cushions) WriteOutline(cushion);
        Write($"\"/>");
    }

    /// <summary>A landing stage: planks across its length, a lit edge, and the shadow of its height.</summary>
    private void WriteBlock(CushionDefinition block, string name)
    {
        Write($"<g clip-path=\"url(#bed)\"><defs><clipPath id=\"{name}\"><path d=\"");
        WriteOutline(block);
        Write($"\"/></clipPath></defs><path transform=\"translate(5 9)\" fill=\"#0A3F3C\" opacity=\"0.5\" d=\"");
        WriteOutline(block);
        Write($"\"/><g clip-path=\"url(#{name})\"><path fill=\"#8F5A35\" stroke=\"#C08A55\" stroke-width=\"7\" d=\"");
        WriteOutline(block);
        Write($"\"/><path stroke=\"#4E2D1B\" stroke-width=\"2\" d=\"");
        Vector2 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (LineSegment segment in block.Segments)
        {
            Vector2 point = ToPixels(segment.PointA);
            (least, most) = (Vector2.Min(least, point), Vector2.Max(most, point));
        }
        bool isLying = most.X - least.X > most.Y - least.Y;
        float start = isLying ? least.X : least.Y, length = (isLying ? most.X : most.Y) - start;
        int planks = Math.Max(1, (int)MathF.Round(length / PlankWidth));
        for (int i = 1; i < planks; i++)
        {
            float joint = start + length * i / planks;
            if (isLying) Write($"M{joint} {least.Y}V{most.Y}");
            else Write($"M{least.X} {joint}H{most.X}");
        }
        Write($"\"/></g></g>");
    }

    private void WriteOutline(CushionDefinition cushion)
    {
        char command = 'M';
        foreach (LineSegment segment in cushion.Segments)
        {
            Vector2 point = ToPixels(segment.PointA);
            Write($"{command}{point.X} {point.Y}");
            command = 'L';
        }
        svg.Append('z');
    }

    /// <summary>Blocks stand in the table: their outlines run counter-clockwise.</summary>
    private static bool IsBlock(CushionDefinition cushion)
    {
        float area = 0;
        foreach (LineSegment segment in cushion.Segments) area += PlaneMath.CalculateCrossProduct(segment.PointA, segment.PointB);
        return area > 0;
    }

    private void WriteRails(Vector2 bed, Vector2 outer)
    {
        Vector2 middle = (bed + outer) / 2;
        WritePart("rail", new(0, -middle.Y), 0, new(2 * bed.X, RailWidth));
        WritePart("rail", new(middle.X, 0), 90, new(2 * bed.Y, RailWidth));
        WritePart("rail", new(0, middle.Y), 180, new(2 * bed.X, RailWidth));
        WritePart("rail", new(-middle.X, 0), 270, new(2 * bed.Y, RailWidth));

        // Corner pockets may reach beyond the rounded corner: the brass goes around them.
        Write($"<g clip-path=\"url(#frame)\" fill=\"#F2B84B\" stroke=\"#FFDB8A\" stroke-width=\"6\">");
        foreach (Pocket pocket in pockets)
        {
            Vector2 center = ToPixels(pocket.Position);
            if (MathF.Abs(center.X) < nose.X) continue;
            Write($"<circle cx=\"{center.X}\" cy=\"{center.Y}\" r=\"{pocketSize / 2 + 5}\"/>");
        }
        Write($"</g>");

        Vector2 corner = new(92), inset = outer - corner / 2;
        WritePart("rail-corner", new(-inset.X, -inset.Y), 0, corner);
        WritePart("rail-corner", new(inset.X, -inset.Y), 90, corner);
        WritePart("rail-corner", new(inset.X, inset.Y), 180, corner);
        WritePart("rail-corner", new(-inset.X, inset.Y), 270, corner);

        Vector2 plate = new(100, RailWidth);
        foreach (Pocket pocket in pockets)
        {
            Vector2 center = ToPixels(pocket.Position);
            if (MathF.Abs(center.X) < inset.X - corner.X) WritePart("rail-plate", new(center.X, MathF.CopySign(middle.Y, center.Y)), center.Y < 0 ? 0 : 180, plate);
            else if (MathF.Abs(center.Y) < inset.Y - corner.Y) WritePart("rail-plate", new(MathF.CopySign(middle.X, center.X), center.Y), center.X < 0 ? 270 : 90, plate);
        }
    }

    private void WriteSights(Vector2 outer)
    {
        Vector2 line = outer - new Vector2(RailWidth / 2);
        for (int i = -3; i <= 3; i++)
        {
            WriteSight(new(i * nose.X / 4, line.Y));
            WriteSight(new(i * nose.X / 4, -line.Y));
            if (i is < -1 or > 1) continue;
            WriteSight(new(line.X, i * nose.Y / 2));
            WriteSight(new(-line.X, i * nose.Y / 2));
        }
    }

    private void WriteSight(Vector2 center)
    {
        foreach (Pocket pocket in pockets)
            if (Vector2.Distance(ToPixels(pocket.Position), center) < pocketSize) return;
        WritePart("sight", center, 0, new(16));
    }

    /// <summary>Places one of the game's pictures, turned clockwise about its middle.</summary>
    private void WritePart(string picture, Vector2 center, float degrees, Vector2 size)
    {
        Sprite part = Pictures.Get(picture);
        Vector2 scale = size / part.Rect.Size, half = part.Rect.Size / 2;
        Write($"<g transform=\"translate({center.X} {center.Y}) rotate({degrees}) scale({scale.X} {scale.Y}) translate({-half.X} {-half.Y})\">");
        svg.Append(ContentFiles.ReadText($"pictures/{picture}.svg")).Append("</g>");
    }

    private static Vector2 ToPixels(Vector2 place) => new(place.X * PixelsPerUnit, -place.Y * PixelsPerUnit);

    private static string Box(Vector2 half) => string.Create(CultureInfo.InvariantCulture, $"M{-half.X} {-half.Y}H{half.X}V{half.Y}H{-half.X}z");

    /// <summary>Writes numbers as drawings have them, whatever the player's language.</summary>
    private void Write(FormattableString text) => svg.Append(text.ToString(CultureInfo.InvariantCulture));
}
