/*
 * Finds benchmark methods by reflection and times them in this process, without BenchmarkDotNet's
 * own runner. For each method and parameter value it creates a new instance, calls the setup,
 * measures once to warm up and once for the printed figures, then calls the cleanup. A failure is
 * printed and the next value or method follows.
 */
using System.Diagnostics;
using System.Reflection;
using BenchmarkDotNet.Attributes;

/// <summary>Runs the benchmarks in seconds, for a first impression. Those that need a fresh process each time are left out.</summary>
public static class QuickRun
{
    private static readonly TimeSpan warmUp = TimeSpan.FromSeconds(0.3), measured = TimeSpan.FromSeconds(0.7);

    /// <param name="filter">A part of the name of those to run; all if empty.</param>
    public static void Run(string filter)
    {
        foreach (Type type in typeof(QuickRun).Assembly.GetTypes().Where(static type => !type.IsDefined(typeof(SimpleJobAttribute))))
            foreach (MethodInfo method in Marked<BenchmarkAttribute>(type))
                if ($"{type.Name}.{method.Name}".Contains(filter, StringComparison.OrdinalIgnoreCase)) Run(type, method);
    }

    private static void Run(Type type, MethodInfo method)
    {
        // Only the first property with Params is varied. Without one, the loop below runs once
        // with null.
        PropertyInfo parameter = type.GetProperties().FirstOrDefault(static property => property.IsDefined(typeof(ParamsAttribute)));
        foreach (object value in parameter?.GetCustomAttribute<ParamsAttribute>().Values ?? [null])
        {
            object benchmark = Activator.CreateInstance(type);
            parameter?.SetValue(benchmark, value);
            string name = $"{type.Name}.{method.Name} {value}";
            try
            {
                Call<GlobalSetupAttribute>(benchmark);
                // The result is dropped: this pass only lets the code be compiled and caches fill.
                Measure(benchmark, method, warmUp);
                (double seconds, double bytes) = Measure(benchmark, method, measured);
                Console.WriteLine($"{name,-60} {seconds * 1e6,12:0.000} µs {bytes,10:0} bytes");
                Call<GlobalCleanupAttribute>(benchmark);
            }
            catch (Exception fault) when (fault.GetBaseException() is Desktop.StartException)
            {
                Console.WriteLine($"{name,-60} skipped: it needs a display");
            }
            catch (Exception fault)
            {
                Console.WriteLine($"{name,-60} failed: {fault.GetBaseException().Message}");
            }
        }
    }

    private static (double Seconds, double Bytes) Measure(object benchmark, MethodInfo method, TimeSpan duration)
    {
        // Void methods run through a delegate, which costs little. Those with a result go through
        // reflection, whose time and boxing count in the figures.
        Action run = method.ReturnType == typeof(void) ? method.CreateDelegate<Action>(benchmark) : () => method.Invoke(benchmark, null);
        bool isCleanedEachTime = Marked<IterationCleanupAttribute>(benchmark.GetType()).Any();
        TimeSpan spent = TimeSpan.Zero;
        long bytes = 0;
        int times = 0;
        // Batches double so that reading the clock weighs little. At 0.1 ms a call, 0.7 s are
        // passed after 13 batches, or 8191 calls. A method with an iteration cleanup stays at one
        // call a batch, since the cleanup has to follow each call.
        for (int batch = 1; spent < duration; batch = isCleanedEachTime ? 1 : batch * 2)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < batch; i++) run();
            spent += Stopwatch.GetElapsedTime(start);
            bytes += GC.GetAllocatedBytesForCurrentThread() - before;
            times += batch;
            // Outside both readings, so the cleanup adds neither time nor bytes.
            Call<IterationCleanupAttribute>(benchmark);
        }
        return (spent.TotalSeconds / times, (double)bytes / times);
    }

    private static void Call<T>(object benchmark) where T : Attribute
    {
        foreach (MethodInfo method in Marked<T>(benchmark.GetType())) method.Invoke(benchmark, null);
    }

    private static IEnumerable<MethodInfo> Marked<T>(Type type) where T : Attribute =>
        type.GetMethods().Where(static method => method.IsDefined(typeof(T)));
}
