/*
 * Plays clips through an AudioSource and looks at both its reported state and the samples it
 * queues. Device keeps the queued samples in Heard, and a test either reads them there or moves
 * them on as if they had been played. Most input is made so that a sample's value tells its place
 * or so that neighbouring samples hardly differ, which makes gaps, jumps and fades visible as
 * numbers. TestRun supplies the sound files, the clock and the logged errors.
 */
using Engine.Hosting;
using Engine.Objects;
using Engine.Sound;
using Xunit;

namespace Engine.Tests.Sound;

public sealed class AudioSourceTests
{
    /// <summary>
    /// Device and voice in one object: CreateVoice returns the device itself, so a test with one
    /// source finds its queue directly in Heard.
    /// </summary>
    private sealed class Device : ISoundDevice, IVoice
    {
        public List<float> Heard { get; } = [];
        public float Volume { get; set; }
        public float Speed { get; set; }
        public int Queued => Heard.Count;
        /// <summary>What it has played, silence included. While a long piece is copied for it, it plays on.</summary>
        public List<float> Played { get; init; }
        public IVoice CreateVoice(int channels) => this;

        public void Queue(ReadOnlySpan<float> samples)
        {
            // Plays 1024 samples before the new ones are added, so the source has to cope with a
            // queue that shrinks while it hands over a long portion.
            if (Played != null && Queued > 0 && samples.Length >= 16384) Play(1024);
            Heard.AddRange(samples);
        }

        public void Clear() => Heard.Clear();
        public void Dispose() { }

        public void Play(int count)
        {
            // When fewer samples are queued than asked for, the rest is recorded as zeros, so a
            // gap shows up in Played.
            int there = Math.Min(count, Queued);
            Played.AddRange([.. Heard[..there], .. new float[count - there]]);
            Heard.RemoveRange(0, there);
        }
    }

