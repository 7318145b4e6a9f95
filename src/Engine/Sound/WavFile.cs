/*
 * Turns the bytes of a WAV file into a Recording of float samples at the sound device's rate. Read
 * walks the file's chunks, remembers the format from "fmt " and stops at the first "data" chunk.
 * Decode then scales that chunk's samples to about -1 to 1, and Resample stretches or squeezes
 * them to the device's rate. The format has to come before the data, and whatever can't be played
 * ends in a ContentException.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Engine.Content;
using Engine.Hosting;

namespace Engine.Sound;

/// <summary>Reads uncompressed WAV files of 8, 16, 24 or 32 bits and any sample rate.</summary>
internal static class WavFile
{
    public static Recording Read(ReadOnlySpan<byte> file)
    {
        if (file.Length < 12 || !file.StartsWith("RIFF"u8) || !file[8..].StartsWith("WAVE"u8)) throw new ContentException("It is no WAV file.");
        int kind = 0, channels = 0, rate = 0, bits = 0;
        for (int at = 12; at + 8 <= file.Length;)
        {
            // A chunk that claims more bytes than are left is cut to what is there, so a file that
            // breaks off still plays up to its end.
            int size = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(file[(at + 4)..]), (uint)(file.Length - at - 8));
            ReadOnlySpan<byte> part = file.Slice(at + 8, size);
            if (file[at..].StartsWith("fmt "u8) && size >= 16)
            {
                kind = BinaryPrimitives.ReadUInt16LittleEndian(part);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(part[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(part[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(part[14..]);
                // The extensible format keeps the real kind in the first two bytes of its
                // sub-format, at offset 24, hence the 26 bytes required.
                if (kind == 0xFFFE && size >= 26) kind = BinaryPrimitives.ReadUInt16LittleEndian(part[24..]);
            }
            else if (file[at..].StartsWith("data"u8))
            {
                // Without an earlier "fmt " chunk channels is still 0, so such a file is turned
                // away here too.
                if (channels is not (1 or 2) || rate is < 1000 or > 400_000) throw new ContentException("Only mono and stereo WAV files can be played.");
                float[] samples = Resample(Decode(part, kind, bits), channels, rate);
                return new(samples, channels);
            }
            // Chunks start at even offsets: one of 5 bytes is followed by a padding byte that its
            // size leaves out.
            at += 8 + size + size % 2;
        }
        throw new ContentException("The WAV file holds no samples.");
    }

    private static float[] Decode(ReadOnlySpan<byte> bytes, int kind, int bits)
    {
        int width = bits / 8;
        if ((kind, bits) is not ((1, 8 or 16 or 24 or 32) or (3, 32))) throw new ContentException("Only uncompressed WAV files can be played.");
        // Bytes at the end that make no whole float are dropped.
        if (kind == 3) return MemoryMarshal.Cast<byte, float>(bytes[..(bytes.Length / 4 * 4)]).ToArray();
        float[] samples = new float[bytes.Length / width];
        for (int i = 0; i < samples.Length; i++)
        {
            ReadOnlySpan<byte> sample = bytes.Slice(i * width, width);
            // 8-bit samples are unsigned with silence at 128; the wider ones are signed. In 24
            // bits the cast to sbyte carries the sign upwards, so FF FF FF becomes -1 and not
            // 16777215.
            samples[i] = width switch
            {
                1 => (sample[0] - 128) / 128f,
                2 => BinaryPrimitives.ReadInt16LittleEndian(sample) / 32768f,
                3 => (sample[0] | sample[1] << 8 | (sbyte)sample[2] << 16) / 8388608f,
                _ => BinaryPrimitives.ReadInt32LittleEndian(sample) / 2147483648f,
            };
        }
        return samples;
    }

    private static float[] Resample(float[] samples, int channels, int rate)
    {
        int count = samples.Length / channels;
        if (rate == ISoundDevice.SampleRate || count == 0) return samples;
        double step = rate / (double)ISoundDevice.SampleRate;
        // At half the device's rate step is 0.5, and 1000 frames become 2000.
        float[] result = new float[(int)(count / step) * channels];
        for (int i = 0; i < result.Length; i++)
        {
            double place = i / channels * step;
            // The integer division finds the frame first. In stereo with step 0.5, i = 3 is
            // channel 1 of frame 1 at place 0.5, halfway between source frames 0 and 1. The last
            // frame has no successor and blends with itself.
            int before = (int)place, after = Math.Min(before + 1, count - 1), channel = i % channels;
            result[i] = float.Lerp(samples[before * channels + channel], samples[after * channels + channel], (float)(place - before));
        }
        return result;
    }
}
