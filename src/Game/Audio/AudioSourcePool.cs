/*
 * Hands out audio sources for one type of sound and finds those bound to a given event.
 * AudioManager calls Initialize once, then Play or GetFreeSource, which reuse the same sources and
 * never add one.
 */
namespace Game.Audio;

/// <summary>The fixed set of sources that sounds of one type share. A full pool gives up its oldest sound.</summary>
[Fields]
public sealed class AudioSourcePool
{
    [Field] private AudioSourcePoolType type;
    /// <summary>
    /// Has to be at least 1, because GetFreeSource always picks something from the array.
    /// </summary>
    [Field] private int tally = 2;

    private AudioSourceWrapper[] audioSources = [];

    public AudioSourcePoolType Type => type;

    public float Volume
    {
        set
        {
            foreach (AudioSourceWrapper source in audioSources) source.Volume = value;
        }
    }

    internal void Initialize(SceneObject owner)
    {
        audioSources = new AudioSourceWrapper[tally];
        for (int i = 0; i < tally; i++) audioSources[i] = new AudioSourceWrapper(owner);
    }

    internal AudioSourceWrapper Play(AudioSample sample, int? forceIndex, float volumeModifier)
    {
        AudioSourceWrapper source = GetFreeSource();
        source.Play(sample, forceIndex, volumeModifier);
        return source;
    }

    /// <summary>A source at rest, else the one that started earliest and does not loop, else any.</summary>
    internal AudioSourceWrapper GetFreeSource()
    {
        AudioSourceWrapper oldest = null;
        foreach (AudioSourceWrapper source in audioSources)
        {
            if (!source.IsPlaying) return source;
            // Loops are passed over, so short sounds give way first. Of two that started at 3.0
            // and 5.0 seconds, the one from 3.0 is taken.
            if (!source.IsLoop && (oldest == null || source.PlayTime < oldest.PlayTime)) oldest = source;
        }
        // Reached without an oldest only if all sources are playing loops; one of them is then
        // picked at random and cut off.
        return oldest ?? audioSources[RandomNumbers.Range(0, tally)];
    }

    internal AudioSourceWrapper Find(AudioEvent audioEvent)
    {
        foreach (AudioSourceWrapper source in audioSources)
            if (source.SampleKey == audioEvent) return source;
        return null;
    }

    internal bool IsPlaying(AudioEvent audioEvent)
    {
        foreach (AudioSourceWrapper source in audioSources)
            if (source.IsPlaying && source.SampleKey == audioEvent) return true;
        return false;
    }

    internal ReadOnlySpan<AudioSourceWrapper> Sources => audioSources;
}
