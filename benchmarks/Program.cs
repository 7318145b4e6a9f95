using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Running;

// In seconds:  dotnet run -c Release --project benchmarks -- --quick [part of a name]
// With care:   dotnet run -c Release --project benchmarks -- --inProcess --job short --filter '*Table*'
if (args is ["--quick", ..]) QuickRun.Run(args.ElementAtOrDefault(1) ?? "");
else BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, DefaultConfig.Instance.WithArtifactsPath("artifacts/benchmarks"));
