using System.Collections.Concurrent;

namespace Engine.Running;

/// <summary>Brings what follows an <c>await</c> on the main thread back to it, once a frame, in order.</summary>
internal sealed class MainThreadContext : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Callback, object State)> posted = new();
    private readonly int thread = Environment.CurrentManagedThreadId;

    public override void Post(SendOrPostCallback callback, object state) => posted.Enqueue((callback, state));

    public override void Send(SendOrPostCallback callback, object state)
    {
        if (Environment.CurrentManagedThreadId == thread)
        {
            callback(state);
            return;
        }
        using ManualResetEventSlim done = new();
        Post(_ =>
        {
            try
            {
                callback(state);
            }
            finally
            {
                done.Set();
            }
        }, null);
        done.Wait();
    }

    public override SynchronizationContext CreateCopy() => this;

    public void Continue()
    {
        while (posted.TryDequeue(out (SendOrPostCallback Callback, object State) next))
        {
            try
            {
                next.Callback(next.State);
            }
            catch (Exception fault)
            {
                Log.Exception(fault);
            }
        }
    }
}
