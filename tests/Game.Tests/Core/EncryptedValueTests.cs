/*
 * Tests how encrypted numbers survive storage and how they answer to damage.
 * Encryptor.UseForThisRun plays the part of a new start of the game: bytes written under one run's
 * number must be read under another's. The Scrambled field is altered directly to imitate a change
 * in memory, and the byte form is cut, flipped or malformed to imitate bad storage. Damage has to
 * read as 0, while bytes refused by SetFromBytes leave the old value standing.
 */
using Engine.Tests;
using Game.Core.Encryption;
using Xunit;

namespace Game.Tests.Core;

public class EncryptedValueTests
{
    /// <summary>
    /// The cuts count zero bytes left out at either end, lowest byte first. 256 is 00 01 00 00 00
    /// 00 00 00, so one goes at the start and six at the end; 0 still keeps one byte, hence 7.
    /// </summary>
    [Theory]
    [InlineData(0L, 0, 7)]
    [InlineData(256L, 1, 6)]
    [InlineData(-1L, 0, 0)]
    [InlineData(long.MinValue, 7, 0)]
    [InlineData(1234567890123L, 0, 2)]
    public void ANumberComesBackInThisRunAndTheNext(long number, uint cutStart, uint cutEnd)
    {
        using TestRun run = new();
        Encryptor.UseForThisRun(3);
        EncryptedLong value = new(number, 3);
        Assert.Equal(number, value.Value);
        Assert.Equal((cutStart, cutEnd), (value.Scrambled.NumCutStartingBytes, value.Scrambled.NumCutEndingBytes));
        byte[] bytes = value.GetBytes();

        Encryptor.UseForThisRun(200);
        EncryptedLong restored = new(bytes, 3);
        Assert.Equal(number, restored.Value);
        // Reading alone must not encrypt anew: the bytes stay those of the earlier run until a
        // value is assigned.
        Assert.Equal(bytes, restored.GetBytes());

        // Once assigned, it is this run's own.
        restored.Value = number;
        Assert.Equal(200, restored.GetBytes()[^1]);
    }

    [Fact]
    public void AnyChangeInMemoryMakesItRead0()
    {
        using TestRun run = new();
        for (int i = 0; i < 64; i++)
        {
            EncryptedInt value = new(256, 3);
            // Flips one bit in a fresh value: bit i % 8 of byte i % 4, so round 5 flips bit 5 of
            // byte 1.
            value.Scrambled.Data[i % 4] ^= (byte)(1 << i % 8);
            Assert.Equal(0, value.Value);
        }
        EncryptedInt moved = new(256, 3);
        // 256 as an int has one zero byte cut before and two after. Swapping the counts keeps the
        // length but would move the digit to another place.
        moved.Scrambled = moved.Scrambled with { NumCutStartingBytes = 2, NumCutEndingBytes = 1 };
        Assert.Equal(0, moved.Value);
        // Assigning makes the value whole again, so the next 0 can only come from the changed
        // offset.
        moved.Value = 256;
        moved.Scrambled.Offsets[0] = 200;
        Assert.Equal(0, moved.Value);
    }

    [Fact]
    public void DamagedBytesNeitherThrowNorGiveAnotherAmount()
    {
        using TestRun run = new();
        // The fixed seed repeats the same damage in each run of the test, so a failing round can
        // be found again by its number.
        Random random = new(7);
        Encryptor.UseForThisRun(1);
        byte[] sound = new EncryptedLong(123456, 3).GetBytes();
        for (int i = 0; i < 2000; i++)
        {
            Encryptor.UseForThisRun((byte)(1 + i % 2));
            // Every fifth round also shortens the bytes, possibly to none; the others keep their
            // full length.
            byte[] damaged = i % 5 == 0 ? sound[..random.Next(sound.Length)] : [.. sound];
            if (damaged.Length > 0) damaged[random.Next(damaged.Length)] ^= (byte)(1 << random.Next(8));
            long read = new EncryptedLong(damaged, 3).Value;
            Assert.True(read is 0 or 123456, $"Damage {i} gives {read}: {Convert.ToHexString(damaged)}");
        }
    }

    [Fact]
    public void MalformedBytesLeaveTheHolderAsItWas()
    {
        using TestRun run = new();
        EncryptedInt value = new(5, 3);
        foreach (byte[] malformed in (byte[][])[null, [], [2], [3, 1, 2], [2, 1, 0], [1, 0, 0, 0]])
        {
            value.SetFromBytes(malformed);
            Assert.Equal(5, value.Value);
        }
        // Two bytes are enough to be accepted: this reads as 0 and is given back unchanged, unlike
        // the lone 2 above.
        value.SetFromBytes([2, 0]);
        Assert.Equal(0, value.Value);
        Assert.Equal([2, 0], value.GetBytes());
    }

    /// <summary>Wallets that players have hold such bytes: they must be read for ever.</summary>
    [Fact]
    public void StoredSamplesAreStillRead()
    {
        using TestRun run = new();
        foreach (string line in File.ReadLines(Samples.PathOf("encrypted-values.txt")))
        {
            if (line.Split('=', StringSplitOptions.TrimEntries) is not [string number, string hex]) continue;
            EncryptedLong value = new(Convert.FromHexString(hex), 3);
            Assert.Equal(long.Parse(number), value.Value);
            // Reading must leave the stored form alone, which begins with 2 in each sample.
            Assert.Equal(2, value.GetBytes()[0]);
        }
    }
}
