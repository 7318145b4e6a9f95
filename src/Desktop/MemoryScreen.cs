/*
 * Lets Skia draw into an SDL surface in main memory and copies the changed part to the window's
 * own surface. Screen.Begin calls CreateSurface for the first frame and after each change of size;
 * Show then copies what lies within the bounds of Damage.
 */
using Engine.Drawing;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Desktop;

/// <summary>Draws in memory, for machines without a usable graphics card.</summary>
public sealed unsafe class MemoryScreen : Screen
{
    private SDL_Surface* pixels;

    public MemoryScreen(int width, int height) : base(width, height, 0)
    {
        // X11 takes pictures from memory as they are; the library would go through OpenGL all the same.
        if (SDL_GetCurrentVideoDriver() == "x11") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        if (SDL_GetWindowSurface(Window) != null) return;
        // Read before Dispose, whose calls to SDL may replace the message.
        string reason = SDL_GetError();
        Dispose();
        throw new StartException(WindowLibraries.Missing() ?? $"The window cannot show a picture: {reason}");
    }

    public override Damage Damage { get; } = new();

    public override bool Show()
    {
        SDL_Surface* shown = SDL_GetWindowSurface(Window);
        if (shown == null || pixels == null) return true;
        // The two surfaces can differ in size after the window was resized: with 1280x720 drawn
        // and 1000x800 in the window, at most 1000x720 is copied.
        SKRectI changed = SKRectI.Intersect(Damage.Bounds, SKRectI.Create(Math.Min(pixels->w, shown->w), Math.Min(pixels->h, shown->h)));
        SDL_Rect part = new() { x = changed.Left, y = changed.Top, w = changed.Width, h = changed.Height };
        if (!changed.IsEmpty && SDL_BlitSurface(pixels, &part, shown, &part)) SDL_UpdateWindowSurfaceRects(Window, &part, 1);
        return true;
    }

    public override void Dispose()
    {
        // Skia's surface draws in the memory of pixels, so it has to go first.
        DropSurface();
        SDL_DestroySurface(pixels);
        Damage.Dispose();
        base.Dispose();
    }

    protected override SKSurface CreateSurface(int width, int height)
    {
        Damage.Forget();
        SDL_DestroySurface(pixels);
        // On little-endian machines XRGB8888 lies in memory as B, G, R, X, the order that Bgra8888
        // names below.
        pixels = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        return SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque), pixels->pixels, pixels->pitch);
    }
}
