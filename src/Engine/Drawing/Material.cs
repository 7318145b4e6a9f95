using System.Collections.Concurrent;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>How a graphic's pixels come about: a shader from the engine's own set, and the properties it reads.</summary>
public sealed class Material : EngineObject
{
    public const string Plain = "Plain";
    public const string Shine = "Shine";

    private static readonly ConcurrentDictionary<string, int> ids = new();
    private static int lastId;

    private readonly Dictionary<int, float> floats = [];
    private readonly Dictionary<int, Color> colors = [];

    public Material(string shader = Plain)
    {
        Shader = shader;
        Name = shader;
    }

    /// <summary>Makes a copy whose properties change on their own.</summary>
    public Material(Material original) : this(original.Shader)
    {
        Name = original.Name;
        MainTexture = original.MainTexture;
        Tint = original.Tint;
        foreach ((int id, float value) in original.floats) floats[id] = value;
        foreach ((int id, Color value) in original.colors) colors[id] = value;
    }

    public string Shader { get; }

    /// <summary>Used by graphics that have no picture of their own.</summary>
    public Texture MainTexture { get; set; }

    /// <summary>Multiplies every colour drawn with this material.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Grows with every change of a property.</summary>
    internal int Version { get; private set; }

    /// <summary>The number by which a property is read and written. Look it up once and keep it.</summary>
    public static int PropertyId(string name) => ids.GetOrAdd(name, static _ => Interlocked.Increment(ref lastId));

    public float GetFloat(int id) => floats.GetValueOrDefault(id);
    public Color GetColor(int id) => colors.GetValueOrDefault(id, Color.White);
    public bool HasFloat(int id) => floats.ContainsKey(id);

    public void SetFloat(int id, float value)
    {
        if (floats.TryGetValue(id, out float old) && old == value) return;
        floats[id] = value;
        Version++;
    }

    public void SetColor(int id, Color value)
    {
        if (colors.TryGetValue(id, out Color old) && old == value) return;
        colors[id] = value;
        Version++;
    }
}
