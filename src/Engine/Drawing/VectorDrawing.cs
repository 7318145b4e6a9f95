using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Engine.Running;
using SkiaSharp;
using Svg;
using Svg.Model;
using Svg.Skia;

namespace Engine.Drawing;

/// <summary>An SVG file whose size is known at once. It is read through on another thread, or at the latest when it is first drawn.</summary>
internal sealed partial class VectorDrawing(string name, byte[] file) : IDisposable
{
    /// <summary>What stands in for a picture that is missing or broken: nobody overlooks it.</summary>
    public static readonly byte[] Placeholder = """
        <svg xmlns="http://www.w3.org/2000/svg" width="80" height="80"><rect width="80" height="80" fill="#202020"/>
        <path d="M0 0h40v80h40V40H0z" fill="#FF00FF"/></svg>
        """u8.ToArray();

    /// <summary>No side is longer, whatever a file says.</summary>
    private const float LongestSide = 16_384;

    /// <summary>A drawing shows what it holds itself. It opens no address and no other file.</summary>
    private static readonly SvgParameters alone = new(null, null, null, new SvgDocumentLoadOptions { ProcessingMode = SvgProcessingMode.SecureStatic });

    private readonly Lock reading = new();
    private SKPicture picture;
    private bool isGone;

    public (float Width, float Height) Size { get; } = ReadSize(file);

    /// <summary>The drawing in units of its own size.</summary>
    public SKPicture Picture
    {
        get
        {
            lock (reading) return isGone ? null : picture ??= Load();
        }
    }

    public void Dispose()
    {
        lock (reading)
        {
            isGone = true;
            picture?.Dispose();
        }
    }

    private SKPicture Load()
    {
        try
        {
            if (Read(file) is { } read) return read;
            Log.Error($"The picture \"{name}\" shows nothing.");
        }
        catch (Exception fault) // the library has many for a file that it does not understand
        {
            Log.Error($"The picture \"{name}\" cannot be read. {fault.Message}");
        }
        return Read(Placeholder);
    }

    private static SKPicture Read(byte[] file)
    {
        // The library's own model of a file takes many times the memory of the picture, so nobody holds on to it.
        using MemoryStream stream = new(file);
        return new SKSvg().Load(stream, alone);
    }

    private static (float Width, float Height) ReadSize(byte[] file)
    {
        string start = Encoding.UTF8.GetString(file.AsSpan(0, Math.Min(file.Length, 2048)));
        Match size = OwnSize().Match(start);
        if (!size.Success) size = ViewBoxSize().Match(start);
        return (Read(size.Groups[1]), Read(size.Groups[2]));

        static float Read(Group group) =>
            float.TryParse(group.ValueSpan, CultureInfo.InvariantCulture, out float length) ? Math.Min(length, LongestSide) : 100;
    }

    [GeneratedRegex("<svg[^>]*?\\swidth=\"([\\d.]+)(?:px)?\"[^>]*?\\sheight=\"([\\d.]+)(?:px)?\"")]
    private static partial Regex OwnSize();

    [GeneratedRegex("<svg[^>]*?\\sviewBox=\"[\\d.-]+[ ,]+[\\d.-]+[ ,]+([\\d.]+)[ ,]+([\\d.]+)\"")]
    private static partial Regex ViewBoxSize();
}
