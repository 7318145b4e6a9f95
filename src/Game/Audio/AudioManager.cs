/*
 * Turns an audio event into a sounding source: the event leads to its sample, the sample's type to
 * a pool, and the pool hands out a source. Initialize has to run first, because it fills the pools
 * that the other calls look in; until then Play stays silent. Sources started with a looping
 * sample are kept in loopables, which a routine checks at intervals to begin crossfades and drop
 * stale entries. Pausing takes a source off that list.
 */
using System.Collections;
using Engine.Sound;
using Game.Core;
using Game.Variables;

namespace Game.Audio;

/// <summary>
/// The one way to every sound. It minds the player's switches, starts a sample at most once a frame, so that a burst
/// of collisions does not take every source, and keeps loops going.
/// </summary>
public sealed class AudioManager : SingletonAsset<AudioManager>
{
    /// <summary>
    /// Real time between two looks at the loops, so a crossfade begins up to about a quarter of a
    /// second after the clip's length has passed.
    /// </summary>
    private static readonly WaitRealSeconds pollInterval = new(0.25f);

    [Field] private BoolVariable soundFXEnabled;
    [Field] private BoolVariable musicEnabled;
    [Field] private AudioSourcePool musicSources;
    [Field] private AudioSourcePool soundEffectSources;
    [Field] private AudioEventAudioSampleDictionary sampleDictionary;

    /// <summary>
    /// Filled by Initialize. Being empty is also the sign that it has not run yet.
    /// </summary>
    private readonly Dictionary<AudioSourcePoolType, AudioSourcePool> audioSourcePools = [];
    /// <summary>
    /// Holds a source at most once. Whatever pauses or fades out a source must remove it, or the
    /// next poll would act on it again.
    /// </summary>
    private readonly List<AudioSourceWrapper> loopables = [];

    public AudioEventAudioSampleDictionary SampleDictionary => sampleDictionary;

    /// <summary>Makes all audio sources there will ever be.</summary>
    public void Initialize()
    {
        // A second call would add another listener and a second polling routine.
        if (audioSourcePools.Count > 0) return;
        SceneObject audioObject = new("Audio Manager");
        KeepAcrossScenes(audioObject);
        audioObject.AddComponent<AudioListener>();
        // The dictionary comes before its samples, and the samples before any sound: a sample not
        // yet initialised has a clip count of 0 and would never change its clip.
        sampleDictionary.Initialize();
        foreach (AudioSample sample in sampleDictionary.Entries)
            if (sample != null) sample.Initialize();
        foreach (AudioSourcePool pool in (ReadOnlySpan<AudioSourcePool>)[musicSources, soundEffectSources])
        {
            pool.Initialize(audioObject);
            audioSourcePools[pool.Type] = pool;
        }
        SharedRoutines.Start(PollLoops());
        // Started last, when the samples are set up. LongRunning asks for a thread of its own, so
        // the work does not hold up the thread pool.
        Task.Factory.StartNew(PrepareSounds, TaskCreationOptions.LongRunning);
    }

    /// <summary>
    /// Uses the loudness that the last Trigger left in the event. The 1 for a null event has no
    /// effect, as Play then returns null.
    /// </summary>
    public AudioSourceWrapper PlayEvent(AudioEvent audioEvent) => Play(audioEvent, null, audioEvent == null ? 1 : audioEvent.VolumeModifier);

    /// <summary>The source that plays the event, or nothing if it stays silent.</summary>
    public AudioSourceWrapper Play(AudioEvent audioEvent, int? forceIndex = null, float volumeModifier = 1)
    {
        if (audioEvent == null || audioSourcePools.Count == 0) return null;
        if (!sampleDictionary.ContainsKey(audioEvent))
        {
            Log.Error($"Cannot find {audioEvent.Name} on the Sample Directory");
            return null;
        }
        if (!TryFind(audioEvent, out AudioSample sample, out AudioSourcePool pool) || IsMuted(sample)) return null;
        // A sample without clips has no current clip. A second start in the same frame sees the
        // same time as the first and is dropped.
        if (sample.CurrentClip == null || sample.LastPlayedTime == Time.RealNow) return null;
        sample.LastPlayedTime = Time.RealNow;
        AudioSourceWrapper source = pool.Play(sample, forceIndex, volumeModifier);
        // The source may be listed already from an earlier loop, which Add allows for.
        if (sample.Loop) Add(source);
        return source;
    }

    /// <summary>
    /// Returns null if the event is already playing, and the running sound is left alone.
    /// </summary>
    public AudioSourceWrapper PlayUnique(AudioEvent audioEvent, int? forceIndex = null, float volumeModifier = 1) =>
        audioEvent == null || IsPlaying(audioEvent) ? null : Play(audioEvent, forceIndex, volumeModifier);

