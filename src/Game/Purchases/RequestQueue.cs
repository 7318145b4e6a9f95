namespace Game.Purchases;

/// <summary>Requests of one kind. The store's answers don't say which one they mean, so it is given one at a time.</summary>
internal sealed class RequestQueue<TAnswer>
{
    private readonly Queue<(Action Start, TaskCompletionSource<TAnswer> Promise)> requests = [];

    /// <param name="start">Hands the request to the store, when all before it are answered.</param>
    public Task<TAnswer> Add(Action start)
    {
        TaskCompletionSource<TAnswer> promise = new(TaskCreationOptions.RunContinuationsAsynchronously);
        bool isFirst;
        lock (requests)
        {
            requests.Enqueue((start, promise));
            isFirst = requests.Count == 1;
        }
        if (isFirst) start();
        return promise.Task;
    }

    /// <summary>Answers the oldest request, and starts the next.</summary>
    public void Finish(TAnswer answer)
    {
        (Action Start, TaskCompletionSource<TAnswer> Promise) oldest, next;
        lock (requests)
        {
            if (!requests.TryDequeue(out oldest)) return;
            requests.TryPeek(out next);
        }
        oldest.Promise.SetResult(answer);
        next.Start?.Invoke();
    }
}
