using Engine.Hosting;
using Engine.Objects;

namespace Engine.Sound;

/// <summary>A sound in memory. It is made at its first use, unless someone had it made before.</summary>
public sealed class AudioClip : EngineObject
{
    private readonly Lazy<Recording> recording;

    internal AudioClip(string name, Func<Recording> make)
    {
        Name = name;
        recording = new(make);
    }

    /// <summary>Makes a clip from samples between -1 and 1, at <see cref="ISoundDevice.SampleRate"/>; stereo ones alternate.</summary>
    public static AudioClip FromSamples(float[] samples, int channels = 1, string name = "") =>
        new(name, () => new Recording(samples, channels));

    /// <summary>In seconds.</summary>
    public float Length => recording.Value.Samples.Length / Channels / (float)ISoundDevice.SampleRate;
    public int Channels => recording.Value.Channels;
    public ReadOnlySpan<float> Samples => recording.Value.Samples;

    /// <summary>Makes the sound, on whichever thread calls, so that its first use need not wait.</summary>
    public void Prepare() => _ = recording.Value;
}

/// <summary>Samples between -1 and 1, at <see cref="ISoundDevice.SampleRate"/>; those of two channels alternate.</summary>
internal readonly record struct Recording(float[] Samples, int Channels);
