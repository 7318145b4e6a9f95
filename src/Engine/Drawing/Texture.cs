using Engine.Objects;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// A picture in memory: pixels, or a drawing that is turned into pixels at the size in which the screen shows it.
/// </summary>
public sealed class Texture : EngineObject
{
    /// <summary>Of a picture that somebody may hand in: a small file can hold a very large one.</summary>
    private const int MostPixels = 4096 * 4096;

    private VectorDrawing drawing;
    private List<Raster> rasters = [];

    private Texture(string name, int width, int height)
    {
        Name = name;
        Width = width;
        Height = height;
    }

    private Texture(string name, SKImage image) : this(name, image.Width, image.Height) => rasters.Add(new(image, 0, false));

    private Texture(string name, VectorDrawing drawing)
        : this(name, Math.Max(1, (int)MathF.Round(drawing.Size.Width)), Math.Max(1, (int)MathF.Round(drawing.Size.Height))) =>
        this.drawing = drawing;

    /// <summary>Held while another thread draws the texture.</summary>
    internal Lock Use { get; } = new();

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Makes a texture from rows of pixels, the top row first.</summary>
    public static Texture FromPixels(int width, int height, ReadOnlySpan<Color32> pixels, string name = "")
    {
        if (pixels.Length != width * height) throw new ArgumentException($"{width} x {height} pixels were announced, {pixels.Length} given.");
        SKImageInfo form = new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        return new(name, SKImage.FromPixelCopy(form, System.Runtime.InteropServices.MemoryMarshal.AsBytes(pixels)));
    }

    /// <summary>Makes a texture from an SVG file. Its size is the file's own; on screen it is sharp at any other.</summary>
    public static Texture FromSvg(byte[] file, string name = "")
    {
        VectorDrawing drawing = new(name, file);
        WarmUp.Read(drawing);
        return new(name, drawing);
    }

    /// <summary>Reads a PNG, JPEG or WebP file. Returns false if the bytes are no such picture, or one of too many pixels.</summary>
    public static bool TryDecode(ReadOnlySpan<byte> file, out Texture texture, string name = "")
    {
        using SKData data = SKData.CreateCopy(file);
        SKImage image = CanDecode(data) ? SKImage.FromEncodedData(data)?.ToRasterImage(true) : null;
        texture = image == null ? null : new(name, image);
        return image != null;
    }

    internal static bool CanDecode(SKData file)
    {
        using SKCodec codec = SKCodec.Create(file);
        return codec != null && (long)codec.Info.Width * codec.Info.Height <= MostPixels;
    }

    /// <summary>Shows what another texture does from now on. That one must not be used any more.</summary>
    internal void Become(Texture next)
    {
        lock (Use) (drawing, rasters, Width, Height) = (next.drawing, next.rasters, next.Width, next.Height);
    }

    public byte[] EncodeJpeg(int quality = 75) => Encode(SKEncodedImageFormat.Jpeg, quality);
    public byte[] EncodePng() => Encode(SKEncodedImageFormat.Png, 100);

    private byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        using SKData data = RasterFor(1).Image.Encode(format, quality);
        return data.ToArray();
    }

    /// <summary>The drawing behind the texture, in units of its own size; null if it only has pixels.</summary>
    internal SKPicture Drawing => drawing?.Picture;

    /// <summary>The pixels to use where one texture pixel covers <paramref name="scale"/> screen pixels.</summary>
    internal Raster RasterFor(float scale)
    {
        if (drawing == null) return rasters[0];
        int level = Raster.LevelFor(scale, Math.Max(Width, Height));
        lock (Use)
        {
            foreach (Raster raster in rasters)
                if (raster.Level == level) return raster;
            Raster made = new(Raster.Draw(drawing.Picture, Width, Height, level), level, true);
            rasters.Add(made);
            return made;
        }
    }

    internal override void TearDown()
    {
        base.TearDown();
        lock (Use)
        {
            foreach (Raster raster in rasters) raster.Dispose();
            drawing?.Dispose();
        }
    }
}
