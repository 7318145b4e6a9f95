/*
 * Checks three motions that must leave things as they found them: an element lifted out of its
 * row, a bubble that drops in and bobs, and a camera that shakes. Each test instantiates a
 * template, triggers or awaits the motion, advances frames and compares positions, opacity or
 * camera size. The numbers of frames are tied to the length of the motions, so a change of timing
 * there needs new counts here.
 */
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Interface;
using Engine.Objects;
using Engine.Tests.Interface;
using Game.UI.Motion;
using Xunit;

namespace Game.Tests.UI;

public sealed class MotionTests : IDisposable
{
    private readonly InterfaceRun run = new(
        ("templates/Row.json", """
            { "size": [600, 100], "HorizontalGroup": {},
              "children": [{ "name": "One" }, { "name": "Two", "scale": 0.5, "HighlightableObject": {} }, { "name": "Three" }] }
            """),
        ("templates/Bubble.json", """{ "size": [100, 100], "position": [0, 40], "CanvasGroup": {}, "YellowBubble": {} }"""),
        ("templates/Eye.json", """{ "Camera": {}, "CameraShake": {} }"""));

    [Fact]
    public void AHighlightedElementComesBackToItsPlaceInTheRow()
    {
        Transform row = Show("Row", run.Canvas.Transform).Transform, lifted = row.Find("Two");
        // The row places its children during a frame, so the position is read only after it.
        run.Frame();
        Vector3 place = lifted.Position;
        HighlightableObject highlightable = lifted.GetComponent<HighlightableObject>();
        // The second call finds the element already lifted and must not take the canvas for its
        // home, or HideHighlight could not bring it back to the row.
        for (int i = 0; i < 2; i++) highlightable.ShowHighlight(run.Canvas.Transform);
        run.Frame();
        Assert.Equal((run.Canvas.Transform, place), (lifted.Parent, lifted.Position));
        highlightable.HideHighlight();
        run.Frame();
        // Index 1 is its old place between One and Three, and the scale of 0.5 has survived both
        // moves.
        Assert.Equal((1, place, new Vector3(0.5f)), (lifted.SiblingIndex, lifted.Position, lifted.LocalScale));
        Assert.True(row.GetComponent<HorizontalGroup>().Enabled);
    }

    [Fact]
    public void AHintDropsInBobsAndStartsAfreshEachTime()
    {
        UIRect bubble = (UIRect)Show("Bubble", run.Canvas.Transform).Transform;
        CanvasGroup group = bubble.GetComponent<CanvasGroup>();
        run.Frames(30);
        // The bubble is still on its way down to 40, the height given in its template.
        Assert.InRange(bubble.AnchoredPosition.Y, 60, 290);
        bubble.SceneObject.SetActive(false);
        // Switching it off in the middle of the drop puts it back at once, so the next drop does
        // not take a passing height for its resting place.
        Assert.Equal(40, bubble.AnchoredPosition.Y);
        bubble.SceneObject.SetActive(true);
        Assert.Equal(0, group.Alpha);
        run.Frames(55);
        Assert.Equal((40, 1), (MathF.Round(bubble.AnchoredPosition.Y), group.Alpha));
        run.Frames(90);
        // After landing it bobs, and at this moment stands above its resting height.
        Assert.InRange(bubble.AnchoredPosition.Y, 45, 66);
    }

    [Fact]
    public void ACameraShakesForAMomentAndIsAsBefore()
    {
        Camera camera = Show("Eye", null).GetComponent<Camera>();
        List<float> sizes = [camera.OrthographicSize];
        camera.GetComponent<CameraShake>().Shake();
        for (int i = 0; i < 30; i++)
        {
            // Only changes are recorded, so the list holds the turning points however many frames
            // each lasts.
            if (sizes[^1] != camera.OrthographicSize) sizes.Add(camera.OrthographicSize);
            run.Frame();
        }
        // The size dips by 0.1, 0.06 and 0.02, and returns to 5 after each dip.
        Assert.Equal([5, 4.9f, 5, 4.94f, 5, 4.98f, 5], sizes.Select(static size => MathF.Round(size, 3)));
    }

    public void Dispose() => run.Dispose();

    private static SceneObject Show(string template, Transform parent) => EngineObject.Instantiate(Templates.Get(template), parent);
}
