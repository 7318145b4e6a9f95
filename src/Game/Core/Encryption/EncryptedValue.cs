using System.Numerics;
using System.Runtime.CompilerServices;

namespace Game.Core.Encryption;

/// <summary>A whole number that never stands plainly in memory. Reads 0 when its bytes were tampered with.</summary>
public abstract class EncryptedValue<T> where T : struct, IBinaryInteger<T>
{
    private ScrambledBytes scrambled;
    private uint noiseLevel = 3;

    /// <summary>The plain number. Every assignment scrambles anew.</summary>
    public T Value
    {
        get
        {
            Span<byte> plain = stackalloc byte[Unsafe.SizeOf<T>()];
            Encryptor.DecryptWithNoise(scrambled, plain);
            return T.ReadLittleEndian(plain, isUnsigned: false);
        }
        set
        {
            Span<byte> plain = stackalloc byte[Unsafe.SizeOf<T>()];
            value.WriteLittleEndian(plain);
            Encrypt(plain);
        }
    }

    /// <summary>Noise bytes added to each significant one, at most 255.</summary>
    public uint NoiseLevel
    {
        get => noiseLevel;
        set
        {
            if (value < 256) noiseLevel = value;
        }
    }

    /// <summary>False if it was never assigned, or its bytes were tampered with.</summary>
    public bool IsIntact => scrambled.CountHiddenBytes() >= 0;

    public void Reset() => scrambled = default;

    /// <summary>
    /// The stored form, which any later run can read. A restored value gives the same bytes again until it is assigned,
    /// or the cloud copy of an untouched wallet would seem to differ from it.
    /// </summary>
    public byte[] GetBytes() => EncryptedValueFormat.Write(scrambled);

    /// <summary>Restores what <see cref="GetBytes"/> gave. Malformed bytes change nothing.</summary>
    public void SetFromBytes(byte[] bytes)
    {
        if (bytes.IsNullOrEmpty()) return;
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

    private void Encrypt(ReadOnlySpan<byte> plain) => scrambled = Encryptor.GetEncryptor().EncryptWithNoise(plain, noiseLevel);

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
}
