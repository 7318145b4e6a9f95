using BenchmarkDotNet.Attributes;
using Desktop;
using static SDL.SDL3;

/// <summary>A busy screen has to be shown 150 times a second through OpenGL, 60 times from memory. Needs a display.</summary>
[MemoryDiagnoser]
public class WindowBenchmarks
{
    private BusyScreen game;
    private Screen screen;

    [Params(Renderer.Gl, Renderer.Memory)]
    public Renderer Renderer { get; set; }

    [GlobalSetup]
    public void SetUp()
    {
        game = new();
        screen = Screen.Open(Renderer, 1280, 720);
        if (Renderer == Renderer.Gl) SDL_GL_SetSwapInterval(0);
        for (int i = 0; i < 30; i++) ShowBusyScreen();
    }

    [GlobalCleanup]
    public void CleanUp()
    {
        game.Dispose();
        screen.Dispose();
    }

    [Benchmark]
    public void ShowBusyScreen()
    {
        game.Play();
        game.Host.Damage = screen.Damage;
        game.Frame(screen.Begin(1280, 720));
        screen.Show();
        SDL_PumpEvents();
    }
}
