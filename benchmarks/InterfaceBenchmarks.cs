/*
 * Measures copying a tree of interface objects under the canvas of a busy screen; the copy is
 * destroyed in the same call, so each call finds the scene as the last one did.
 */
using BenchmarkDotNet.Attributes;
using Engine.Interface;
using Engine.Objects;

/// <summary>200 objects have to be copied in 2 ms.</summary>
[MemoryDiagnoser]
public class InterfaceBenchmarks
{
    private BusyScreen screen;
    private SceneObject panel;

    [GlobalSetup]
    public void SetUp()
    {
        screen = new();
        panel = BusyScreen.Add(null, 0, 0, 100, 100).SceneObject;
        // Every tenth object becomes a group under the panel and the next nine its children: 20
        // groups, 179 children and the panel make 200.
        for (int i = 0; i < 199; i++)
            BusyScreen.Add(i % 10 == 0 ? panel.Transform : panel.Transform.GetChild(i / 10), 0, 0, 10, 10).SceneObject.AddComponent<Image>();
    }

    [GlobalCleanup]
    public void CleanUp() => screen.Dispose();

    [Benchmark]
    public void CopyAndDestroy200Objects() => EngineObject.DestroyNow(EngineObject.Instantiate(panel, screen.Canvas.Transform));
}
