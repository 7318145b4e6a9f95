using Engine.Hosting;
using Engine.Objects;
using Engine.Running;

namespace Engine.Sound;

/// <summary>
/// Plays one clip at a time. The position follows the clock, not the device, so the game runs the same without sound.
/// </summary>
public sealed class AudioSource : Behaviour
{
    /// <summary>How much of a loop is handed over in advance, in samples per channel.</summary>
    private const int LoopReserve = ISoundDevice.SampleRate;
    /// <summary>How long a sound takes to fall silent when it is broken off, and to rise when it goes on, in samples per channel.</summary>
    private const int FadeLength = ISoundDevice.SampleRate / 200;
    /// <summary>How much plays while the device takes in a longer piece, in samples per channel.</summary>
    private const int SeamLength = ISoundDevice.SampleRate / 10;

    [Field(Optional = true)] private AudioClip clip;
    [Field] private float volume = 1;
    [Field] private float pitch = 1;
    [Field] private bool loop;

    private IVoice voice;
    private int voiceChannels, queuedTo;
    private bool isStarted;
    private float startPosition;
    private double startTime;

    /// <summary>A new clip ends what plays.</summary>
    public AudioClip Clip
    {
        get => clip;
        set
        {
            if (ReferenceEquals(clip, value)) return;
            Stop();
            clip = value;
        }
    }

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            volume = Math.Clamp(value, 0, 1);
            if (voice != null) voice.Volume = volume;
        }
    }

    /// <summary>How fast and how high; 1 is as recorded.</summary>
    public float Pitch
    {
        get => pitch;
        set
        {
            Hold();
            pitch = Math.Max(0.01f, value);
            if (voice != null) voice.Speed = pitch;
        }
    }

    public bool Loop
    {
        get => loop;
        set
        {
            if (loop == value) return;
            Hold();
            loop = value;
            if (isStarted) Fill();
        }
    }

    public bool IsPlaying => isStarted && clip != null && (loop || PlayedTo < clip.Length);

    /// <summary>In seconds of the clip; 0 once it has ended.</summary>
    public float Position
    {
        get
        {
            if (clip == null || clip.Length <= 0 || isStarted && !IsPlaying) return 0;
            return loop ? PlayedTo % clip.Length : PlayedTo;
        }
        set
        {
            Hold();
            startPosition = Math.Clamp(value, 0, clip == null ? 0 : clip.Length);
            if (isStarted) Fill();
        }
    }

    /// <summary>Plays on from where it was paused, or from the start.</summary>
    public void Play()
    {
        if (clip == null || !IsActiveAndEnabled || IsPlaying) return;
        Hold();
        if (startPosition >= clip.Length) startPosition = 0;
        isStarted = true;
        Fill();
    }

    public void Pause()
    {
        Hold();
        isStarted = false;
        if (voice == null) return;
        Span<float> slope = stackalloc float[FadeLength * voiceChannels];
        if (TakeBack(slope)) voice.Queue(slope);
    }

    /// <summary>Ends playing; the next play starts from the beginning.</summary>
    public void Stop()
    {
        Pause();
        startPosition = 0;
    }

    protected override void Update() => KeepLoopFilled();

    protected override void Deactivate() => Stop();

    protected override void Teardown() => voice?.Dispose();

    private float PlayedTo => isStarted ? startPosition + (float)(Time.PreciseRealNow - startTime) * pitch : startPosition;

    /// <summary>Notes how far it has played, so that the way of playing can change from here on.</summary>
    private void Hold()
    {
        (startPosition, isStarted) = (Position, IsPlaying);
        startTime = Time.PreciseRealNow;
    }

    /// <summary>Hands the clip to the device from the present position on. What played until now fades over into it.</summary>
    private void Fill()
    {
        if (voice == null || voiceChannels != clip.Channels)
        {
            voice?.Dispose();
            voiceChannels = clip.Channels;
            voice = Run.Host.Sound?.CreateVoice(voiceChannels);
            if (voice == null) return;
        }
        voice.Volume = volume;
        voice.Speed = pitch;

        if (clip.Samples.Length == 0) return;
        int from = Math.Min((int)(Position * ISoundDevice.SampleRate) * voiceChannels, clip.Samples.Length);
        Queue(from > 0 || voice.Queued > FadeLength ? QueueSeam(from) : from);
        KeepLoopFilled();
    }

    /// <summary>Lets the clip rise while what played until now falls silent, and gives the place where the rest begins.</summary>
    private int QueueSeam(int from)
    {
        Span<float> seam = stackalloc float[SeamLength * voiceChannels];
        ReadOnlySpan<float> samples = clip.Samples;
        int slopeLength = FadeLength * voiceChannels, next = from, count = 0;
        for (; count < seam.Length && next < samples.Length; count++)
        {
            seam[count] = samples[next] * (from == 0 ? 1 : Math.Min(1, (count + 1f) / slopeLength)); // its own beginning needs no slope
            if (++next == samples.Length && loop) next = 0;
        }
        TakeBack(seam[..slopeLength]);
        voice.Queue(seam[..Math.Max(count, slopeLength)]);
        return next;
    }

    /// <summary>A loop goes in portions: copying a whole tune takes longer than a frame.</summary>
    private void Queue(int from)
    {
        ReadOnlySpan<float> samples = clip.Samples;
        queuedTo = loop ? Math.Min(from + LoopReserve * clip.Channels, samples.Length) : samples.Length;
        voice.Queue(samples[from..queuedTo]);
    }

    private void KeepLoopFilled()
    {
        if (isStarted && loop && voice != null && voice.Queued < LoopReserve && clip != null) Queue(queuedTo < clip.Samples.Length ? queuedTo : 0);
    }

    /// <summary>
    /// Takes back what was still to come, and adds its beginning as a slope down to silence. Without it one hears a click.
    /// What is over within the slope's time is left to end by itself.
    /// </summary>
    private bool TakeBack(Span<float> slope)
    {
        int left = voice.Queued * voiceChannels;
        if (left <= slope.Length) return false;
        ReadOnlySpan<float> samples = clip.Samples;
        if (samples.Length > 0)
        {
            int next = samples.Length + queuedTo - left % samples.Length;
            for (int i = 0; i < slope.Length; i++) slope[i] += samples[(next + i) % samples.Length] * (1 - (i + 1f) / slope.Length);
        }
        voice.Clear();
        return true;
    }
}
