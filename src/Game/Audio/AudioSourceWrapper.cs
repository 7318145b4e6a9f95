/*
 * Binds a sample to one engine source and drives its clip, position and volume. Play always starts
 * the chosen clip from the beginning, while Resume goes on from where the sound was paused. That
 * position is stored in the sample, so a different source can pick it up.
 */
using System.Collections;
using Engine.Sound;

namespace Game.Audio;

/// <summary>One audio source of a pool, with the sample that was bound to it last.</summary>
public sealed class AudioSourceWrapper
{
    private const float FadeSpeed = 0.25f;

    private readonly AudioSource source;
    private float volume = 1;

    internal AudioSourceWrapper(SceneObject owner) => source = owner.AddComponent<AudioSource>();

    public AudioSample AudioSample { get; private set; }
    public AudioEvent SampleKey => AudioSample != null ? AudioSample.Key : null;
    public bool IsPlaying => source.IsPlaying;
    public bool IsLoop => AudioSample != null && AudioSample.Loop;
    public float PlayTime { get; private set; }

    /// <summary>The volume of the pool.</summary>
    public float Volume
    {
        set
        {
            volume = value;
            source.Volume = AudioSample != null ? AudioSample.Volume * value : value;
        }
    }

    /// <summary>
    /// Multiplies three factors: a sample at 0.8, a pool at 0.5 and a fade at 0.25 give 0.1.
    /// Without a sample it does nothing.
    /// </summary>
    private float VolumeModifier
    {
        set
        {
            if (AudioSample != null) source.Volume = AudioSample.Volume * volume * value;
        }
    }

    /// <summary>Whether the source has played its clip to the end once. A loop runs on, so its position does not tell.</summary>
    internal bool IsPastClip => AudioSample != null && Time.RealNow - PlayTime > AudioSample.CurrentClip.Length;

    internal void Play(AudioSample sample, int? forceIndex, float volumeModifier)
    {
        // The clip is chosen before Bind, which hands the sample's current clip to the source.
        if (forceIndex is { } index) sample.ChooseClip(index);
        else sample.RandomizeClip();
        Bind(sample);
        source.Position = 0;
        source.Volume = sample.Volume * volumeModifier;
        source.Play();
        PlayTime = Time.RealNow;
    }

    internal void Pause()
    {
        if (AudioSample != null) AudioSample.PlayedTime = source.Position;
        source.Pause();
    }

    internal void Resume(AudioSample sample)
    {
        // With the same sample the source keeps its clip and position. Binding again would stop
        // it, so the saved position is then set anew.
        if (AudioSample != sample)
        {
            Bind(sample);
            source.Position = sample.PlayedTime;
        }
        source.Play();
    }

    /// <summary>Takes 4 seconds from silence to full, or back.</summary>
    internal IEnumerator Fade(bool fadeIn, bool pause)
    {
        for (float t = 0; t < 1;)
        {
            // Capped at 1, so that the last step lands exactly on full volume or silence.
            t = Math.Min(1, t + Time.Delta * FadeSpeed);
            // A source that is not playing keeps its volume, but the fade's time runs on.
            if (IsPlaying) VolumeModifier = fadeIn ? t : 1 - t;
            yield return null;
        }
        if (pause) Pause();
    }

    internal void Silence() => VolumeModifier = 0;

    private void Bind(AudioSample sample)
    {
        source.Stop();
        AudioSample = sample;
        source.Clip = sample.CurrentClip;
        source.Loop = sample.Loop;
        source.Volume = sample.Volume * volume;
    }
}
