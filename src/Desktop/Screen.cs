using Engine.Drawing;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Desktop;

/// <summary>A window and a way to draw in it.</summary>
public abstract unsafe class Screen : IDisposable
{
    private const string Title = "One Old Cue";

    private SKSurface surface;
    private SKSizeI surfaceSize;

    protected Screen(int width, int height, SDL_WindowFlags flags)
    {
        Window = SDL_CreateWindow(Title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (Window == null) throw new StartException($"No window could be opened: {SDL_GetError()}");
        SDL_SetWindowMinimumSize(Window, 320, 180);
    }

    public SDL_Window* Window { get; private set; }

    /// <inheritdoc cref="Engine.Hosting.Host.Damage"/>
    public virtual Damage Damage => null;

    /// <summary>Opens a window that draws with the graphics card, or in memory where there is none or it does not work.</summary>
    public static Screen Open(Renderer renderer, int width, int height)
    {
        if (renderer == Renderer.Gl || renderer == Renderer.Auto && OpenGLScreen.HasCard)
        {
            try
            {
                OpenGLScreen screen = new(width, height);
                if (renderer == Renderer.Gl || !screen.IsSlow) return screen;
                screen.Dispose();
            }
            catch (StartException fault) when (renderer == Renderer.Auto)
            {
                Console.Error.WriteLine($"{fault.Message} Drawing in memory instead.");
            }
        }
        return new MemoryScreen(width, height);
    }

    /// <summary>The canvas for the next frame, as large as the window; null while that has no area.</summary>
    public SKCanvas Begin(int width, int height)
    {
        if (width < 1 || height < 1) return null;
        SKSizeI size = new(width, height);
        if (surface == null || surfaceSize != size)
        {
            DropSurface();
            surface = CreateSurface(width, height) ?? throw new StartException($"No picture of {width}x{height} pixels could be made.");
            surfaceSize = size;
        }
        return surface.Canvas;
    }

    /// <summary>Puts the frame in the window. False means that the graphics card is lost and a new screen is needed.</summary>
    public abstract bool Show();

    /// <summary>Saves what was drawn since <see cref="Begin"/> as a PNG.</summary>
    public void Save(string file)
    {
        using SKImage picture = surface.Snapshot();
        using SKData data = picture.Encode(SKEncodedImageFormat.Png, 100);
        using FileStream stream = File.Create(file);
        data.SaveTo(stream);
    }

    public virtual void Dispose()
    {
        DropSurface();
        if (Window != null) SDL_DestroyWindow(Window);
        Window = null;
    }

    protected abstract SKSurface CreateSurface(int width, int height);

    protected void DropSurface()
    {
        surface?.Dispose();
        surface = null;
    }
}
