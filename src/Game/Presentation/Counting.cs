using System.Collections;

namespace Game.Presentation;

/// <summary>How a number on the screen runs up or down to another.</summary>
public static class Counting
{
    /// <summary>The share of the whole way that a frame goes.</summary>
    private const float Pace = 0.015f;

    /// <summary>Steps of a routine that show a number a frame until the target is reached. The target may change meanwhile.</summary>
    public static IEnumerator Run(long start, Func<long> target, long minIncrement, Action<long> show)
    {
        long current = start, step = minIncrement;
        long? lastTarget = null;
        while (true)
        {
            long goal = target();
            if (goal != lastTarget) step = Math.Max(minIncrement, (long)(Math.Abs(goal - current) * Pace));
            lastTarget = goal;
            current += Math.Clamp(goal - current, -step, step);
            show(current);
            if (current == goal) yield break;
            yield return null;
        }
    }
}
