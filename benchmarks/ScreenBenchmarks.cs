using BenchmarkDotNet.Attributes;
using SkiaSharp;

/// <summary>A busy screen, drawn in memory at 1280×720. While nothing changes, a frame has to stay below 16 ms and allocate nothing.</summary>
[MemoryDiagnoser]
public class ScreenBenchmarks
{
    private readonly SKSurface surface = SKSurface.Create(new SKImageInfo(1280, 720));
    private BusyScreen screen;

    [GlobalSetup]
    public void SetUp()
    {
        screen = new();
        for (int i = 0; i < 20; i++) Still();
    }

    [GlobalCleanup]
    public void CleanUp()
    {
        screen.Dispose();
        surface.Dispose();
    }

    [Benchmark]
    public void Still() => screen.Frame(surface.Canvas);

    [Benchmark]
    public void RollingBallsAndCountingScore()
    {
        screen.Play();
        Still();
    }
}
