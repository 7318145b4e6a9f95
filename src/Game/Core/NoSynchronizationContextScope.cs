namespace Game.Core;

/// <summary>Within the scope, what is awaited goes on where it ended and not on the main thread.</summary>
public static class NoSynchronizationContextScope
{
    public static Disposable Enter()
    {
        SynchronizationContext former = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        return new(former);
    }

    public readonly struct Disposable(SynchronizationContext former) : IDisposable
    {
        public void Dispose() => SynchronizationContext.SetSynchronizationContext(former);
    }
}