    [Theory]
    [InlineData("{ broken")]
    [InlineData("""{ "layers": [null] }""")]
    [InlineData("""{ "layers": [{ "wave": "Sine", "attack": -1 }, { "wave": "Sine", "hold": 1 }] }""")]
    [InlineData("""{ "layers": [{ "wave": "Sine", "hold": 1 }], "room": { "seconds": -3 } }""")]
    [InlineData("""{ "layers": [{ "wave": "Sine", "hold": 1e9 }] }""")]
    [InlineData("""{ "layers": [{ "modes": [["a", 1, 1]] }] }""")]
    public void ASoundThatCannotBeMadeIsSilent(string recipe)
    {
        using TestRun game = new(("sounds/crash.json", recipe));
        game.Host.Speaker = new Device();
        AudioSource source = Source(Sounds.Get("crash"));
        source.Play();
        source.Stop();
        // Single also demands that playing and stopping the silent clip add no further error.
        Assert.Contains("\"crash\" stays silent", Assert.Single(game.Errors));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PositionFollowsTheClockWithOrWithoutADevice(bool hasDevice)
    {
        using TestRun game = new();
        Device device = new();
        if (hasDevice) game.Host.Speaker = device;
        AudioSource source = Source(Ramp(1));

        source.Play();
        // The position comes from the passing time: this device takes nothing out of its queue by
        // itself, and the case without one expects the same values.
        game.Frame(0.25);
        Assert.Equal((true, 0.25f), (source.IsPlaying, source.Position));
        source.Pause();
        game.Frame(0.5);
        Assert.Equal((false, 0.25f), (source.IsPlaying, source.Position));
        source.Play();
        // Pausing leaves a fade-out of 240 samples that ends in 0 at index 239. The rest begins at
        // sample 12000 (0.25 s at 48000 a second), faded in from 1/240 of its value, which gives
        // 50 at index 240.
        if (hasDevice) Assert.Equal([0f, 12000 * (1 / 240f)], device.Heard[239..241]); // the end of what was broken off, then the rest
        source.Pitch = 2;
        // At double pitch 0.25 s moves the position by 0.5, from 0.25 to 0.75. The next frame
        // would reach 1.25, past the end of the one-second clip, so the source stops and returns
        // to 0.
        game.Frame(0.25);
        Assert.Equal(0.75f, source.Position);
        game.Frame(0.25);
        Assert.Equal((false, 0f), (source.IsPlaying, source.Position));
        source.Position = 0;
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Pitch = 1;
        source.Position = 0.75f;
        source.Play();
        // From 0.75 half a second leads to 1.25, which wraps round to 0.25. The last quarter of
        // the clip is 12000 samples, so the seam lies between indices 11999 and 12000.
        game.Frame(0.5);
        Assert.Equal((true, 0.25f), (source.IsPlaying, source.Position));
        if (hasDevice) Assert.Equal([47999f, 0f], device.Heard[11999..12001]);
        source.SceneObject.SetActive(false);
        Assert.False(source.IsPlaying);
        // Of the queued sound just the fade-out is left, 240 samples that end in silence.
        if (hasDevice) Assert.Equal((240, 0f), (device.Heard.Count, device.Heard[^1]));
    }

    [Fact]
    public void ALongLoopComesInPortionsWithoutAGapAndFadesWhereItIsBrokenOff()
    {
        const int aFrame = ISoundDevice.SampleRate / 10, length = 35 * aFrame;
        using TestRun game = new();
        Device device = new();
        game.Host.Speaker = device;
        AudioSource source = Source(Ramp(3.5f));
        source.Loop = true;
        source.Play();

        List<float> played = [];
        // Stops at 480000 samples, 100 frames: two whole rounds of 168000 and 144000 of the third.
        // Five frames then remain of this round, so the queue can already hold the start of the
        // next.
        while (played.Count < 2 * length + 30 * aFrame) // ends with the next round's beginning in the queue
        {
            // At least one frame must be waiting or the device would run dry, and at most two
            // seconds, less than the 3.5 s clip.
            Assert.InRange(device.Queued, aFrame, 2 * ISoundDevice.SampleRate);
            played.AddRange(device.Heard[..aFrame]);
            device.Heard.RemoveRange(0, aFrame);
            game.Frame(0.1);
        }
        Assert.Equal(Enumerable.Range(0, played.Count).Select(static i => (float)(i % length)), played);
        source.Stop();
        // The fade has to start near the level last played; a hard cut to silence would give 0, a
        // wrong place in the clip another ratio.
        Assert.InRange(device.Heard[0] / played[^1], 0.99f, 1);
    }

    /// <summary>A sound that changes slowly is heard so, whatever happens to it: a sudden step would be a tick, silence a gap.</summary>
    [Theory]
    [InlineData("goes on after a pause")]
    [InlineData("goes on elsewhere")]
    [InlineData("goes on just before its loop's end")]
    [InlineData("begins to loop")]
    [InlineData("loops no more")]
    [InlineData("plays faster")]
    public void NothingTicksInTheMiddleOfASound(string change)
    {
        using TestRun game = new();
        List<float> played = [];
        Device device = new() { Played = played };
        game.Host.Speaker = device;
        const int half = ISoundDevice.SampleRate;
        // Falls evenly from 1 to 0.5 in the first second and climbs back in the next, so the
        // loop's seam is smooth too and the level stays at 0.5 or above.
        AudioSource source = Source(AudioClip.FromSamples([.. Enumerable.Range(0, 2 * half).Select(static i => 0.5f + Math.Abs(half - i) / 2f / half)]));
        // The two cases named here start out looping; "begins to loop" starts without and is
        // switched below.
        source.Loop = change is "loops no more" or "goes on just before its loop's end";
        source.Play();
        Listen(0.5);
        Assert.Equal(1, played[0]); // its beginning keeps its edge

        if (change == "goes on after a pause")
        {
            source.Pause();
            Listen(0.1);
            Assert.Equal(0, played[^1]);
            source.Play();
        }
        else if (change == "goes on elsewhere") source.Position = 1;
        else if (change == "goes on just before its loop's end") source.Position = 1.999f;
        else if (change == "plays faster") source.Pitch = 1.5f;
        else source.Loop = !source.Loop;
        Listen(0.5);
        // A fade over 240 samples changes by at most 1/240, about 0.0042, a sample and passes; an
        // abrupt cut from 0.5 or more does not.
        Assert.All(played.Zip(played.Skip(1)), static step => Assert.InRange(step.Second - step.First, -0.005f, 0.005f));
        // A pause is meant to reach silence, so that case is left out; elsewhere a level below
        // 0.49 would be a gap.
        if (change != "goes on after a pause") Assert.InRange(played.Min(), 0.49f, 1);

        void Listen(double seconds)
        {
            // The threshold absorbs rounding: taking 0.1 from 0.5 five times may leave a tiny
            // rest, which would otherwise add a turn.
            for (; seconds > 0.001; seconds -= 0.1)
            {
                device.Play(ISoundDevice.SampleRate / 10);
                game.Frame(0.1);
            }
        }
    }

    [Fact]
    public void ClipsComeFromFilesAndRecipes()
    {
        byte[] wav = [.. "RIFF"u8, 44, 0, 0, 0, .. "WAVEfmt "u8, 16, 0, 0, 0, 1, 0, 2, 0, 0xC0, 0x5D, 0, 0, 0, 0x77,
            1, 0, 4, 0, 16, 0, .. "data"u8, 8, 0, 0, 0, 0, 0x40, 0, 0, 0, 0xC0, 0, 0];
        using TestRun game = new(
            ("sounds/click.json", """{ "peak": 0.5, "layers": [ { "modes": [[900, 1, 0.05]], "again": [[0.1, 1]] }, { "wave": "noise", "decay": 0.01 } ] }"""),
            ("sounds/tone.json", """{ "layers": [ { "wave": "sine", "pitch": 1000, "hold": 0.08, "decay": 0.019 } ] }"""),
            ("sounds/two-tones.json", """
                { "use": "tone", "pitch": 2, "layers": [ { "wave": "sine", "pitch": 500, "hold": 0.08, "decay": 0.019,
                  "start": 0.1, "again": [[0.2, 1, 2]] } ] }
                """),
            ("sounds/wrong.json", """{ "layers": [ { "wav": "noise" } ] }"""));
        AudioClip click = Sounds.Get("click"), other = Sounds.Get("click~1");
        // The repeat begins at 0.1 and the mode lasts 0.05, hence 0.15 seconds; "peak" sets the
        // loudest sample.
        Assert.Equal((0.15f, 0.5f), (click.Length, click.Samples.ToArray().Max(MathF.Abs)));
        Assert.Same(click, Sounds.Get("click"));
        // The suffix asks for a variant of the same recipe, whose samples must differ.
        Assert.False(click.Samples.SequenceEqual(other.Samples));

        Assert.Equal([0.5f, 0, 0, 0, -0.5f, 0, -0.5f, 0], WavFile.Read(wav).Samples.Value);
        // Each tone lasts about a tenth of a second. The used one at double pitch gives 200
        // cycles, the 500 Hz layer 50 and its repeat at double pitch 100, together 350.
        Assert.Equal((100, 350), (Cycles(Sounds.Get("tone")), Cycles(Sounds.Get("two-tones"))));

        Assert.Equal((0, 0), (Sounds.Get("wrong").Length, Sounds.Get("missing").Length));
        Assert.Collection(game.Errors, static error => Assert.Contains("sounds/wrong.json:1", error), static error => Assert.Contains("missing", error));
        AudioSource silent = Source(Sounds.Get("missing"));
        // Looping an empty clip is the edge case here: there is no length to wrap round, and the
        // position must stay 0.
        silent.Loop = true;
        silent.Play();
        game.Frame();
        Assert.Equal(0, silent.Position);
    }

    private static int Cycles(AudioClip clip)
    {
        int cycles = 0;
        float last = 0;
        foreach (float sample in clip.Samples)
        {
            // Counts upward crossings of zero. As last starts at 0, a clip that rises from silence
            // has its first cycle counted.
            if (last <= 0 && sample > 0) cycles++;
            last = sample;
        }
        return cycles;
    }

    private static AudioSource Source(AudioClip clip)
    {
        AudioSource source = new SceneObject("Source").AddComponent<AudioSource>();
        source.Clip = clip;
        return source;
    }

    /// <summary>
    /// A clip whose sample i has the value i, so that a sample found in the queue tells which place
    /// in the clip it came from.
    /// </summary>
    private static AudioClip Ramp(float seconds)
    {
        float[] samples = new float[(int)(seconds * ISoundDevice.SampleRate)];
        for (int i = 0; i < samples.Length; i++) samples[i] = i;
        return AudioClip.FromSamples(samples);
    }
}
