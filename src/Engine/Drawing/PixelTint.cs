using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>Tints pixels in memory, many times faster than a colour filter does.</summary>
internal static class PixelTint
{
    public static void Multiply(Span<byte> pixels, Color32 color)
    {
        if (color == Color32.White) return;
        uint factor = (uint)SKPMColor.PreMultiply(Painter.ToNative(color with { A = 255 })); // in the order of the pixels' bytes
        Vector128<ushort> factors = Vector128.WidenLower(Vector128.Create(factor).AsByte());
        Span<Vector128<byte>> blocks = MemoryMarshal.Cast<byte, Vector128<byte>>(pixels);
        foreach (ref Vector128<byte> block in blocks)
            block = Vector128.Narrow(Scale(Vector128.WidenLower(block), factors), Scale(Vector128.WidenUpper(block), factors));
        for (int i = blocks.Length * Vector128<byte>.Count; i < pixels.Length; i++) pixels[i] = (byte)((pixels[i] * (byte)(factor >> i % 4 * 8) + 127) / 255);
    }

    /// <summary>Multiplies bytes as shares of 255.</summary>
    private static Vector128<ushort> Scale(Vector128<ushort> bytes, Vector128<ushort> factors)
    {
        Vector128<ushort> product = bytes * factors + Vector128.Create((ushort)128);
        return product + (product >> 8) >> 8;
    }
}
