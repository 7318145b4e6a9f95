/*
 * Writes scrambled values as bytes and reads them back. The present form is a version byte, two
 * bytes of packed field widths, then the fields in a fixed order, which Write and TryRead must
 * share. TryReadVersion1 instead decrypts an older form into plain bytes, which EncryptedValue
 * scrambles anew. All readers consume a shrinking span through the Take methods, which return
 * false when too few bytes are left.
 */
using System.Buffers.Binary;

namespace Game.Core.Encryption;

/// <summary>The stored form of encrypted values. Wallets on disk and in the cloud hold it, so it must stay readable.</summary>
internal static class EncryptedValueFormat
{
    private const byte Version = 2;
    private const int HeaderSize = 3;

    public static byte[] Write(in ScrambledBytes scrambled)
    {
        // A data width of 0 marks a value that was never assigned; TryRead gives the default for
        // it.
        if (scrambled.Data is null) return [Version, 0];
        // Width 1 with length 0. TryRead gives the default for this too, so empty data comes back
        // as none.
        if (scrambled.Data.Length == 0) return [Version, 1, 0, 0];

        // Missing and empty offsets both count as 0, and both are read back as an empty array.
        uint offsets = (uint)(scrambled.Offsets?.Length ?? 0);
        int dataSize = SizeOf((uint)scrambled.Data.Length);
        // A zero takes no bytes at all: its width of 0 is enough for TakeNumber to give 0 again.
        int startSize = SizeOrNone(scrambled.NumCutStartingBytes);
        int endSize = SizeOrNone(scrambled.NumCutEndingBytes);
        int offsetsSize = SizeOrNone(offsets);
        const int seedSize = 1;

        // The two zeros hold the place of the widths, which are filled in at the end.
        List<byte> bytes = [Version, 0, 0];
        AddNumber(bytes, (uint)scrambled.Data.Length, dataSize);
        bytes.AddRange(scrambled.Data);
        AddNumber(bytes, scrambled.NumCutStartingBytes, startSize);
        AddNumber(bytes, scrambled.NumCutEndingBytes, endSize);
        AddNumber(bytes, offsets, offsetsSize);
        bytes.AddRange(scrambled.Offsets ?? []);
        bytes.Add(scrambled.Key);
        bytes.Add(scrambled.Checksum);
        AddNumber(bytes, scrambled.Seed, seedSize);

        // Each width takes three bits, lowest first. With 12 data bytes, no cuts and 4 offsets
        // this is 1 + 512 + 4096 = 4609, stored as 0x01, 0x12.
        int sizes = dataSize | startSize << 3 | endSize << 6 | offsetsSize << 9 | seedSize << 12;
        bytes[1] = (byte)sizes;
        bytes[2] = (byte)(sizes >> 8);
        return [.. bytes];
    }

    /// <summary>False for malformed or damaged bytes.</summary>
    public static bool TryRead(ReadOnlySpan<byte> bytes, out ScrambledBytes scrambled)
    {
        scrambled = default;
        if (bytes.Length < 2) return false;
        // Must come before the check of the header's size, because the form for no value is only
        // two bytes long.
        if ((bytes[1] & 7) == 0) return true;
        if (bytes.Length < HeaderSize) return false;

        int sizes = BinaryPrimitives.ReadUInt16LittleEndian(bytes[1..]);
        ReadOnlySpan<byte> rest = bytes[HeaderSize..];
        if (!TakeNumber(ref rest, sizes & 7, out uint length)) return false;
        if (length == 0) return true;
        // The order is that of Write; each step starts where the last one ended. The seed may have
        // any width up to four bytes, but its value must fit one.
        if (!TakeBytes(ref rest, length, out byte[] data) ||
            !TakeNumber(ref rest, sizes >> 3 & 7, out uint cutStart) ||
            !TakeNumber(ref rest, sizes >> 6 & 7, out uint cutEnd) ||
            !TakeNumber(ref rest, sizes >> 9 & 7, out uint offsetCount) ||
            !TakeBytes(ref rest, offsetCount, out byte[] offsets) ||
            !TakeBytes(ref rest, 2, out byte[] keyAndChecksum) ||
            !TakeNumber(ref rest, sizes >> 12 & 7, out uint seed) || seed > byte.MaxValue) return false;

        ScrambledBytes read = new((byte)seed, data, keyAndChecksum[0], offsets, keyAndChecksum[1], cutStart, cutEnd);
        // A negative count means the parts do not agree. The result is assigned only after this
        // check, so a failed read leaves the default.
        if (read.CountHiddenBytes() < 0) return false;
        scrambled = read;
        return true;
    }

