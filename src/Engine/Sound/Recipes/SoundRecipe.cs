using Engine.Content;
using Engine.Hosting;
using Engine.Objects;

namespace Engine.Sound.Recipes;

/// <summary>
/// How a sound is made: layers that are mixed, a room around them, and the loudest level. Times are seconds,
/// pitches Hz, gains relative to each other. A recipe may "use" another one, at another pitch, and add to it.
/// </summary>
[Fields]
internal sealed class SoundRecipe
{
    [Field] private SoundLayer[] layers = [];
    /// <summary>How much higher than written the used recipe sounds: 1.5 is a fifth, 2 an octave.</summary>
    [Field] private float pitch = 1;
    /// <summary>The highest sample of the finished sound.</summary>
    [Field] private float peak = 0.8f;
    [Field(Optional = true)] private SoundRoom room;

    public IReadOnlyList<SoundLayer> Layers => layers;
    public float Peak => peak;
    public SoundRoom Room => room;

    public int SampleCount
    {
        get
        {
            float end = layers.Length == 0 ? 0 : layers.Max(static layer => layer.End);
            return (int)((end + (room?.Seconds ?? 0)) * ISoundDevice.SampleRate);
        }
    }

    /// <exception cref="ContentException">The file has mistakes; all are told.</exception>
    public static SoundRecipe Read(string path) => ContentFiles.Make(path, file => Read(ContentNode.Parse(path, file)));

    private static SoundRecipe Read(ContentNode node)
    {
        ContentReader reader = new();
        SoundRecipe recipe = new();
        if (node["use"] is { } other)
        {
            reader.Fill(recipe, ContentFiles.Parse($"sounds/{other.Text}.json")); // which may not use a third one, so none can use itself
        }
        SoundLayer[] usedLayers = recipe.layers;
        recipe.layers = [];
        reader.Fill(recipe, node, "use");
        if (reader.Mistakes.Count > 0) throw new ContentException(string.Join(" ", reader.Mistakes));
        foreach (SoundLayer layer in usedLayers) layer.Height = recipe.pitch;
        recipe.layers = [.. usedLayers, .. recipe.layers];
        return recipe;
    }
}

/// <summary>The walls around a sound: what comes back from them, and for how long.</summary>
[Fields]
internal sealed class SoundRoom
{
    [Field] private float gain = 0.1f;
    [Field] private float seconds = 0.3f;

    public float Gain => gain;
    public float Seconds => seconds;
}

internal enum Wave { None, Sine, Triangle, Noise }

/// <summary>One voice of a sound: either a wave under an envelope, or a struck body that rings in its modes.</summary>
[Fields]
internal sealed class SoundLayer
{
    [Field] private float start;
    [Field] private float gain = 1;
    /// <summary>Further strokes of the same layer.</summary>
    [Field] private Stroke[] again = [];

    [Field] private Wave wave;
    [Field] private Glide pitch = new(440);
    [Field] private float attack = 0.001f;
    [Field] private float hold;
    /// <summary>Until a thousandth is left.</summary>
    [Field] private float decay = 0.1f;

    /// <summary>What a struck body rings in.</summary>
    [Field] private Mode[] modes = [];
    /// <summary>How long the striking body touches it. Soft things touch for longer and wake fewer high modes.</summary>
    [Field] private float contact;

    /// <summary>Only what lies below passes.</summary>
    [Field] private Glide lowPass;
    [Field] private Glide highPass;

    public float Start => start;
    public float Gain => gain;
    public IReadOnlyList<Stroke> Again => again;
    public Wave Wave => wave;
    public Glide Pitch => pitch;
    public float Attack => attack;
    public float Hold => hold;
    public float Decay => decay;
    public IReadOnlyList<Mode> Modes => modes;
    public float Contact => contact;
    public Glide LowPass => lowPass;
    public Glide HighPass => highPass;

    /// <summary>How much higher than written it sounds.</summary>
    public float Height { get; set; } = 1;

    public float Length => modes.Length > 0 ? modes.Max(static mode => mode.Decay) : attack + hold + decay;
    public float End => Length + again.Aggregate(start, static (last, stroke) => Math.Max(last, stroke.Start));
}

/// <summary>Written as [pitch, gain, decay].</summary>
internal sealed class Mode : IContentValue
{
    public float Pitch { get; private set; }
    public float Gain { get; private set; }
    public float Decay { get; private set; }

    void IContentValue.ReadContent(ContentNode node)
    {
        if (node.Items.Count != 3) throw new ContentException("A mode is written as [pitch, gain, decay].");
        (Pitch, Gain, Decay) = ((float)node.Items[0].Number, (float)node.Items[1].Number, (float)node.Items[2].Number);
    }
}

/// <summary>Written as [start, gain], or [start, gain, height] for one that sounds so many times as high.</summary>
internal sealed class Stroke : IContentValue
{
    public float Start { get; private set; }
    public float Gain { get; private set; }
    public float Height { get; private set; } = 1;

    void IContentValue.ReadContent(ContentNode node)
    {
        if (node.Items.Count is not (2 or 3)) throw new ContentException("A stroke is written as [start, gain] or [start, gain, height].");
        (Start, Gain) = ((float)node.Items[0].Number, (float)node.Items[1].Number);
        if (node.Items.Count == 3) Height = (float)node.Items[2].Number;
    }
}

/// <summary>A frequency, or one that glides: written as 440 or [440, 880].</summary>
internal sealed class Glide : IContentValue
{
    private float from, to;

    public Glide(float frequency) => from = to = frequency;

    private Glide() { }

    public float At(float share) => from == to ? from : from * MathF.Pow(to / from, share);

    void IContentValue.ReadContent(ContentNode node)
    {
        IReadOnlyList<ContentNode> ends = node.Kind == NodeKind.List ? node.Items : [node, node];
        if (ends.Count != 2 || ends.Any(static end => end.Kind != NodeKind.Number || end.Number <= 0))
            throw new ContentException("A frequency is a number above 0, or two for one that glides.");
        (from, to) = ((float)ends[0].Number, (float)ends[1].Number);
    }
}
