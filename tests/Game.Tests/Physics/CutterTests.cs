/*
 * Checks how pocket cutters change the outline of a cushion. The cutters come from two JSON
 * templates handed to the TestRun, and Make turns a template into a live object. CutPoints must
 * run before a KeyholeMouth can measure the cut, and again after each adjustment.
 */
using System.Numerics;
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.Physics.Cushions;
using Xunit;

namespace Game.Tests.Physics;

public sealed class CutterTests : IDisposable
{
    // Clockwise, with a point on its top side for a pocket to take in.
    private static readonly Vector2[] outline = [new(-50, 0), new(0, 0), new(50, 0), new(50, -50), new(-50, -50)];

    /// <summary>
    /// The keyhole is turned by 10 degrees on purpose. Its centre lies 9 above the outline's top
    /// side at y = 0, the height expected once it is straight.
    /// </summary>
    private readonly TestRun run = new(
        ("templates/Keyhole.json", """
            { "position": [1, 9], "rotation": 10, "CircleCollider": { "radius": 9 },
              "KeyholeCushionCutter": { "circle": "#Keyhole", "addBorderPoints": true, "invertBorderPoints": true,
                                        "rightOffset": [6.5, 0], "leftOffset": [-6.5, 0] } }
            """),
        ("templates/Notch.json", """{ "BoxCollider": { "size": [10, 6] }, "RectangleCushionCutter": { "box": "#Notch" } }"""));

    public void Dispose() => run.Dispose();

    [Fact]
    public void ACrookedKeyholeCanBeSetStraightAndDeeper()
    {
        KeyholeCushionCutter cutter = Make<KeyholeCushionCutter>("Keyhole");
        // Before the first cut there is nothing to measure, which shows as -1.
        Assert.Equal(-1, new KeyholeMouth(cutter).CenterHeight);
        Assert.False(Cut().SameLength);

        Cut().AdjustRotation();
        Assert.True(Cut().SameLength);
        Assert.Equal(9, Cut().CenterHeight, 0.01);

        Cut().ChangeHeightAndUpdatePosition(12);
        Assert.Equal(12, Cut().CenterHeight, 0.01);

        // Cuts afresh on each call, since an adjustment changes the cutter and not the points
        // already cut.
        KeyholeMouth Cut()
        {
            cutter.CutPoints(outline);
            return new KeyholeMouth(cutter);
        }
    }

    /// <summary>
    /// The box is 10 wide around x = 0, so the top side breaks off at -5 and resumes at 5, and the
    /// point at 0 between them disappears.
    /// </summary>
    [Fact]
    public void APlainCutJumpsFromWhereTheCushionEntersToWhereItLeaves() => Assert.Equal(
        [-50, -5, 5, 50, 50, -50], Make<RectangleCushionCutter>("Notch").CutPoints(outline).Select(static point => MathF.Round(point.X, 3)));

    private static T Make<T>(string template) where T : CushionCutter => EngineObject.Instantiate(Templates.Get(template)).GetComponent<T>();
}
