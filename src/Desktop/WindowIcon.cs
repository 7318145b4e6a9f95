/*
 * Draws an SVG file into a 128-pixel square and gives it to the window through a short-lived SDL
 * surface; a file that is missing or cannot be loaded leaves the icon as it was.
 */
using SDL;
using SkiaSharp;
using Svg.Skia;
using static SDL.SDL3;

namespace Desktop;

/// <summary>Shows one of the game's pictures as the icon of its window.</summary>
internal static unsafe class WindowIcon
{
    private const int Side = 128;

    public static void Show(SDL_Window* window, string file)
    {
        using SKSvg drawing = new();
        if (!File.Exists(file) || drawing.Load(file) == null) return;
        using SKBitmap icon = new(new SKImageInfo(Side, Side, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        using SKSurface surface = SKSurface.Create(new SKImageInfo(Side, Side));
        SKRect bounds = drawing.Picture.CullRect;
        // The longer side sets the scale: 256 by 64 becomes 128 by 32.
        surface.Canvas.Scale(Side / Math.Max(bounds.Width, bounds.Height));
        surface.Canvas.DrawPicture(drawing.Picture);
        surface.ReadPixels(icon.Info, icon.GetPixels(), icon.RowBytes, 0, 0);
        // The surface borrows the bitmap's memory, so the bitmap must outlive it.
        SDL_Surface* pixels = SDL_CreateSurfaceFrom(Side, Side, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(window, pixels);
        SDL_DestroySurface(pixels);
    }
}
