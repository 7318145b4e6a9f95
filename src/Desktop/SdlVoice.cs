using Engine.Hosting;
using SDL;
using static SDL.SDL3;

namespace Desktop;

internal sealed unsafe class SdlVoice : IVoice
{
    private readonly SdlSoundDevice owner;
    private readonly int channels;
    private SDL_AudioStream* stream;
    private bool isPaused;

    public SdlVoice(SdlSoundDevice owner, int channels)
    {
        this.owner = owner;
        this.channels = channels;
        SDL_AudioSpec format = new() { format = SDL_AUDIO_F32, channels = channels, freq = ISoundDevice.SampleRate };
        stream = SDL_CreateAudioStream(&format, &format);
    }

    public float Volume
    {
        set => SDL_SetAudioStreamGain(stream, Math.Max(0, value));
    }

    public float Speed
    {
        set => SDL_SetAudioStreamFrequencyRatio(stream, Math.Clamp(value, 0.01f, 100));
    }

    public int Queued => Math.Max(0, SDL_GetAudioStreamQueued(stream)) / (channels * sizeof(float));

    public void Queue(ReadOnlySpan<float> samples)
    {
        fixed (float* data = samples) SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(float));
    }

    public void Clear() => SDL_ClearAudioStream(stream);

    public void Pause()
    {
        isPaused = true;
        SDL_UnbindAudioStream(stream);
    }

    public void Resume()
    {
        if (!isPaused) return;
        isPaused = false;
        Connect();
    }

    public void Dispose()
    {
        if (stream == null) return;
        owner.Remove(this);
        SDL_DestroyAudioStream(stream);
        stream = null;
    }

    internal void Connect()
    {
        if (!isPaused && owner.Device != 0) SDL_BindAudioStream(owner.Device, stream);
    }
}
