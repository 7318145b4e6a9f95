/*
 * Feeds float samples to one SDL audio stream and binds it to the owner's device. SdlSoundDevice
 * calls Begin, Connect and End as devices and the sound server come and go; volume and speed are
 * kept here, so that each new stream gets them again.
 */
using Engine.Hosting;
using SDL;
using static SDL.SDL3;

namespace Desktop;

/// <summary>A stream of the sound library. Between <see cref="End"/> and <see cref="Begin"/> there is none, and calls do nothing.</summary>
internal sealed unsafe class SdlVoice(SdlSoundDevice owner, int channels) : IVoice
{
    private SDL_AudioStream* stream;
    private float volume = 1, speed = 1;

    public float Volume
    {
        set => SDL_SetAudioStreamGain(stream, volume = Math.Max(0, value));
    }

    public float Speed
    {
        set => SDL_SetAudioStreamFrequencyRatio(stream, speed = Math.Clamp(value, 0.01f, 100));
    }

    /// <summary>
    /// Without a stream SDL gives -1, which becomes 0. Otherwise bytes become samples per channel:
    /// 4800 bytes in 2 channels are 4800 / 8 = 600.
    /// </summary>
    public int Queued => Math.Max(0, SDL_GetAudioStreamQueued(stream)) / (channels * sizeof(float));

    public void Queue(ReadOnlySpan<float> samples)
    {
        fixed (float* data = samples) SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(float));
    }

    public void Clear() => SDL_ClearAudioStream(stream);

    public void Dispose()
    {
        // Otherwise the owner would still begin and connect this voice later.
        owner.Remove(this);
        End();
    }

    internal void Begin()
    {
        SDL_AudioSpec format = new() { format = SDL_AUDIO_F32, channels = channels, freq = ISoundDevice.SampleRate };
        stream = SDL_CreateAudioStream(&format, &format);
        Volume = volume;
        Speed = speed;
        Connect();
    }

    internal void End()
    {
        SDL_DestroyAudioStream(stream);
        stream = null;
    }

    internal void Connect()
    {
        // Without a device the stream only gathers samples; the owner connects it once one is
        // open.
        if (owner.Device != 0) SDL_BindAudioStream(owner.Device, stream);
    }
}
