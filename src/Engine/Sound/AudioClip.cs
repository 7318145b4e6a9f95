using Engine.Hosting;
using Engine.Objects;

namespace Engine.Sound;

/// <summary>A sound in memory. Its samples may still be in the making when it is first asked for.</summary>
public sealed class AudioClip : EngineObject
{
    private readonly Task<float[]> samples;

    internal AudioClip(string name, int channels, int samplesPerChannel, Task<float[]> samples)
    {
        Name = name;
        Channels = channels;
        Length = samplesPerChannel / (float)ISoundDevice.SampleRate;
        this.samples = samples;
    }

    /// <summary>Makes a clip from samples between -1 and 1, at <see cref="ISoundDevice.SampleRate"/>; stereo ones alternate.</summary>
    public static AudioClip FromSamples(float[] samples, int channels = 1, string name = "") =>
        new(name, channels, samples.Length / channels, Task.FromResult(samples));

    /// <summary>In seconds.</summary>
    public float Length { get; }
    public int Channels { get; }
    /// <summary>Waits for the samples if they are not ready yet.</summary>
    public ReadOnlySpan<float> Samples => samples.Result;
}