    /// <summary>Reads the first form, which nothing writes any more, into plain bytes. They are empty when it held none or was damaged.</summary>
    public static bool TryReadVersion1(ReadOnlySpan<byte> bytes, out byte[] plain)
    {
        plain = [];
        ReadOnlySpan<byte> rest = bytes[1..];
        // False means the bytes end too early or the seed is too large, and the caller keeps its
        // value. True with empty plain bytes makes the caller reset it.
        if (!TakeCounted(ref rest, out byte[] data) ||
            !TakeBytes(ref rest, 1, out byte[] key) ||
            !TakeCounted(ref rest, out byte[] offsets) ||
            !TakeBytes(ref rest, 1, out byte[] checksum) ||
            !TakeNumber(ref rest, 4, out uint seed) || seed > byte.MaxValue) return false;

        // This form's checksum covers the data alone.
        if (data.Length == 0 || ScrambledBytes.ChecksumOf(data) != checksum[0]) return true;
        // This form stores no cuts, hence the zeros. WithChecksum replaces the checksum, as the
        // stored one was already compared above.
        ScrambledBytes read = new ScrambledBytes((byte)seed, data, key[0], offsets, 0, 0, 0).WithChecksum();
        int count = read.CountHiddenBytes();
        if (count <= 0) return true;
        plain = new byte[count];
        Encryptor.DecryptWithNoise(read, plain);
        return true;
    }

    /// <summary>
    /// The fewest whole bytes that hold the number: 255 needs 1, 256 needs 2. Zero still takes 1,
    /// which keeps a length of 0 apart from no data.
    /// </summary>
    private static int SizeOf(uint number) => number switch { <= 0xFF => 1, <= 0xFFFF => 2, <= 0xFFFFFF => 3, _ => 4 };

    private static int SizeOrNone(uint number) => number == 0 ? 0 : SizeOf(number);

    private static void AddNumber(List<byte> bytes, uint number, int size)
    {
        // Lowest byte first, as TakeNumber expects: 300 in two bytes is 0x2C, 0x01.
        for (int i = 0; i < size; i++) bytes.Add((byte)(number >> 8 * i));
    }

    private static bool TakeNumber(ref ReadOnlySpan<byte> rest, int size, out uint number)
    {
        number = 0;
        // Three bits can name widths up to 7, but a uint holds only 4 bytes. On failure the span
        // stays where it was.
        if (size > 4 || rest.Length < size) return false;
        for (int i = 0; i < size; i++) number |= (uint)rest[i] << 8 * i;
        rest = rest[size..];
        return true;
    }

    private static bool TakeBytes(ref ReadOnlySpan<byte> rest, uint count, out byte[] taken)
    {
        taken = null;
        // The comparison is made in 64 bits, so a count beyond the int range fails here and the
        // casts below cannot overflow.
        if (rest.Length < count) return false;
        taken = rest[..(int)count].ToArray();
        rest = rest[(int)count..];
        return true;
    }

    /// <summary>Takes an array after its length. An empty one is followed by a byte that only told it from none.</summary>
    private static bool TakeCounted(ref ReadOnlySpan<byte> rest, out byte[] taken)
    {
        taken = null;
        if (!TakeNumber(ref rest, 4, out uint count)) return false;
        if (count > 0) return TakeBytes(ref rest, count, out taken);
        taken = [];
        // The extra byte must be consumed, or every later field would be read one byte too early.
        return TakeBytes(ref rest, 1, out _);
    }
}
