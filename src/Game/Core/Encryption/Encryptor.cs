namespace Game.Core.Encryption;

/// <summary>Scrambles numbers for memory with a byte substitution that depends only on its seed.</summary>
public sealed class Encryptor
{
    private static readonly Lazy<Encryptor>[] encryptors =
        [.. Enumerable.Range(0, 256).Select(seed => new Lazy<Encryptor>(() => new Encryptor((byte)seed)))];

    private static readonly PerRun<Encryptor> singleton = new(() => GetEncryptor((byte)(Clock.UtcNow.Ticks / TimeSpan.TicksPerMillisecond)));

    private readonly byte[] encryptionTable = new byte[256];
    private readonly byte[] decryptionTable = new byte[256];

    public byte Seed { get; }

    /// <summary>The encryptor of this run: each run normally scrambles with other tables.</summary>
    public static Encryptor GetEncryptor() => singleton.Value;

    public static Encryptor GetEncryptor(byte seed) => encryptors[seed].Value;

    internal static void UseForThisRun(byte seed) => singleton.Value = GetEncryptor(seed);

    private Encryptor(byte seed)
    {
        Seed = seed;
        for (int i = 0; i < 256; i++) encryptionTable[i] = (byte)i;

        // Saved wallets depend on these tables, so the generator is our own and must stay as it is.
        uint random = (seed + 1u) * 2654435761u;
        for (int i = 255; i > 0; i--)
        {
            random ^= random << 13;
            random ^= random >> 17;
            random ^= random << 5;
            int other = (int)(random % (uint)(i + 1));
            (encryptionTable[i], encryptionTable[other]) = (encryptionTable[other], encryptionTable[i]);
        }
        for (int i = 0; i < 256; i++) decryptionTable[encryptionTable[i]] = (byte)i;
    }

    /// <summary>Hides the little-endian bytes of a number, each among <paramref name="noiseLevel"/> random ones.</summary>
    internal ScrambledBytes EncryptWithNoise(ReadOnlySpan<byte> plain, uint noiseLevel)
    {
        int first = Math.Max(plain.IndexOfAnyExcept((byte)0), 0);
        int last = Math.Max(plain.LastIndexOfAnyExcept((byte)0), 0);
        int count = last - first + 1;
        int group = (int)noiseLevel + 1;

        var data = new byte[count * group];
        Random.Shared.NextBytes(data);
        var offsets = noiseLevel == 0 ? null : new byte[count];
        byte key = (byte)Random.Shared.Next(256);
        byte running = key;
        for (int i = 0; i < count; i++)
        {
            int offset = Random.Shared.Next(group);
            if (offsets is not null) offsets[i] = (byte)offset;
            data[i * group + offset] = running = encryptionTable[plain[first + i] ^ running];
        }
        return new ScrambledBytes(Seed, data, key, offsets, 0, (uint)first, (uint)(plain.Length - 1 - last)).WithChecksum();
    }

    /// <summary>Writes the number's bytes into <paramref name="plain"/>, or zeros when the scrambled form was tampered with.</summary>
    internal static void DecryptWithNoise(in ScrambledBytes scrambled, Span<byte> plain)
    {
        plain.Clear();
        int count = scrambled.CountHiddenBytes();
        if (count < 0 || (ulong)scrambled.NumCutStartingBytes + scrambled.NumCutEndingBytes + (uint)count != (uint)plain.Length) return;

        byte[] decryptionTable = GetEncryptor(scrambled.Seed).decryptionTable;
        byte running = scrambled.Key;
        for (int i = 0; i < count; i++)
        {
            byte hidden = scrambled.Data[scrambled.PositionOf(i)];
            plain[(int)scrambled.NumCutStartingBytes + i] = (byte)(decryptionTable[hidden] ^ running);
            running = hidden;
        }
    }
}
