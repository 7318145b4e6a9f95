/*
 * Tests AudioManager with a small set of samples of its own: when it refuses to play, which source
 * it takes when its pool is full, and how a loop passes into its next round. Start sets up the
 * content and the manager, and Play triggers an event by its name and returns the source, or null
 * where nothing was started. Time passes only through game.Frame, so the tests decide which sounds
 * share a frame.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Sound;
using Engine.Tests;
using Game.Audio;
using Game.Variables;
using Xunit;

namespace Game.Tests.Audio;

public class AudioManagerTests
{
    /// <summary>
    /// Click has three clips for the test of repetition, Clack and Clock one each to fill the pool.
    /// Sea alone is music that loops and crossfades.
    /// </summary>
    private const string Content = """
        [
          { "type": "BoolVariable", "name": "Effects", "initialValue": true },
          { "type": "BoolVariable", "name": "Music", "initialValue": true },
          { "type": "AudioEvent", "name": "Click" }, { "type": "AudioEvent", "name": "Clack" }, { "type": "AudioEvent", "name": "Clock" },
          { "type": "AudioEvent", "name": "Sea" },
          { "type": "AudioEventAudioSampleDictionary", "name": "Samples", "entries": [
            { "type": "AudioSample", "name": "A", "audioEvent": "@Click", "clips": ["long", "long~2", "long~3"] },
            { "type": "AudioSample", "name": "B", "audioEvent": "@Clack", "clips": ["long"] },
            { "type": "AudioSample", "name": "C", "audioEvent": "@Clock", "clips": ["long"] },
            { "type": "AudioSample", "name": "D", "audioEvent": "@Sea", "clips": ["long", "long~2"], "poolType": "Music",
              "loop": true, "crossfade": true, "volume": 1 } ] },
          { "type": "AudioManager", "name": "Manager", "soundFXEnabled": "@Effects", "musicEnabled": "@Music", "sampleDictionary": "@Samples",
            "musicSources": { "type": "Music" }, "soundEffectSources": { "type": "SoundEffect" } }
        ]
        """;

    private static TestRun Start()
    {
        // The sound is held for 9.9 s, so in the tests that run a few frames no sound ends by
        // itself.
        TestRun game = new(("assets/audio.json", Content), ("sounds/long.json", """{ "layers": [ { "wave": "sine", "hold": 9.9, "decay": 0.099 } ] }"""));
        AudioManager.Instance.Initialize();
        game.Frame();
        return game;
    }

    private static AudioSourceWrapper Play(string name) => AudioManager.Instance.Play(Library.Get<AudioEvent>(name));

    [Fact]
    public void ASampleStartsOnceAFrameAndNeverTwiceWithTheSameClip()
    {
        using TestRun game = Start();
        // No clip has this index, so the first round passes whatever is chosen.
        int last = -1;
        for (int i = 0; i < 20; i++)
        {
            AudioSourceWrapper source = Play("Click");
            Assert.NotEqual(last, source.AudioSample.CurrentClipIndex);
            // The frame has not changed since the first call, so the same sample is refused. The
            // frame at the end of the loop allows it again.
            Assert.Null(Play("Click"));
            last = source.AudioSample.CurrentClipIndex;
            game.Frame();
        }
    }

    [Fact]
    public void AFullPoolGivesUpItsOldestSound()
    {
        using TestRun game = Start();
        AudioSourceWrapper first = Play("Click");
        // A frame between the two sounds makes the first one clearly the older.
        game.Frame();
        AudioSourceWrapper second = Play("Clack");
        game.Frame();
        // Two sounds fill the pool, so the third gets the source of the first, and the second
        // plays on.
        Assert.Same(first, Play("Clock"));
        Assert.True(second.IsPlaying);
    }

    [Fact]
    public void ASwitchSilencesNewSoundsOnly()
    {
        using TestRun game = Start();
        AudioSourceWrapper playing = Play("Click");
        Library.Get<BoolVariable>("Effects").Value = false;
        game.Frame();
        Assert.Null(Play("Clack"));
        Assert.True(playing.IsPlaying);
        // Sea belongs to the music, which has a switch of its own.
        Assert.NotNull(Play("Sea"));
    }

    [Fact]
    public void ALoopFadesOverIntoANewStart()
    {
        using TestRun game = Start();
        AudioSourceWrapper first = Play("Sea");
        // These 10.5 s reach the overlap: the old source still plays while the new one has begun
        // at volume 0. The 6 s further down complete the fade, after which only the new one is
        // heard, at its full volume of 1.
        for (int i = 0; i < 105; i++) game.Frame(0.1);
        AudioSource[] sources = [.. Loaded.All<AudioSource>().Where(static source => source.IsPlaying)];
        Assert.Equal(2, sources.Length);
        Assert.Equal(0, sources[1].Volume);
        for (int i = 0; i < 60; i++) game.Frame(0.1);
        Assert.False(first.IsPlaying);
        Assert.Equal(1, sources[1].Volume, 3);
    }
}
