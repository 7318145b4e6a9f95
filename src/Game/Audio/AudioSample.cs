using Engine.Sound;
using Game.Core;

namespace Game.Audio;

public enum AudioSourcePoolType { None, Music, SoundEffect }

/// <summary>What is heard at an <see cref="AudioEvent"/>: one of its clips, never the same twice in a row.</summary>
public sealed class AudioSample : DataAsset, IInspectorDictionaryEntry<AudioEvent>
{
    [Field] private AudioEvent audioEvent;
    [Field] private AudioSourcePoolType poolType = AudioSourcePoolType.SoundEffect;
    [Field] private AudioClip[] clips = [];
    [Field] private bool loop;
    /// <summary>Whether a loop fades over into a new start instead of running on.</summary>
    [Field] private bool crossfade;
    [Field] private float volume = 0.8f;

    private int clipCount;

    public AudioEvent Key => audioEvent;
    public AudioSourcePoolType PoolType => poolType;
    public IReadOnlyList<AudioClip> Clips => clips;
    public bool Loop => loop;
    public bool Crossfade => crossfade;
    public float Volume => volume;
    public int CurrentClipIndex { get; private set; }
    public AudioClip CurrentClip => CurrentClipIndex < clips.Length ? clips[CurrentClipIndex] : null;
    /// <summary>When it last started, in seconds of frame time.</summary>
    public float LastPlayedTime { get; internal set; }
    /// <summary>Where it was paused, in seconds of the clip.</summary>
    public float PlayedTime { get; internal set; }

    public void Initialize()
    {
        clipCount = clips.Length;
        CurrentClipIndex = RandomNumbers.Range(0, clipCount);
        PlayedTime = 0;
    }

    // For a sample that is put together in code, before it is initialised.
    public void SetAudioEvent(AudioEvent occasion) => audioEvent = occasion;

    public void SetClips(AudioClip[] all) => clips = all;

    public void AddClip(AudioClip clip) => clips = [.. clips, clip];

    public void ChooseClip(int index) => CurrentClipIndex = index;

    public void RandomizeClip()
    {
        if (clipCount < 2) return;
        int index = RandomNumbers.Range(0, clipCount - 1);
        CurrentClipIndex = index < CurrentClipIndex ? index : index + 1;
    }
}

/// <summary>All samples of the game, in the order that <see cref="AudioEvents"/> counts by.</summary>
public sealed class AudioEventAudioSampleDictionary : InspectorDictionary<AudioEvent, AudioSample>;
