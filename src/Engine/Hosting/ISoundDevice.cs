namespace Engine.Hosting;

/// <summary>Plays mono or stereo float samples at <see cref="SampleRate"/>, any number of voices at once.</summary>
public interface ISoundDevice
{
    const int SampleRate = 48000;
    IVoice CreateVoice(int channels);
}

/// <summary>One stream of sound. After the device is lost its calls do nothing.</summary>
public interface IVoice : IDisposable
{
    float Volume { set; }
    float Speed { set; }
    /// <summary>Samples handed over that have not been heard yet, per channel.</summary>
    int Queued { get; }
    void Queue(ReadOnlySpan<float> samples);
    void Clear();
}
