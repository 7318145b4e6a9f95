using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using SkiaSharp;
using Svg.Skia;

namespace Engine.Drawing;

/// <summary>An SVG file whose size is known at once and which is only read through when it is first drawn.</summary>
internal sealed partial class VectorDrawing(byte[] file) : IDisposable
{
    private readonly SKSvg svg = new();

    public (float Width, float Height) Size { get; } = ReadSize(file);

    /// <summary>The drawing in units of its own size, or an empty one if the file is broken.</summary>
    public SKPicture Picture
    {
        get
        {
            if (svg.Picture != null) return svg.Picture;
            using MemoryStream stream = new(file);
            return svg.Load(stream);
        }
    }

    public void Dispose() => svg.Dispose();

    private static (float Width, float Height) ReadSize(byte[] file)
    {
        string start = Encoding.UTF8.GetString(file.AsSpan(0, Math.Min(file.Length, 2048)));
        Match size = OwnSize().Match(start);
        if (!size.Success) size = ViewBoxSize().Match(start);
        return size.Success ? (Read(size.Groups[1]), Read(size.Groups[2])) : (100, 100);

        static float Read(Group group) => float.Parse(group.ValueSpan, CultureInfo.InvariantCulture);
    }

    [GeneratedRegex("<svg[^>]*?\\swidth=\"([\\d.]+)(?:px)?\"[^>]*?\\sheight=\"([\\d.]+)(?:px)?\"")]
    private static partial Regex OwnSize();

    [GeneratedRegex("<svg[^>]*?\\sviewBox=\"[\\d.-]+[ ,]+[\\d.-]+[ ,]+([\\d.]+)[ ,]+([\\d.]+)\"")]
    private static partial Regex ViewBoxSize();
}
