using System.Buffers.Binary;

namespace Game.Core.Encryption;

/// <summary>A whole number that never stands plainly in memory. Reads 0 when its bytes were tampered with.</summary>
public abstract class EncryptedValue<T> where T : struct
{
    ScrambledBytes scrambled;
    uint noiseLevel = 3;
    // The same amount gives the same bytes in every run, or the cloud copy would seem to differ from the local one.
    byte[] restoredFrom;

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

    public void Reset() => Hold(default);

    /// <summary>The stored form, which any later run can read.</summary>
    public byte[] GetBytes() => (byte[])restoredFrom?.Clone() ?? EncryptedValueFormat.Write(scrambled, Encryptor.GetEncryptor().Seed);

    /// <summary>Restores what <see cref="GetBytes"/> gave. Malformed bytes change nothing.</summary>
    public void SetFromBytes(byte[] bytes)
    {
        if (bytes is not { Length: > 0 }) return;
        switch (bytes[0])
        {
            case 2 when EncryptedValueFormat.TryRead(bytes, out var read):
                Hold(read);
                restoredFrom = (byte[])bytes.Clone();
                break;
            case 1 when EncryptedValueFormat.TryReadVersion1(bytes, out var plain):
                Hold(plain.Length == 0 ? default : Encryptor.GetEncryptor().EncryptWithNoise(plain, noiseLevel));
                break;
        }
    }

    public override string ToString() => Value.ToString();

    protected void Encrypt(ReadOnlySpan<byte> plain) => Hold(Encryptor.GetEncryptor().EncryptWithNoise(plain, noiseLevel));

    protected void Decrypt(Span<byte> plain) => Encryptor.GetEncryptor().DecryptWithNoise(scrambled, plain);

    internal ref ScrambledBytes Scrambled => ref scrambled;

    void Hold(ScrambledBytes value)
    {
        scrambled = value;
        restoredFrom = null;
    }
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
