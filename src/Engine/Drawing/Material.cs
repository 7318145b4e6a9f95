using System.Collections.Concurrent;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>How a graphic's pixels come about: a shader from the engine's own set, and the properties it reads.</summary>
public sealed class Material : DataAsset, IFieldListener
{
    private static readonly ConcurrentDictionary<string, int> ids = new();
    private static int lastId;

    [Field] private MaterialShader shader;
    [Field] private Color tint = Color.White;
    [Field(Optional = true)] private Sprite picture;
    [Field] private Dictionary<string, float> floats = [];

    private readonly Dictionary<int, float> values = [];

    public Material()
    {
    }

    public Material(MaterialShader shader) => this.shader = shader;

    /// <summary>Makes a copy whose properties change on their own.</summary>
    public Material(Material original)
    {
        Name = original.Name;
        picture = original.picture;
        shader = original.shader;
        tint = original.tint;
        foreach ((int id, float value) in original.values) values[id] = value;
    }

    public MaterialShader Shader => shader;

    /// <summary>Multiplies every colour drawn with this material.</summary>
    public Color Tint { get => tint; set => tint = value; }

    /// <summary>Shown by graphics that have no picture of their own.</summary>
    public Sprite Picture { get => picture; set => picture = value; }
    public Texture MainTexture => picture == null ? null : picture.Texture;

    /// <summary>The number by which a property is read and written. Look it up once and keep it.</summary>
    public static int PropertyId(string name) => ids.GetOrAdd(name, static _ => Interlocked.Increment(ref lastId));

    /// <summary>A property's value; 0 if it was never set.</summary>
    public float GetFloat(int id) => values.GetValueOrDefault(id);
    public void SetFloat(int id, float value) => values[id] = value;

    void IFieldListener.AfterFieldsRead()
    {
        foreach ((string name, float value) in floats) SetFloat(PropertyId(name), value);
    }
}

public enum MaterialShader
{
    /// <summary>The picture as it is.</summary>
    Plain,
    /// <summary>
    /// The picture with a bright band across it, placed by the second texture coordinates.
    /// Reads "_ShinyTime" (where the band is), "_ShinySlope" (how far it leans) and "_ShinySharpness" (how narrow it is).
    /// </summary>
    Shine,
}
