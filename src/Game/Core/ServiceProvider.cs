namespace Game.Core;

/// <summary>
/// Where the game finds a service. The first use installs the default implementation unless another came first;
/// a better one may take its place at any time.
/// </summary>
public static class ServiceProvider<TService, TDefault>
    where TService : class
    where TDefault : DataAsset, TService, new()
{
    private sealed class State
    {
        public TDefault Default;
        public bool IsStarting;
        public volatile bool IsReady;
    }

    private static readonly PerRun<State> state = new(static () => new State());

    /// <summary>Never empty. Setting nothing brings the default back.</summary>
    public static TService Implementation
    {
        get
        {
            Start();
            return ServiceImplementationHolder<TService>.Implementation;
        }
        set
        {
            TDefault own = Start().Default;
            ServiceImplementationHolder<TService>.Implementation = value ?? own;
        }
    }

    /// <summary>The default this provider made, or nothing when another implementation was there before it.</summary>
    public static TDefault DefaultImplementation => Start().Default;

    private static State Start()
    {
        State current = state.Value;
        if (current.IsReady) return current;
        lock (current)
        {
            if (current.IsStarting) return current; // the default, being installed, asks for its own service
            current.IsStarting = true;
            try
            {
                InstallDefault(current);
            }
            finally
            {
                current.IsReady = true;
            }
        }
        return current;
    }

    private static void InstallDefault(State current)
    {
        if (ServiceImplementationHolder<TService>.Implementation != null)
        {
            Log.Warning($"ServiceProvider - Duplicate initialization of the service {typeof(TService).FullName}!");
            return;
        }
        current.Default = DataAsset.Create<TDefault>(typeof(TDefault).Name);
        ServiceImplementationHolder<TService>.Implementation = current.Default;
    }
}
