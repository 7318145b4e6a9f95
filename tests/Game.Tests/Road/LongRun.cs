using Xunit;

namespace Game.Tests.Road;

/// <summary>How far the runs go that are made on request, as the environment says.</summary>
public static class LongRun
{
    public static TheoryData<int> Seeds => [.. Enumerable.Range(Number("FIRST_SEED") ?? 1, Number("SEEDS") ?? 5)];

    public static int Kills => Number("KILLS") ?? 300;

    internal static int? Number(string name) => int.TryParse(Environment.GetEnvironmentVariable(name), out int number) ? number : null;
}
