using System.Collections.Concurrent;

namespace Engine.Running;

/// <summary>
/// What the main thread does for others, once a frame: first the actions they posted, then what follows an <c>await</c>
/// that began on it. Both in their order.
/// </summary>
internal sealed class MainThreadContext : SynchronizationContext
{
    private readonly ConcurrentQueue<Action> actions = new(), awaited = new();
    private readonly CancellationTokenSource closing = new();
    private readonly int thread = Environment.CurrentManagedThreadId;

    public bool IsCurrent => Environment.CurrentManagedThreadId == thread;

    public void Post(Action action) => actions.Enqueue(action);

    public void RunAndWait(Action action)
    {
        if (IsCurrent)
        {
            action();
            return;
        }
        TaskCompletionSource done = new();
        Post(() =>
        {
            try
            {
                action();
                done.SetResult();
            }
            catch (Exception fault)
            {
                done.SetException(fault);
            }
        });
        done.Task.WaitAsync(closing.Token).GetAwaiter().GetResult();
    }

    public override void Post(SendOrPostCallback callback, object state) => awaited.Enqueue(() => callback(state));
    public override void Send(SendOrPostCallback callback, object state) => RunAndWait(() => callback(state));
    public override SynchronizationContext CreateCopy() => this;

    public void Continue()
    {
        while (actions.TryDequeue(out Action action)) Guard.Call(action);
        // Those that come up meanwhile wait for the next frame: code that polls would otherwise never let this one end.
        for (int count = awaited.Count; count > 0; count--)
            if (awaited.TryDequeue(out Action next)) Guard.Call(next);
    }

    /// <summary>Lets go of those who wait for a frame that will not come.</summary>
    public void Close() => closing.Cancel();
}
