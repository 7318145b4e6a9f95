using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Desktop;

/// <summary>Draws with the graphics card.</summary>
public sealed unsafe class OpenGLScreen : Screen
{
    private const uint Rgba8 = 0x8058;
    private const int StencilBits = 8;
    /// <summary>Milliseconds for which the card keeps a picture that is no longer drawn.</summary>
    private const long KeptUnused = 3000;
    private static readonly string[] programs = ["llvmpipe", "softpipe", "SwiftShader", "GDI Generic", "Basic Render"];

    private readonly SDL_GLContextState* gl;
    private readonly GRContext context;
    private readonly delegate* unmanaged<uint> resetStatus;
    private GRBackendRenderTarget target;

    public OpenGLScreen(int width, int height) : base(width, height, PrepareWindow())
    {
        gl = SDL_GL_CreateContext(Window);
        if (gl != null)
        {
            // By itself the drawing library finds the functions only where the window system is X11, Windows or macOS.
            using GRGlInterface functions = GRGlInterface.Create() ?? GRGlInterface.CreateOpenGl(static name => SDL_GL_GetProcAddress(name));
            if (functions != null) context = GRContext.CreateGl(functions);
        }
        if (context == null)
        {
            string reason = SDL_GetError();
            Dispose();
            throw new StartException($"OpenGL does not work here: {reason}");
        }
        resetStatus = (delegate* unmanaged<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatus");
        SDL_GL_SetSwapInterval(1);
    }

    /// <summary>Whether there is any sign of a graphics card. Knowing it first spares loading the program that stands in for one.</summary>
    public static bool HasCard { get; } =
        !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri") || File.Exists("/dev/nvidiactl") || File.Exists("/dev/dxg");

    /// <summary>Whether a program plays the graphics card here. Drawing in memory is many times faster then.</summary>
    public bool IsSlow
    {
        get
        {
            const uint renderer = 0x1F01;
            var getString = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString");
            string name = getString == null ? null : Marshal.PtrToStringUTF8((nint)getString(renderer));
            return name != null && Array.Exists(programs, program => name.Contains(program, StringComparison.OrdinalIgnoreCase));
        }
    }

    public override bool Show()
    {
        context.Flush();
        context.PurgeUnusedResources(KeptUnused);
        return SDL_GL_SwapWindow(Window) && !context.IsAbandoned && (resetStatus == null || resetStatus() == 0);
    }

    public override void Dispose()
    {
        DropSurface();
        target?.Dispose();
        context?.Dispose();
        if (gl != null) SDL_GL_DestroyContext(gl);
        base.Dispose();
    }

    protected override SKSurface CreateSurface(int width, int height)
    {
        target?.Dispose();
        target = new GRBackendRenderTarget(width, height, 0, StencilBits, new GRGlFramebufferInfo(0, Rgba8));
        return SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    private static SDL_WindowFlags PrepareWindow()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, 1);
        return SDL_WindowFlags.SDL_WINDOW_OPENGL;
    }
}
