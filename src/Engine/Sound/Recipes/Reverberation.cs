/*
 * Adds a room's echoes to the samples in place, through four delay lines of prime lengths, so that
 * their returns seldom coincide. For each sample, Add hears all four before it sends to any,
 * because each is fed a mix of all.
 */
using System.Runtime.CompilerServices;
using Engine.Hosting;

namespace Engine.Sound.Recipes;

/// <summary>What a room sends back: four echoes that feed each other and lose their highs on the way.</summary>
internal static class Reverberation
{
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Add(float[] samples, SoundRoom room)
    {
        Echo first = new(337, room), second = new(521, room), third = new(787, room), fourth = new(1103, room);
        float gain = room.Gain;
        for (int i = 0; i < samples.Length; i++)
        {
            float dry = samples[i], a = first.Hear(), b = second.Hear(), c = third.Hear(), d = fourth.Hear();
            first.Send(dry + a + b + c + d);
            second.Send(dry + a - b + c - d);
            third.Send(dry + a + b - c - d);
            fourth.Send(dry + a - b - c + d);
            samples[i] = dry + gain * (a - b + c - d);
        }
    }

    private struct Echo(int delay, SoundRoom room)
    {
        private readonly float[] way = new float[delay];
        /// <summary>
        /// The sign patterns in Add double the amplitude of what they mix, and 0.5 takes that back.
        /// The power spreads the fall to a thousandth over room.Seconds: a delay of a third of it
        /// gives 0.1, so keep is 0.05.
        /// </summary>
        private readonly float keep = 0.5f * MathF.Pow(0.001f, delay / (room.Seconds * ISoundDevice.SampleRate));
        private float dull;
        private int place;

        public float Hear()
        {
            dull += 0.6f * (way[place] - dull);
            return dull * keep;
        }

        public void Send(float sample)
        {
            // Overwrites the slot that Hear has just read, so Hear must come first.
            way[place] = sample;
            if (++place == way.Length) place = 0;
        }
    }
}
