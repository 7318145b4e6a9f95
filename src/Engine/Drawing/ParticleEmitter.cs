using System.Numerics;
using Engine.Objects;
using Engine.Running;

namespace Engine.Drawing;

/// <summary>
/// Throws out copies of a sprite that fly, fall, change colour and size, and vanish. They move and grow with the
/// transform; the emitter throws them along its own upward axis.
/// </summary>
public sealed class ParticleEmitter : WorldRenderer
{
    /// <summary>Its own, so that no effect on screen ever changes what the game's random numbers bring.</summary>
    private static readonly PerRun<Random> chance = new(static () => new Random(1));

    private struct Particle
    {
        public Vector2 Position, Velocity;
        public float Age, Lifetime, Size, Angle, Turning;
    }

    [Field(Optional = true)] private Sprite sprite;
    [Field] private bool playsAtOnce = true, loops = true;
    /// <summary>Seconds for which it throws, unless it loops.</summary>
    [Field] private float duration = 1;
    [Field] private float perSecond = 10;
    [Field] private int burst;
    [Field] private int most = 200;
    /// <summary>Each holds the least and the largest value.</summary>
    [Field] private Vector2 lifetime = new(1, 1), speed = new(1, 1), size = new(0.2f, 0.2f), turning;
    /// <summary>Width of the fan in which particles leave, in degrees.</summary>
    [Field] private float spread = 30;
    /// <summary>Half the width and height of the area where they begin.</summary>
    [Field] private Vector2 area;
    [Field] private Vector2 gravity;
    [Field] private float endSize = 1;
    [Field] private Gradient colors = new();

    private readonly Mesh mesh = new();
    private Particle[] particles = [];
    private int count;
    private float elapsed, owed;

    /// <summary>Whether it still throws new particles.</summary>
    public bool IsPlaying { get; private set; }
    /// <summary>Whether it throws or still has particles in flight.</summary>
    public bool IsAlive => IsPlaying || count > 0;
    public int Count => count;

    public Sprite Sprite { get => sprite; set => sprite = value; }
    public float PerSecond { get => perSecond; set => perSecond = value; }
    public int Burst { get => burst; set => burst = value; }
    public bool Loops { get => loops; set => loops = value; }
    public Vector2 Lifetime { get => lifetime; set => lifetime = value; }
    public Vector2 Speed { get => speed; set => speed = value; }
    public Vector2 Size { get => size; set => size = value; }
    public float Spread { get => spread; set => spread = value; }
    public Vector2 Gravity { get => gravity; set => gravity = value; }
    public float EndSize { get => endSize; set => endSize = value; }
    public Gradient Colors { get => colors; set => colors = value; }

    protected override Rectangle LocalBounds => count == 0 ? default : mesh.Bounds;

    /// <summary>Begins to throw; goes on if it already does.</summary>
    public void Play()
    {
        if (IsPlaying) return;
        IsPlaying = true;
        elapsed = owed = 0;
        for (int i = 0; i < burst; i++) Throw(0);
        Refill();
    }

    /// <summary>Throws no more; what flies, flies on.</summary>
    public void Stop() => IsPlaying = false;

    /// <summary>Removes all particles in flight.</summary>
    public void Clear()
    {
        count = 0;
        Refill();
    }

    /// <summary>Moves everything on by some seconds at once.</summary>
    public void Simulate(float seconds)
    {
        Move(seconds);
        if (IsPlaying) Emit(seconds);
        Refill();
    }

    protected override void Activate()
    {
        base.Activate();
        if (playsAtOnce) Play();
    }

    protected override void Deactivate()
    {
        base.Deactivate();
        Stop();
        Clear();
    }

    protected override void LateUpdate()
    {
        if (IsAlive && Time.Delta > 0) Simulate(Time.Delta);
    }

    protected override void Teardown() => mesh.Dispose();

    protected internal override void Draw(Painter painter)
    {
        if (count > 0 && sprite != null) painter.DrawMesh(mesh, sprite.Texture, Material, Color);
    }

    private void Emit(float seconds)
    {
        elapsed += seconds;
        owed += perSecond * seconds;
        for (; owed >= 1; owed--) Throw(owed / perSecond % seconds);
        if (!loops && elapsed >= duration) IsPlaying = false;
    }

    private void Throw(float age)
    {
        if (count == most) return;
        if (count == particles.Length) Array.Resize(ref particles, Math.Min(most, Math.Max(16, count * 2)));
        float direction = float.DegreesToRadians(90 + Between(-spread / 2, spread / 2));
        Vector2 velocity = new Vector2(MathF.Cos(direction), MathF.Sin(direction)) * Between(speed);
        particles[count++] = new()
        {
            Position = new Vector2(Between(-area.X, area.X), Between(-area.Y, area.Y)) + velocity * age,
            Velocity = velocity,
            Age = age,
            Lifetime = Between(lifetime),
            Size = Between(size),
            Turning = float.DegreesToRadians(Between(turning)),
        };
    }

    private void Move(float seconds)
    {
        for (int i = count - 1; i >= 0; i--)
        {
            ref Particle particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime)
            {
                particle = particles[--count];
                continue;
            }
            particle.Velocity += gravity * seconds;
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Turning * seconds;
        }
    }

    private void Refill()
    {
        mesh.Clear();
        if (sprite == null) return;
        Vector4 uv = sprite.OuterUV;
        float aspect = sprite.Rect.Width / sprite.Rect.Height;
        for (int i = 0; i < count; i++)
        {
            ref readonly Particle particle = ref particles[i];
            float age = particle.Age / particle.Lifetime;
            float height = particle.Size * (1 + (endSize - 1) * age) / 2;
            (float sin, float cos) = MathF.SinCos(particle.Angle);
            Vector2 right = new Vector2(cos, sin) * height * aspect, up = new Vector2(-sin, cos) * height;
            Color32 color = colors.At(age);
            int first = mesh.VertexCount;
            mesh.AddVertex(particle.Position - right - up, color, new(uv.X, uv.Y));
            mesh.AddVertex(particle.Position - right + up, color, new(uv.X, uv.W));
            mesh.AddVertex(particle.Position + right + up, color, new(uv.Z, uv.W));
            mesh.AddVertex(particle.Position + right - up, color, new(uv.Z, uv.Y));
            mesh.AddTriangle(first, first + 1, first + 2);
            mesh.AddTriangle(first + 2, first + 3, first);
        }
    }

    private static float Between(Vector2 range) => Between(range.X, range.Y);
    private static float Between(float least, float largest) => least + (largest - least) * chance.Value.NextSingle();
}
