using Engine.Hosting;
using Engine.Objects;
using Engine.Running;

namespace Engine.Sound;

/// <summary>A sound in memory. It is made at its first use, unless someone had it made before.</summary>
public sealed class AudioClip : EngineObject
{
    private readonly Func<Recording> make;
    private Lazy<Recording> recording;

    internal AudioClip(string name, Func<Recording> make)
    {
        Name = name;
        this.make = make;
        Renew();
    }

    /// <summary>Makes a clip from samples between -1 and 1, at <see cref="ISoundDevice.SampleRate"/>; stereo ones alternate.</summary>
    public static AudioClip FromSamples(float[] samples, int channels = 1, string name = "") =>
        new(name, () => new Recording(samples, channels));

    /// <summary>In seconds.</summary>
    public float Length => recording.Value.SampleCount / Channels / (float)ISoundDevice.SampleRate;
    public int Channels => recording.Value.Channels;
    public ReadOnlySpan<float> Samples => recording.Value.Samples.Value;

    /// <summary>Has the sound made again at its next use.</summary>
    internal void Renew() => recording = new(make);

    /// <summary>Makes the sound, on whichever thread calls, so that its first use need not wait. Where nobody can hear it, its length is enough.</summary>
    public void Prepare()
    {
        Lazy<float[]> samples = recording.Value.Samples;
        if (Run.Host.Sound != null) _ = samples.Value;
    }
}

/// <summary>Samples between -1 and 1, at <see cref="ISoundDevice.SampleRate"/>; those of two channels alternate.</summary>
internal readonly record struct Recording(Lazy<float[]> Samples, int SampleCount, int Channels)
{
    public Recording(float[] samples, int channels) : this(new(samples), samples.Length, channels) { }
}
