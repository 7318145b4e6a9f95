using BenchmarkDotNet.Attributes;
using Engine.Hosting;
using Engine.Objects;
using Engine.Running;
using Game.Persistence;
using Game.Variables;

/// <summary>
/// A thousand changes and their way to disk have to stay below 20 ms on the calling thread, reading a value below 1 µs,
/// and telling three subscribers must allocate nothing.
/// </summary>
[MemoryDiagnoser]
public class SavingBenchmarks
{
    private readonly string[] keys = [.. Enumerable.Range(0, 1000).Select(static i => $"PlayerDataVariable{i}")];
    private HeadlessHost host;
    private LocalPersistenceService service;
    private IntVariable score;
    private int sum;

    [GlobalSetup]
    public void SetUp()
    {
        host = new HeadlessHost("");
        _ = new Run(host);
        service = (LocalPersistenceService)PersistenceService.Implementation;
        service.Set(keys[0], 1, "Benchmark");
        score = DataAsset.Create<IntVariable>();
        for (int i = 0; i < 3; i++) score.OnValueChanged += value => sum += value;
    }

    [GlobalCleanup]
    public void CleanUp() => host.Dispose();

    [Benchmark]
    public void SetAThousandAndFlush()
    {
        for (int i = 0; i < keys.Length; i++) service.Set(keys[i], i, "Benchmark");
        service.SyncPendingChanges();
    }

    [Benchmark]
    public int GetACachedValue() => PersistenceService.Get<int>(keys[0], "Benchmark");

    [Benchmark]
    public void TellThreeSubscribers() => score.Value = sum;
}
