/*
 * Renders a recipe layer by layer: Strike or Play fills a buffer of its own, Filter shapes it, and
 * Mix adds it to the whole at each stroke's start. Reverberation then works on the whole mix, and
 * Level comes last, since layers and echoes add up to an unknown height. One NoiseSource runs
 * through a whole render, so changing the order or number of draws changes every later noise and
 * variation.
 */
using System.Runtime.CompilerServices;
using Engine.Hosting;

namespace Engine.Sound.Recipes;

/// <summary>Turns recipes into samples. The same recipe and variation always sound the same.</summary>
internal static class SoundRenderer
{
    private const float SampleRate = ISoundDevice.SampleRate;
    /// <summary>A thousandth, where a decay ends: 60 decibels down.</summary>
    private const float Silence = 0.001f;

    /// <param name="variation">0 is the recipe itself; others differ slightly, as no two strokes are alike.</param>
    public static float[] Render(SoundRecipe recipe, int variation = 0)
    {
        float[] mix = new float[recipe.SampleCount];
        NoiseSource random = new(1 + variation);
        foreach (SoundLayer layer in recipe.Layers)
        {
            // Strokes at height 1 reuse this buffer, noise and all; another height is rendered
            // anew and draws further random numbers.
            float[] samples = Make(layer, 1);
            Mix(samples, mix, layer.Start, layer.Gain);
            foreach (Stroke stroke in layer.Again)
                Mix(stroke.Height == 1 ? samples : Make(layer, stroke.Height), mix, stroke.Start, layer.Gain * stroke.Gain);
        }
        if (recipe.Room != null) Reverberation.Add(mix, recipe.Room);
        Level(mix, recipe.Peak);
        return mix;

        float[] Make(SoundLayer layer, float height)
        {
            float[] samples = new float[(int)(layer.Length * SampleRate)];
            // Variety 0 makes Around return exactly 1, though it still draws. Sine and triangle
            // layers draw nothing and so sound alike in every variation.
            if (layer.Modes.Count > 0) Strike(samples, layer, height * layer.Height, variation == 0 ? 0 : 1, random);
            else Play(samples, layer, height * layer.Height, random);
            // The filter frequencies stay as written; height does not move them.
            Filter(samples, layer);
            return samples;
        }
    }

    private static void Mix(float[] samples, float[] mix, float seconds, float gain)
    {
        // What would run past the end of the mix is cut off; a start beyond it gives a negative
        // count, and nothing is added.
        int start = (int)(seconds * SampleRate), count = Math.Min(samples.Length, mix.Length - start);
        for (int i = 0; i < count; i++) mix[start + i] += samples[i] * gain;
    }

    /// <summary>Lets each mode ring as a turning pointer that shrinks.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Strike(float[] samples, SoundLayer layer, float height, float variety, NoiseSource random)
    {
        foreach (Mode mode in layer.Modes)
        {
            float frequency = mode.Pitch * height * Around(0.02f), decay = mode.Decay;
            float gain = mode.Gain * Around(0.2f) * Wakefulness(frequency * layer.Contact);
            // Multiplied once per sample, shrink reaches Silence after decay seconds.
            float angle = MathF.Tau * frequency / SampleRate, shrink = MathF.Pow(Silence, 1 / (decay * SampleRate));
            float turnX = MathF.Cos(angle) * shrink, turnY = MathF.Sin(angle) * shrink;
            // The output is y, which starts at 0, so the stroke begins without a jump. Turning the
            // pointer spares a sine per sample.
            float x = gain, y = 0;
            int count = Math.Min(samples.Length, (int)(decay * SampleRate));
            for (int i = 0; i < count; i++)
            {
                samples[i] += y;
                (x, y) = (x * turnX - y * turnY, x * turnY + y * turnX);
            }
        }

        float Around(float spread) => 1 + random.Next() * spread * variety;
    }

