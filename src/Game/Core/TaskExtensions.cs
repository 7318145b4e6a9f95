using System.Collections;

namespace Game.Core;

public static class TaskExtensions
{
    /// <summary>The task's result, or a <see cref="TimeoutException"/> if it takes longer. The task itself goes on.</summary>
    public static Task<T> TimeoutAfter<T>(this Task<T> task, TimeSpan timeout)
    {
        // Nobody waits for a task that was given up, so nobody else would take note of its fault.
        task.ContinueWith(static late => late.Exception, TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously);
        return task.WaitAsync(timeout);
    }

    /// <summary>Steps of a routine that wait for the task and then raise its fault, if it failed.
    /// To go on whatever came of it, yield the task itself.</summary>
    public static IEnumerator AsCoroutine(this Task task)
    {
        yield return task;
        task.GetAwaiter().GetResult();
    }
}
