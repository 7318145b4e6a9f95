namespace Engine.Running;

/// <summary>The game's random numbers. The host seeds them, so a run can be repeated.</summary>
public static class RandomNumbers
{
    private static readonly PerRun<Random> source = new(static () => new Random(Run.Host.RandomSeed));

    /// <summary>From 0 up to, but not including, 1.</summary>
    public static float Value => source.Value.NextSingle();
    public static float Range(float minimum, float maximum) => minimum + (maximum - minimum) * (float)source.Value.NextDouble();
    /// <summary>From <paramref name="minimum"/> up to, but not including, <paramref name="maximum"/>.</summary>
    public static int Range(int minimum, int maximum) => maximum <= minimum ? minimum : source.Value.Next(minimum, maximum);
}
