using Engine.Hosting;
using SDL;
using static SDL.SDL3;

namespace Desktop;

/// <summary>
/// The program of a Linux desktop through which all others are heard. The sound library does not find it again after it was
/// started anew: depending on the kind of server it only loses its devices, or nobody takes the sound any more.
/// </summary>
internal sealed unsafe class SoundServer : IDisposable
{
    private const int StuckFor = 5;
    /// <summary>Fewer samples may stay behind at a sound's end.</summary>
    private const int LeastWaiting = ISoundDevice.SampleRate / 10;

    private string driver;
    private Task search;
    private double nextLook;
    private int queued, stuck;
    private volatile bool isGivenUp;

    /// <summary>While it is sought, nobody else may use the sound library.</summary>
    public bool IsSought => search != null;

    /// <summary>Looks once a second.</summary>
    public bool HasGone(double now, List<SdlVoice> voices)
    {
        if (now < nextLook) return false;
        nextLook = now + 1;
        driver = SDL_GetCurrentAudioDriver();
        if (driver is not ("pulseaudio" or "pipewire")) return false;
        int left = 0;
        foreach (SdlVoice voice in voices)
            if (voice.Queued is > LeastWaiting and var waiting) left += waiting;
        stuck = left > 0 && left == queued ? stuck + 1 : 0;
        queued = left;
        return stuck >= StuckFor || !HasDevices();
    }

    /// <summary>Starts the library's sound anew, on another thread, as often as it takes.</summary>
    public void Seek()
    {
        stuck = 0;
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, driver); // or it would settle for something that the server uses itself
        search = Task.Run(() =>
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            while (!isGivenUp && !SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) Thread.Sleep(500);
        });
    }

    /// <summary>Ends the search if it has found the server.</summary>
    public bool HasReturned()
    {
        if (search is not { IsCompletedSuccessfully: true }) return false;
        search = null;
        return true;
    }

    public void Dispose()
    {
        isGivenUp = true;
        search?.Wait(TimeSpan.FromSeconds(2));
    }

    private static bool HasDevices()
    {
        int count;
        SDL_free(SDL_GetAudioPlaybackDevices(&count));
        return count > 0;
    }
}
