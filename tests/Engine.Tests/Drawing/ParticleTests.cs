using System.Numerics;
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
        Assert.InRange(emitter.Count, 28, 31);
        Rectangle reached = emitter.WorldBounds;
        Assert.InRange(reached.Top, 0.9f, 1.2f);
        emitter.Transform.LocalScale = new(0.5f);
        Assert.Equal(reached.Top / 2, emitter.WorldBounds.Top, 3);

        emitter.Stop();
        run.Frames(10);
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
}
