/*
 * Checks how elements are placed on the canvas: following an object of the world, copied at a
 * given offset, and played only while on screen. The canvas measures 1920 by 1080 units, so its
 * centre at (960, 540) is the start of each expected position. World objects reach the components
 * through variables in the library, which are filled before the first frame that uses them.
 */
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Interface;
using Engine.Objects;
using Engine.Tests.Interface;
using Game.UI.Placement;
using Game.Variables;
using Xunit;

namespace Game.Tests.UI;

public sealed class PlacementTests : IDisposable
{
    private readonly InterfaceRun run = new(
        ("assets/placement.json", """
            [{ "type": "CameraVariable", "name": "Eye" }, { "type": "TransformVariable", "name": "Ship" },
              { "type": "ParticlesManager", "name": "Particles", "sagaMapCamera": "@Eye" }]
            """),
        ("templates/Badge.json", """{ "size": [40, 40], "scale": [2, 2, 2], "PointerArea": {} }"""),
        ("templates/Sign.json", """
            { "size": [40, 40], "CopyRectPositionToCanvas": { "otherTransformVariable": "@Ship", "mainCamera": "@Eye", "doUpdate": true, "offset": [0, 50] } }
            """));

    [Fact]
    public void AnElementFollowsAnObjectOfTheWorld()
    {
        Camera eye = new SceneObject("Eye").AddComponent<Camera>();
        // Half the canvas height, so that one unit of the world is as large as one unit of the
        // canvas and the numbers can simply be added.
        eye.OrthographicSize = 540;
        Library.Get<CameraVariable>("Eye").Value = eye;
        Transform ship = Library.Get<TransformVariable>("Ship").Value = new SceneObject("Ship").Transform;
        Transform sign = EngineObject.Instantiate(Templates.Get("Sign"), run.Canvas.Transform).Transform;
        foreach (float x in new[] { -300, 200 })
        {
            ship.Position = new(x, 100, 0);
            run.Frames(2);
            // For x = -300 this is (660, 690): the centre, plus the ship's position, plus the
            // sign's offset of 50 upwards.
            Assert.Equal(new Vector3(960 + x, 540 + 100 + 50, 0), sign.Position);
        }
    }

    [Fact]
    public void ACopyOnACanvasIsUnscaledAndPlacedFromItsAnchors()
    {
        UIRect copy = (UIRect)CanvasUtils.InstantiateOnCanvas(Templates.Get("Badge"), run.Canvas.Transform, new(30, 20, 0), Quaternion.Identity).Transform;
        // The offset (30, 20) counts from the anchors in the middle, which gives (990, 560), and
        // the template's scale of 2 is replaced by 1.
        Assert.Equal((new Vector3(960 + 30, 540 + 20, 0), Vector3.One), (copy.Position, copy.LocalScale));
    }

    [Fact]
    public void EffectsPlayOnlyWhileACornerOfThemIsOnTheScreen()
    {
        ParticlesManager particles = Library.Get<ParticlesManager>("Particles");
        Spring spring = new(run.Add("Spring"));
        particles.Initialize();
        particles.ParticleSpawnerEnabled(spring);
        // The spring is 100 units wide and the screen reaches 960 to either side, so the limit is
        // 960 + 50 = 1010. At 1009 an edge is still inside, at 1011 none is, and exactly 1010
        // counts as seen.
        foreach ((float x, bool isSeen) in new[] { (0f, true), (1009, true), (1011, false), (-1011, false), (-1010, true) })
        {
            spring.SpawnerRect.AnchoredPosition = new(x, 0);
            run.Frame();
            // The position is on both sides only so that a failure message names it.
            Assert.Equal((x, isSeen), (x, spring.IsPlaying));
        }
        particles.ParticleSpawnerDisabled(spring);
        spring.SpawnerRect.AnchoredPosition = new(5000, 0);
        run.Frame();
        // It was playing when it was taken off the list and is now far outside, so still playing
        // means that the manager no longer touches it.
        Assert.True(spring.IsPlaying);
    }

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Stands in for a particle effect and only remembers the last call. Show returns true and Hide
    /// false, because each returns the value that it assigns.
    /// </summary>
    private sealed class Spring(UIRect rect) : IParticleSpawner
    {
        public UIRect SpawnerRect => rect;
        public bool IsPlaying { get; private set; }
        public bool Show() => IsPlaying = true;
        public bool Hide() => IsPlaying = false;
    }
}
