using Engine.Hosting;
using SDL;
using static SDL.SDL3;

namespace Desktop;

/// <summary>The player's speakers, mixed by the sound library. Without any there is silence until some are plugged in.</summary>
public sealed unsafe class SdlSoundDevice : ISoundDevice, IDisposable
{
    private readonly List<SdlVoice> voices = [];
    private readonly SoundServer server = new();
    private bool isStarted;

    internal SDL_AudioDeviceID Device { get; private set; }
    private bool IsOpen => Device != 0;

    /// <summary>Starts playing. Takes a moment, so it waits until the first frame is shown.</summary>
    public void Open()
    {
        if (server.IsSought) return;
        if (!isStarted) isStarted = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (!isStarted || IsOpen) return;
        Device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (!IsOpen) return;
        foreach (SdlVoice voice in voices) voice.Connect();
    }

    public IVoice CreateVoice(int channels)
    {
        SdlVoice voice = new(this, channels);
        if (!server.IsSought) voice.Begin();
        voices.Add(voice);
        return voice;
    }

    /// <summary>Opens a device again after one was plugged in or out.</summary>
    public void DevicesChanged(SDL_AudioDeviceEvent change)
    {
        if (change.recording) return;
        if (change.type == SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED && change.which == Device) Close();
        if (IsOpen) return;
        foreach (SdlVoice voice in voices) voice.Clear(); // what nobody heard is stale by now
        Open();
    }

    /// <summary>To be called with every frame: plays on after the machine's sound server was started anew.</summary>
    public void Watch(double now)
    {
        if (server.HasReturned())
        {
            isStarted = true;
            foreach (SdlVoice voice in voices) voice.Begin();
            Open();
        }
        else if (IsOpen && server.HasGone(now, voices))
        {
            isStarted = false;
            Device = 0;
            foreach (SdlVoice voice in voices) voice.End();
            server.Seek();
        }
    }

    public void Pause()
    {
        if (IsOpen) SDL_PauseAudioDevice(Device);
    }

    public void Resume()
    {
        if (IsOpen) SDL_ResumeAudioDevice(Device);
    }

    public void Dispose()
    {
        server.Dispose();
        Close();
        if (isStarted) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        isStarted = false;
    }

    internal void Remove(SdlVoice voice) => voices.Remove(voice);

    private void Close()
    {
        if (IsOpen) SDL_CloseAudioDevice(Device);
        Device = 0;
    }
}
