using System.Buffers.Binary;

namespace Game.Core.Encryption;

/// <summary>A whole number that never stands plainly in memory. Reads 0 when its bytes were tampered with.</summary>
public abstract class EncryptedValue<T> where T : struct
{
    private ScrambledBytes scrambled;
    private uint noiseLevel = 3;

    /// <summary>The plain number. Every assignment scrambles anew.</summary>
    public abstract T Value { get; set; }

    /// <summary>Noise bytes added to each significant one, at most 255.</summary>
    public uint NoiseLevel
    {
        get => noiseLevel;
        set
        {
            if (value < 256) noiseLevel = value;
        }
    }

    public void Reset() => scrambled = default;

    /// <summary>
    /// The stored form, which any later run can read. A restored value gives the same bytes again until it is assigned,
    /// or the cloud copy of an untouched wallet would seem to differ from it.
    /// </summary>
    public byte[] GetBytes() => EncryptedValueFormat.Write(scrambled);

    /// <summary>Restores what <see cref="GetBytes"/> gave. Malformed bytes change nothing.</summary>
    public void SetFromBytes(byte[] bytes)
    {
        if (bytes is not { Length: > 0 }) return;
        switch (bytes[0])
        {
            case 2 when EncryptedValueFormat.TryRead(bytes, out var read):
                scrambled = read;
                break;
            case 1 when EncryptedValueFormat.TryReadVersion1(bytes, out var plain):
                if (plain.Length == 0) Reset();
                else Encrypt(plain);
                break;
        }
    }

    public override string ToString() => Value.ToString();

    protected void Encrypt(ReadOnlySpan<byte> plain) => scrambled = Encryptor.GetEncryptor().EncryptWithNoise(plain, noiseLevel);

    protected void Decrypt(Span<byte> plain) => Encryptor.DecryptWithNoise(scrambled, plain);

    internal ref ScrambledBytes Scrambled => ref scrambled;
}

public sealed class EncryptedInt : EncryptedValue<int>
{
    public EncryptedInt() { }

    public EncryptedInt(int value, uint noiseLevel)
    {
        NoiseLevel = noiseLevel;
        Value = value;
    }

    public override int Value
    {
        get
        {
            Span<byte> plain = stackalloc byte[sizeof(int)];
            Decrypt(plain);
            return BinaryPrimitives.ReadInt32LittleEndian(plain);
        }
        set
        {
            Span<byte> plain = stackalloc byte[sizeof(int)];
            BinaryPrimitives.WriteInt32LittleEndian(plain, value);
            Encrypt(plain);
        }
    }
}

public sealed class EncryptedLong : EncryptedValue<long>
{
    public EncryptedLong() { }

    public EncryptedLong(long value, uint noiseLevel)
    {
        NoiseLevel = noiseLevel;
        Value = value;
    }

    public EncryptedLong(byte[] data, uint noiseLevel)
    {
        NoiseLevel = noiseLevel;
        SetFromBytes(data);
    }

    public override long Value
    {
        get
        {
            Span<byte> plain = stackalloc byte[sizeof(long)];
            Decrypt(plain);
            return BinaryPrimitives.ReadInt64LittleEndian(plain);
        }
        set
        {
            Span<byte> plain = stackalloc byte[sizeof(long)];
            BinaryPrimitives.WriteInt64LittleEndian(plain, value);
            Encrypt(plain);
        }
    }
}
