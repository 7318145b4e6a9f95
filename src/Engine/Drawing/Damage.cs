using SkiaSharp;

namespace Engine.Drawing;

/// <summary>
/// Finds where a frame differs from the one before, for a surface that keeps its picture. The surface is cut into tiles,
/// and each tile has a hash of all that is drawn over it, in order.
/// </summary>
public sealed class Damage : IDisposable
{
    private const int Tile = 32;
    /// <summary>In pixels: how far smoothing may reach beyond a shape.</summary>
    private const int Blur = 3;

    private readonly SKRegion region = new();
    private int[] drawn = [], shown = [];
    private bool[] changed = [];
    private int columns, rows;
    private bool isRepairing, isForgotten = true;

    /// <summary>The rectangle around all that the last frame changed.</summary>
    public SKRectI Bounds { get; private set; }

    /// <summary>Whether so much is changing that it is quicker to draw everything than to look first.</summary>
    internal bool IsWidespread { get; private set; }

    /// <summary>Has the next frame drawn whole: the surface, or the window, has lost its picture.</summary>
    public void Forget() => isForgotten = true;

    public void Dispose() => region.Dispose();

    /// <summary>Begins to take note of a frame.</summary>
    internal void Begin(SKSizeI size)
    {
        (int across, int down) = ((size.Width + Tile - 1) / Tile, (size.Height + Tile - 1) / Tile);
        if (across != columns || down != rows)
        {
            (columns, rows, isForgotten) = (across, down, true);
            (drawn, shown, changed) = (new int[across * down], new int[across * down], new bool[across * down]);
        }
        (drawn, shown) = (shown, drawn);
        Array.Clear(drawn);
        IsWidespread |= isForgotten;
        isRepairing = false;
    }

    /// <summary>Takes note of something that lies in a place, and answers whether it has to be drawn now.</summary>
    /// <param name="look">A hash of all that its pixels depend on.</param>
    internal bool Note(SKRect place, int look)
    {
        int left = Math.Max(0, (int)MathF.Floor((place.Left - Blur) / Tile)), right = Math.Min(columns - 1, (int)MathF.Floor((place.Right + Blur) / Tile));
        int top = Math.Max(0, (int)MathF.Floor((place.Top - Blur) / Tile)), bottom = Math.Min(rows - 1, (int)MathF.Floor((place.Bottom + Blur) / Tile));
        for (int row = top; row <= bottom && left <= right; row++)
        {
            int first = row * columns + left, count = right - left + 1;
            if (!isRepairing)
                foreach (ref int hash in drawn.AsSpan(first, count)) hash = hash * 16777619 + look;
            else if (changed.AsSpan(first, count).Contains(true)) return true;
        }
        return !isRepairing && IsWidespread;
    }

    /// <summary>Ends the noting. Gives the tiles that still have to be drawn, or null if there are none.</summary>
    internal SKRegion FindRepairs()
    {
        bool wasDrawn = IsWidespread;
        int count = 0;
        region.SetEmpty();
        for (int tile = 0; tile < changed.Length; tile++) changed[tile] = isForgotten || drawn[tile] != shown[tile];
        for (int row = 0; row < rows; row++)
        {
            for (int from = 0, to; from < columns; from = to + 1)
            {
                for (to = from; to < columns && changed[row * columns + to]; to++) count++;
                if (to > from) region.Op(from * Tile, row * Tile, to * Tile, (row + 1) * Tile, SKRegionOperation.Union);
            }
        }
        (Bounds, IsWidespread, isForgotten, isRepairing) = (region.Bounds, count > changed.Length * 2 / 3, false, true);
        return wasDrawn || count == 0 ? null : region;
    }
}
