/*
 * Checks particle emitters, built in code or read from a template, and a line renderer. A TestRun
 * drives the frames, and counts and bounds are compared with figures worked out from rate,
 * lifetime, speed and width. The first test is one long sequence on a single emitter, so its steps
 * depend on the state left by those before.
 */
using Engine.Drawing;
using Engine.Objects;
using Xunit;

namespace Engine.Tests.Drawing;

public class ParticleTests
{
    [Fact]
    public void ParticlesAreThrownFlyAndVanish()
    {
        using TestRun run = new();
        ParticleEmitter emitter = new SceneObject("Stars").AddComponent<ParticleEmitter>();
        emitter.Sprite = new(Texture.FromPixels(1, 1, [Color32.White]));
        (emitter.PerSecond, emitter.Lifetime, emitter.Speed, emitter.Spread) = (60, new(0.5f, 0.5f), new(2, 2), 0);
        run.Frames(31);
        // At 60 a second, each living 0.5 seconds, about 30 are alive at once; at speed 2 they get
        // 2 × 0.5 = 1 unit far, which bounds Top below.
        Assert.InRange(emitter.Count, 28, 31);
        Rectangle reached = emitter.WorldBounds;
        Assert.InRange(reached.Top, 0.9f, 1.2f);
        emitter.Transform.LocalScale = new(0.5f);
        Assert.Equal(reached.Top / 2, emitter.WorldBounds.Top, 3);

        emitter.Stop();
        run.Frames(10);
        // Stopping ends the throwing, while particles already in flight live out their time.
        Assert.True(emitter.IsAlive && !emitter.IsPlaying);
        run.Frames(30);
        Assert.False(emitter.IsAlive);

        emitter.Burst = 5;
        emitter.Play();
        Assert.Equal(5, emitter.Count);
        emitter.Clear();
        Assert.Equal(0, emitter.Count);
        emitter.Simulate(1e-6f);
        Assert.True(emitter.IsPlaying);
    }

    [Fact]
    public void EffectsAndLinesAreAuthored()
    {
        using TestRun run = new(("templates/Spark.json", """
            { "ParticleEmitter": { "burst": 3, "perSecond": 0,
              "colors": { "keys": [{ "place": 0, "color": "#FFFFFF" }, { "place": 1, "color": "#FF000000" }] } },
              "children": [{ "name": "Trail", "LineRenderer": { "points": [[0, 0], [3, 4]], "width": 0.5 } }] }
            """));
        SceneObject spark = EngineObject.Instantiate(Engine.Content.Library.Get<SceneObject>("Spark"));
        ParticleEmitter emitter = spark.GetComponent<ParticleEmitter>();
        // Halfway between opaque white and fully clear red, green, blue and alpha have each come
        // down to 0.5.
        Assert.Equal((3, new Color(1, 0.5f, 0.5f, 0.5f)), (emitter.Count, emitter.Colors.At(0.5f)));
        // Half the width, 0.25, is added on every side of the box from (0, 0) to (3, 4).
        Assert.Equal(new Rectangle(-0.25f, -0.25f, 3.5f, 4.5f), spark.GetComponentInChildren<LineRenderer>().WorldBounds);
        Assert.Empty(run.Errors);
    }
}
