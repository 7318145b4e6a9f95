using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// Gathers small pictures on a few large pages. A graphics card draws many pictures from one page at once, but has to
/// be told anew for every picture that stands alone.
/// </summary>
internal sealed class PicturePages : IDisposable
{
    private const int MostPages = 4, LargestPicture = 512;

    private readonly List<PicturePage> pages = [];

    /// <summary>Copies a picture onto a page. Returns false if it is too large or all pages are full.</summary>
    public bool TryAdd(SKImage picture, out PicturePage page, out SKRectI place)
    {
        (page, place) = (null, default);
        if (picture.Width > LargestPicture || picture.Height > LargestPicture) return false;
        foreach (PicturePage open in pages)
        {
            page = open;
            if (page.TryAdd(picture, out place)) return true;
        }
        page = pages.Find(static full => full.IsMostlyUnused);
        if (page != null) page.StartAfresh();
        else if (pages.Count < MostPages) pages.Add(page = new());
        else return false;
        return page.TryAdd(picture, out place);
    }

    public void Dispose()
    {
        foreach (PicturePage page in pages) page.Dispose();
    }
}

/// <summary>A page that fills up row by row.</summary>
internal sealed class PicturePage : IDisposable
{
    private const int Width = 2048, Height = 1024, Gap = 1;

    private readonly SKSurface surface = SKSurface.Create(new SKImageInfo(Width, Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
    private readonly SKPaint replace = new() { BlendMode = SKBlendMode.Src };
    private SKImage image;
    private int x, y, rowHeight, usedPixels;

    /// <summary>Grows when the page starts afresh: what was on it before is gone.</summary>
    public int Edition { get; private set; }
    public SKImage Image => image ??= surface.Snapshot();
    public bool IsMostlyUnused => usedPixels < Width * Height / 3;

    public bool TryAdd(SKImage picture, out SKRectI place)
    {
        place = default;
        if (x + picture.Width > Width)
        {
            (x, y, rowHeight) = (0, y + rowHeight + Gap, 0);
        }
        if (y + picture.Height > Height) return false;
        place = SKRectI.Create(x, y, picture.Width, picture.Height);
        x += picture.Width + Gap;
        rowHeight = Math.Max(rowHeight, picture.Height);
        usedPixels += picture.Width * picture.Height;
        image?.Dispose();
        image = null;
        surface.Canvas.DrawImage(picture, place.Left, place.Top, SKSamplingOptions.Default, replace);
        return true;
    }

    /// <summary>Tells that a picture of this edition is no longer needed.</summary>
    public void Release(SKRectI place, int edition)
    {
        if (edition == Edition) usedPixels -= place.Width * place.Height;
    }

    public void StartAfresh()
    {
        Edition++;
        (x, y, rowHeight, usedPixels) = (0, 0, 0, 0);
        surface.Canvas.Clear();
    }

    public void Dispose()
    {
        image?.Dispose();
        replace.Dispose();
        surface.Dispose();
    }
}
