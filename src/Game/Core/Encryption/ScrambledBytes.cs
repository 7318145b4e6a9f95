namespace Game.Core.Encryption;

/// <summary>A number in scrambled form: its significant bytes, each hidden in a group of noise.</summary>
/// <param name="Seed">Tells the encryptor that scrambled it. Each run normally has another.</param>
/// <param name="Data">The scrambled bytes with the noise around them; null when there is no number.</param>
/// <param name="Key">Starts the chained substitution.</param>
/// <param name="Offsets">Where each scrambled byte lies inside its group; null without noise.</param>
/// <param name="Checksum">Detects any change to the other fields.</param>
/// <param name="NumCutStartingBytes">Zero bytes left out at the low end of the number.</param>
/// <param name="NumCutEndingBytes">Zero bytes left out at its high end.</param>
internal readonly record struct ScrambledBytes(
    byte Seed, byte[] Data, byte Key, byte[] Offsets, byte Checksum, uint NumCutStartingBytes, uint NumCutEndingBytes)
{
    private const byte ChecksumStart = 0xA7;

    public static byte ChecksumOf(ReadOnlySpan<byte> data)
    {
        byte sum = ChecksumStart;
        foreach (byte b in data) sum ^= b;
        return sum;
    }

    /// <summary>The checksum that these fields ought to have.</summary>
    public byte ComputeChecksum()
    {
        // Turning the sum between these bytes catches two that swapped places: 256 must not become 65,536.
        byte sum = ChecksumOf(Data);
        foreach (byte offset in Offsets ?? []) sum = Fold(sum, offset);
        sum = Fold(sum, (byte)NumCutStartingBytes);
        sum = Fold(sum, (byte)NumCutEndingBytes);
        return Fold(Fold(sum, Key), Seed);
    }

    public ScrambledBytes WithChecksum() => this with { Checksum = ComputeChecksum() };

    /// <summary>How many bytes lie hidden in the data, or -1 when the fields contradict each other.</summary>
    public int CountHiddenBytes()
    {
        if (Data is null || Checksum != ComputeChecksum()) return -1;
        if (Offsets.IsNullOrEmpty()) return Data.Length;
        if (Data.Length == 0 || Data.Length % Offsets.Length != 0) return -1;
        int group = Data.Length / Offsets.Length;
        foreach (byte offset in Offsets)
        {
            if (offset >= group) return -1;
        }
        return Offsets.Length;
    }

    /// <summary>Where hidden byte <paramref name="index"/> lies in the data.</summary>
    public int PositionOf(int index) =>
        Offsets is { Length: > 0 } ? index * (Data.Length / Offsets.Length) + Offsets[index] : index;

    private static byte Fold(byte sum, byte next) => (byte)(byte.RotateLeft(sum, 1) ^ next);
}
