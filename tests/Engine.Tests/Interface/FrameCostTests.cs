/*
 * Checks that drawing an unchanged interface allocates next to nothing, by measuring this thread's
 * allocations over a hundred frames.
 */
using Engine.Interface;
using SkiaSharp;
using Xunit;

namespace Engine.Tests.Interface;

public class FrameCostTests
{
    [Fact]
    public void AStillScreenLeavesNoGarbage()
    {
        using InterfaceRun run = new();
        for (int i = 0; i < 300; i++)
        {
            // Twenty columns and fifteen rows, spaced wider than the rects, so that none overlap.
            UIRect rect = run.Add(x: i % 20 * 90 - 900, y: i / 20 * 60 - 450, width: 80, height: 50);
            if (i % 5 == 0) rect.SceneObject.AddComponent<Label>().Text = "Ball " + i;
            else rect.SceneObject.AddComponent<Image>();
            if (i % 7 == 0) rect.SceneObject.AddComponent<Button>();
        }
        run.Move(960, 540);
        using SKSurface surface = SKSurface.Create(new SKImageInfo(960, 540));
        // These frames let caches and lazily made objects settle before the count begins.
        for (int i = 0; i < 20; i++) run.Frame(surface.Canvas);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) run.Frame(surface.Canvas);
        // The limit is for all hundred frames together, so even one small object a frame would
        // break it.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1000);
    }
}
