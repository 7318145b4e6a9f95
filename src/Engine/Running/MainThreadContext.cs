using System.Collections.Concurrent;

namespace Engine.Running;

/// <summary>Brings what follows an <c>await</c> on the main thread back to it, once a frame, in order.</summary>
internal sealed class MainThreadContext : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Callback, object State)> posted = new();
    private readonly CancellationTokenSource closing = new();
    private readonly int thread = Environment.CurrentManagedThreadId;

    public bool IsCurrent => Environment.CurrentManagedThreadId == thread;

    public override void Post(SendOrPostCallback callback, object state) => posted.Enqueue((callback, state));

    public override void Send(SendOrPostCallback callback, object state)
    {
        if (IsCurrent)
        {
            callback(state);
            return;
        }
        TaskCompletionSource done = new();
        Post(_ =>
        {
            try
            {
                callback(state);
                done.SetResult();
            }
            catch (Exception fault)
            {
                done.SetException(fault);
            }
        }, null);
        done.Task.WaitAsync(closing.Token).GetAwaiter().GetResult();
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

    /// <summary>Lets go of those who wait for a frame that will not come.</summary>
    public void Close() => closing.Cancel();
}
