/*
 * Checks the game's real sounds rather than the code that plays them. The first test compares the
 * order of the samples with the constants in AudioEvents and measures each clip for length,
 * loudness and clean edges. The second plays a shot and compares its sounds, by volume and
 * Loudness, with that of a button.
 */
using System.Reflection;
using Engine.Hosting;
using Engine.Objects;
using Engine.Sound;
using Game.Audio;
using Game.Tests.Matches;
using Xunit;

namespace Game.Tests.Audio;

public class SoundContentTests
{
    [Fact]
    public void EverySoundStandsInItsPlaceAndIsHeardWithoutClicks()
    {
        using PlayedGame game = new();
        IReadOnlyList<AudioSample> samples = AudioManager.Instance.SampleDictionary.Entries;
        // Gathered rather than asserted one by one, so that a single run reports all of them.
        List<string> mistakes = [];
        foreach (FieldInfo place in typeof(AudioEvents).GetFields().Where(static field => field.IsLiteral))
        {
            AudioSample sample = samples[(int)place.GetRawConstantValue()];
            // The constant's value is the place in the list, and its name without "AudioEvent"
            // must be the sample's name with "Index" behind it: a sample Button needs ButtonIndex.
            // A sample inserted in the middle shifts those after it and is reported here.
            if (place.Name.Replace("AudioEvent", "") != sample.Name + "Index") mistakes.Add($"{sample.Name} stands where the game looks for {place.Name}.");
        }
        AudioClip[] music = [.. samples.Where(static sample => sample.PoolType == AudioSourcePoolType.Music).SelectMany(static sample => sample.Clips)];
        foreach (AudioClip clip in samples.SelectMany(static sample => sample.Clips).Distinct())
        {
            float[] heard = clip.Samples.ToArray();
            // A clip without samples counts as loudness 0. It is then reported as too quiet, and
            // the next branch, which reads its first and last sample, is not reached.
            float loudest = heard.Select(MathF.Abs).DefaultIfEmpty().Max();
            if (clip.Length > 4 && !music.Contains(clip)) mistakes.Add($"{clip.Name} takes {clip.Length} s.");
            if (loudest is not (> 0.03f and < 1)) mistakes.Add($"{clip.Name} is as loud as {loudest}.");
            else if (MathF.Abs(heard[0]) > 0.01f || MathF.Abs(heard[^1]) > 0.01f) mistakes.Add($"{clip.Name} begins or ends with a click.");
        }
        Assert.Empty(mistakes);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void AnOrdinaryShotIsHeardBesideAButton()
    {
        using PlayedMatch match = PlayedMatch.On("", """{ "use": "Ball1", "position": [40, 0] }""");
        Dictionary<string, float> heard = [];
        match.Game.AfterFrame = () =>
        {
            foreach (AudioSource source in Loaded.All<AudioSource>().Where(static source => source.IsPlaying))
            {
                // Variants such as "long~2" count as the same sound.
                string sound = source.Clip.Name.Split('~')[0];
                // Keeps the loudest moment of each sound, since a collision can be heard several
                // times in one shot.
                heard[sound] = MathF.Max(heard.GetValueOrDefault(sound), source.Volume * Loudness(source.Clip));
            }
        };
        AudioEvents.Button.Trigger(1);
        match.Shoot(PlayedMatch.Ball("Ball1").Position, 0.35f);
        // A sound that was never heard has no entry, so the test fails on it as well.
        Assert.All(["cue-weak", "ball-collision", "cushion"], sound => Assert.InRange(heard[sound] / heard["button"], 0.3f, 2));
    }

    /// <summary>Of its first 50 ms, as an ear takes in something short.</summary>
    private static float Loudness(AudioClip clip) =>
        MathF.Sqrt(clip.Samples.ToArray().Take(ISoundDevice.SampleRate / 20).Sum(static sample => sample * sample));
}
