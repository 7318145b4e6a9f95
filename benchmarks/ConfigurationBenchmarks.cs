using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Engine.Content;
using Engine.Hosting;
using Engine.Running;
using Game.Configuration;

/// <summary>Loading all tables in a program that has just started has to stay below 60 ms. Run it without --inProcess.</summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 10, iterationCount: 1)]
public class ConfigurationStartBenchmarks
{
    [GlobalSetup]
    public void SetUp()
    {
        _ = new Run(new HeadlessHost(Path.Combine(AppContext.BaseDirectory, "content")), typeof(ConfigurationService).Assembly);
        ContentFiles.Exists("");
        ConfigurationService.Setup(new JsonConfigurationLoader(new AddressablesConfigurationReader(Environments.Production)));
    }

    [Benchmark]
    public void LoadAllTables() => ConfigurationService.PreloadAllAsync().Wait();
}
