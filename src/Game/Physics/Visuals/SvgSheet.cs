using System.Globalization;
using System.Numerics;
using System.Text;
using Engine.Content;
using Engine.Drawing;

namespace Game.Physics.Visuals;

/// <summary>A drawing that is being written. Its origin lies in its middle.</summary>
internal sealed class SvgSheet
{
    private readonly StringBuilder svg = new();
    private int clips;

    public SvgSheet(Vector2 size)
    {
        Edge = Path([-size / 2, new(size.X / 2, -size.Y / 2), size / 2, new(-size.X / 2, size.Y / 2)]);
        Write($"""<svg xmlns="http://www.w3.org/2000/svg" width="{size.X}" height="{size.Y}" viewBox="{-size.X / 2} {-size.Y / 2} {size.X} {size.Y}">""");
    }

    /// <summary>The path around the whole sheet. With it, a clip keeps what lies outside the other paths.</summary>
    public string Edge { get; }

    public static string Path(IEnumerable<Vector2> corners) =>
        $"M{string.Join('L', corners.Select(static corner => Text($"{corner.X:0.##} {corner.Y:0.##}")))}z";

    public static string Circle(Vector2 center, float radius) =>
        Text($"M{center.X - radius} {center.Y}a{radius} {radius} 0 1 0 {2 * radius} 0a{radius} {radius} 0 1 0 {-2 * radius} 0z");

    public void Fill(string path, string paint, float opacity = 1) => Write($"<path d='{path}' fill='{paint}' fill-opacity='{opacity}'/>");

    /// <summary>Paints as far as a distance to both sides of a path.</summary>
    public void Line(string path, string paint, float distance, float opacity = 1, bool isRound = false) => Write($"""
        <path d='{path}' fill='none' stroke='{paint}' stroke-opacity='{opacity}' stroke-width='{2 * distance}'
          stroke-linejoin='{(isRound ? "round" : "miter")}'/>
        """);

    /// <summary>Places one of the game's pictures.</summary>
    public void Picture(Sprite picture, Vector2 center, Vector2 size, float degrees = 0)
    {
        Vector2 scale = size / picture.Rect.Size, half = picture.Rect.Size / 2;
        Group(Text($"transform='translate({center.X} {center.Y}) rotate({degrees}) scale({scale.X} {scale.Y}) translate({-half.X} {-half.Y})'"),
            () => svg.Append(WithoutProlog(ContentFiles.ReadText($"pictures/{picture.Name}.svg"))));
    }

    /// <summary>Draws only where an odd number of the paths lie over one another.</summary>
    public void Within(string paths, Action draw)
    {
        Write($"<defs><clipPath id='clip{++clips}'><path clip-rule='evenodd' d='{paths}'/></clipPath></defs>");
        Group($"clip-path='url(#clip{clips})'", draw);
    }

    public void Group(string attributes, Action draw)
    {
        svg.Append($"<g {attributes}>");
        draw();
        svg.Append("</g>");
    }

    public void Write(FormattableString text) => svg.Append(Text(text));

    public byte[] Finish() => Encoding.UTF8.GetBytes(svg.Append("</svg>").ToString());

    /// <summary>Drawing programs put lines before a picture that may stand only at the top of a file.</summary>
    private static string WithoutProlog(string file) => file[Math.Max(0, file.IndexOf("<svg", StringComparison.Ordinal))..];

    /// <summary>Writes numbers as drawings have them, whatever the player's language.</summary>
    private static string Text(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