    /// <summary>How strongly a push of half a sine wave's shape wakes a mode, by the mode's cycles during the push.</summary>
    private static float Wakefulness(float cycles)
    {
        // With no contact time cycles is 0 and each mode wakes fully; one cycle gives 1/3. At half
        // a cycle both cosine and divisor vanish, so their limit, pi/4, stands in.
        float beside = 1 - 4 * cycles * cycles;
        return MathF.Abs(beside) < 0.001f ? MathF.PI / 4 : MathF.Abs(MathF.Cos(MathF.PI * cycles) / beside);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Play(float[] samples, SoundLayer layer, float height, NoiseSource random)
    {
        float attack = layer.Attack * SampleRate, fall = attack + layer.Hold * SampleRate;
        // The lower bound of one sample avoids a division by zero when decay is 0.
        float shrink = MathF.Pow(Silence, 1 / Math.Max(1, layer.Decay * SampleRate));
        float phase = 0, level = 1, step = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            // Step is in cycles per sample. The glide is read only every 16 samples, as its power
            // is costly.
            if (i % 16 == 0) step = height * layer.Pitch.At(i / (float)samples.Length) / SampleRate;
            // Adding up steps keeps the wave continuous while the pitch glides; wrapping to below
            // 1 keeps the float precise.
            phase += step;
            phase -= MathF.Floor(phase);
            if (i > fall) level *= shrink;
            // The + 1 lets an attack of 0 start at full level. The triangle runs 0, 1, 0, -1 at
            // phases 0, 0.25, 0.5, 0.75, in step with the sine, which also serves Wave.None.
            samples[i] = level * Math.Min(1, (i + 1) / (attack + 1)) * layer.Wave switch
            {
                Wave.Noise => random.Next(),
                Wave.Triangle => 1 - 4 * MathF.Abs(MathF.Round(phase - 0.25f) - (phase - 0.25f)),
                _ => MathF.Sin(phase * MathF.Tau),
            };
        }
    }

    /// <summary>Two poles each way, in the form that stays calm while its frequency moves.</summary>
    private static void Filter(float[] samples, SoundLayer layer)
    {
        if (layer.LowPass != null) Pass(samples, layer.LowPass, keepsLow: true);
        if (layer.HighPass != null) Pass(samples, layer.HighPass, keepsLow: false);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Pass(float[] samples, Glide frequency, bool keepsLow)
    {
        // The square root of 2 gives the flattest response, without a bump at the cutoff.
        const float damping = 1.41421356f;
        float a = 0, b = 0, g = 0, scale = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            if (i % 16 == 0)
            {
                // The tangent grows without bound towards half the sample rate, so the frequency
                // stops at 0.49 of it.
                g = MathF.Tan(MathF.PI * Math.Min(frequency.At(i / (float)samples.Length) / SampleRate, 0.49f));
                scale = 1 / (1 + g * (g + damping));
            }
            // Solves for high with this sample's own band and low already in the equation, so the
            // loop has no delay. Then a and b carry both integrators to the next sample.
            float high = (samples[i] - (g + damping) * a - b) * scale;
            float band = g * high + a, low = g * band + b;
            a = g * high + band;
            b = g * band + low;
            samples[i] = keepsLow ? low : high;
        }
    }

    private static void Level(float[] samples, float peak)
    {
        float highest = 0;
        foreach (float sample in samples) highest = Math.Max(highest, MathF.Abs(sample));
        // A silent or empty mix has nothing to scale and would divide by zero.
        if (highest <= 0) return;
        float gain = peak / highest;
        foreach (ref float sample in samples.AsSpan()) sample *= gain;
    }

    /// <summary>White noise from -1 to 1, the same for the same seed.</summary>
    private sealed class NoiseSource(int seed)
    {
        /// <summary>
        /// The multiplier is odd, so only seed 0 gives state 0, from which Next would return
        /// nothing but 0.
        /// </summary>
        private uint state = (uint)seed * 2654435761;

        public float Next()
        {
            state ^= state << 13;
            state ^= state >> 17;
            state ^= state << 5;
            return (int)state * (1 / 2147483648f);
        }
    }
}
