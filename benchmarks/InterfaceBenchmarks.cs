using BenchmarkDotNet.Attributes;
using Engine.Interface;
using Engine.Objects;
using SkiaSharp;

/// <summary>A busy screen has to be drawn 60 times a second from memory; 200 objects have to be copied in 2 ms.</summary>
[MemoryDiagnoser]
public class InterfaceBenchmarks
{
    private BusyScreen screen;
    private SKSurface surface;
    private SceneObject panel;

    [GlobalSetup]
    public void SetUp()
    {
        screen = new();
        surface = SKSurface.Create(new SKImageInfo(1280, 720));
        for (int i = 0; i < 30; i++) screen.Frame(surface.Canvas);
        panel = BusyScreen.Add(null, 0, 0, 100, 100).SceneObject;
        for (int i = 0; i < 199; i++) BusyScreen.Add(i % 10 == 0 ? panel.Transform : panel.Transform.GetChild(i / 10), 0, 0, 10, 10).SceneObject.AddComponent<Image>();
    }

    [GlobalCleanup]
    public void CleanUp()
    {
        screen.Dispose();
        surface.Dispose();
    }

    [Benchmark]
    public void DrawBusyScreen() => screen.Frame(surface.Canvas);

    [Benchmark]
    public void CopyAndDestroy200Objects() => EngineObject.DestroyNow(EngineObject.Instantiate(panel, screen.Canvas.Transform));
}
