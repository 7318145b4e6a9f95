/*
 * Stores a Vector2 as an array of two floats, X before Y, which Deserialize must read back in the
 * same order.
 */
using System.Numerics;
using MessagePack;
using MessagePack.Formatters;

namespace Game.Persistence;

internal sealed class Vector2Formatter : IMessagePackFormatter<Vector2>
{
    public void Serialize(ref MessagePackWriter writer, Vector2 value, MessagePackSerializerOptions options)
    {
        writer.WriteArrayHeader(2);
        writer.Write(value.X);
        writer.Write(value.Y);
    }

    public Vector2 Deserialize(ref MessagePackReader reader, MessagePackSerializerOptions options)
    {
        // Another length throws before a number is read, so no half-read vector gets out.
        if (reader.ReadArrayHeader() != 2) throw new MessagePackSerializationException("A vector has two numbers.");
        return new Vector2(reader.ReadSingle(), reader.ReadSingle());
    }
}
