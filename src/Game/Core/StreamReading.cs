namespace Game.Core;

public static class StreamReading
{
    /// <summary>Reads to the end, but not without end: a few compressed bytes can stand for more than the memory holds.</summary>
    /// <exception cref="InvalidDataException">There are more bytes than that.</exception>
    public static byte[] ReadAtMost(this Stream source, int most)
    {
        using MemoryStream read = new();
        byte[] piece = new byte[1 << 14];
        while (source.Read(piece) is > 0 and int count)
        {
            if (read.Length + count > most) throw new InvalidDataException($"More than {most >> 20} MB came out of a compressed file.");
            read.Write(piece, 0, count);
        }
        return read.ToArray();
    }
}
