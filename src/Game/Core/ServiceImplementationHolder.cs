namespace Game.Core;

/// <summary>The one place of a service's current implementation, shared by all its providers.</summary>
internal static class ServiceImplementationHolder<TService> where TService : class
{
    private static readonly PerRun<TService> current = new();

    /// <summary>Once filled it never becomes empty again: setting nothing is ignored.</summary>
    public static TService Implementation
    {
        get => current.Value;
        set
        {
            TService previous = current.Value;
            if (value == null || ReferenceEquals(value, previous)) return;
            current.Value = value;
            (previous as IServiceImplementation)?.OnRemovedAsImplementation();
            (value as IServiceImplementation)?.OnSetAsImplementation(previous);
        }
    }
}
