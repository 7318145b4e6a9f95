using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Desktop;

/// <summary>Draws with the graphics card.</summary>
public sealed unsafe class OpenGLScreen : Screen
{
    private const uint Rgba8 = 0x8058;
    private const int StencilBits = 8;

    private readonly SDL_GLContextState* gl;
    private readonly GRContext context;
    private readonly delegate* unmanaged<uint> resetStatus;
    private GRBackendRenderTarget target;

    public OpenGLScreen(int width, int height) : base(width, height, PrepareWindow())
    {
        gl = SDL_GL_CreateContext(Window);
        if (gl != null)
        {
            using GRGlInterface functions = GRGlInterface.Create();
            if (functions != null) context = GRContext.CreateGl(functions);
        }
        if (context == null)
        {
            string reason = SDL_GetError();
            Dispose();
            throw new ScreenException($"OpenGL does not work here: {reason}");
        }
        resetStatus = (delegate* unmanaged<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatus");
        SDL_GL_SetSwapInterval(1);
    }

    public override bool Show()
    {
        context.Flush();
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
