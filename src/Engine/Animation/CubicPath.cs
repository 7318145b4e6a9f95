using System.Numerics;

namespace Engine.Animation;

/// <summary>A curved way between two points, drawn towards two others.</summary>
public sealed class CubicPath
{
    private const int Pieces = 16;

    private readonly Vector3 start, startControl, endControl, end;
    private readonly float[] distances = new float[Pieces + 1];

    public CubicPath(Vector3 start, Vector3 startControl, Vector3 endControl, Vector3 end)
    {
        (this.start, this.startControl, this.endControl, this.end) = (start, startControl, endControl, end);
        Vector3 last = start;
        for (int i = 1; i <= Pieces; i++)
        {
            Vector3 next = At((float)i / Pieces);
            distances[i] = distances[i - 1] + Vector3.Distance(last, next);
            last = next;
        }
    }

    public float Length => distances[Pieces];

    /// <summary>The point at a parameter from 0 to 1; near strong bends a parameter's step is shorter.</summary>
    public Vector3 At(float t)
    {
        float s = 1 - t;
        return s * s * s * start + 3 * s * s * t * startControl + 3 * s * t * t * endControl + t * t * t * end;
    }

    /// <summary>The point after a share of the way's length, for moving at an even speed.</summary>
    public Vector3 AtDistance(float share)
    {
        float distance = share * Length;
        if (share <= 0 || Length <= 0) return start;
        if (share >= 1) return end;
        int piece = 0;
        while (distances[piece + 1] < distance) piece++;
        return At((piece + (distance - distances[piece]) / (distances[piece + 1] - distances[piece])) / Pieces);
    }
}