    public void Pause(AudioEvent audioEvent)
    {
        if (!TryFind(audioEvent, out _, out AudioSourcePool pool)) return;
        foreach (AudioSourceWrapper source in pool.Sources)
            if (source.SampleKey == audioEvent) Pause(source);
    }

    public void PauseAll(AudioSourcePoolType type)
    {
        // The type must have a pool, otherwise the dictionary throws KeyNotFoundException, as it
        // does before Initialize.
        foreach (AudioSourceWrapper source in audioSourcePools[type].Sources) Pause(source);
    }

    public void Resume(AudioEvent audioEvent)
    {
        if (!TryFind(audioEvent, out AudioSample sample, out AudioSourcePool pool) || IsMuted(sample)) return;
        // A source still bound to this event can go on where it is. If another sample has taken it
        // over, a free one continues from the position saved in the sample.
        AudioSourceWrapper source = pool.Find(audioEvent);
        if (source == null)
        {
            source = pool.GetFreeSource();
            Remove(source);
        }
        else if (sample.Loop) Add(source);
        source.Resume(sample);
    }

    public bool IsPlaying(params ReadOnlySpan<AudioEvent> events)
    {
        // One playing event is enough. With no events the answer is false.
        foreach (AudioEvent audioEvent in events)
            if (TryFind(audioEvent, out _, out AudioSourcePool pool) && pool.IsPlaying(audioEvent)) return true;
        return false;
    }

    /// <summary>Whether the player switched this kind of sound off. What already plays goes on.</summary>
    public bool IsMuted(AudioSample sample) => sample.PoolType switch
    {
        AudioSourcePoolType.SoundEffect => !soundFXEnabled.Value,
        AudioSourcePoolType.Music => !musicEnabled.Value,
        _ => false,
    };

    public void SetVolume(AudioSourcePoolType type, float volume) => audioSourcePools[type].Volume = volume;

    /// <summary>Fades a source out while a new start of its sample fades in.</summary>
    public Routine Crossfade(AudioSourceWrapper source) => SharedRoutines.Start(CrossfadeSteps(source));

    /// <summary>Makes all sounds on another thread, one after the other, so that no frame waits for its first one.</summary>
    private void PrepareSounds()
    {
        // Music first: it begins without anybody's doing.
        foreach (AudioSample sample in sampleDictionary.Entries.OfType<AudioSample>().OrderBy(static one => one.PoolType != AudioSourcePoolType.Music))
        {
            foreach (AudioClip clip in sample.Clips)
            {
                // Asked before each clip, so that this thread ends soon after the game stops and
                // does not work through the rest.
                if (!Application.IsPlaying) return;
                clip.Prepare();
            }
        }
    }

    private bool TryFind(AudioEvent audioEvent, out AudioSample sample, out AudioSourcePool pool)
    {
        (sample, pool) = (null, null);
        // The null check comes first, so a missing event never reaches the dictionary. A sample
        // whose type has no pool also gives false.
        return audioEvent != null && (sample = sampleDictionary[audioEvent]) != null && audioSourcePools.TryGetValue(sample.PoolType, out pool);
    }

    private void Add(AudioSourceWrapper source)
    {
        if (!loopables.Contains(source)) loopables.Add(source);
    }

    private void Remove(AudioSourceWrapper source) => loopables.Remove(source);

    private void Pause(AudioSourceWrapper source)
    {
        Remove(source);
        source.Pause();
    }

    private IEnumerator PollLoops()
    {
        while (true)
        {
            // Runs backwards because pausing or crossfading removes the current entry, which moves
            // only the entries already visited.
            for (int i = loopables.Count - 1; i >= 0; i--)
            {
                AudioSourceWrapper source = loopables[i];
                if (!source.IsPastClip) continue;
                // An entry goes stale when the pool gives its source to a sample that does not
                // loop. It is dropped once that clip's length has passed.
                if (!source.IsLoop) Pause(source);
                else if (source.AudioSample.Crossfade) Crossfade(source);
            }
            yield return pollInterval;
        }
    }

    private IEnumerator CrossfadeSteps(AudioSourceWrapper former)
    {
        // Taken off the list first, or the next poll would start another crossfade for the same
        // source.
        Remove(former);
        // Passes the usual checks, so it gives null when this kind of sound was muted meanwhile.
        // The former source then fades out with nothing after it.
        AudioSourceWrapper next = Play(former.SampleKey);
        next?.Silence();
        // Runs beside this routine. The old sound fades from 0 to 4 seconds and the new one from 2
        // to 6, so they overlap for 2 seconds.
        SharedRoutines.Start(former.Fade(fadeIn: false, pause: true));
        if (next == null) yield break;
        yield return new WaitSeconds(2);
        yield return next.Fade(fadeIn: true, pause: false);
    }
}
