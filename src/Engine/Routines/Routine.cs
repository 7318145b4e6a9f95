using System.Collections;
using Engine.Running;

namespace Engine.Routines;

/// <summary>
/// A sequence of steps that continues over several frames. Each <c>yield return</c> names what it waits for:
/// null for the next frame, one of the waits, a task, or another sequence or routine.
/// </summary>
public sealed class Routine
{
    /// <summary>A handle whose steps have ended.</summary>
    public static readonly Routine Finished = new(null) { IsDone = true };

    private readonly Stack<IEnumerator> steps = new();
    private List<Routine> followers;
    private object waitingFor;
    private double dueAt;
    private int yieldedIn;
    private bool isStepping;

    internal Routine(IEnumerator steps)
    {
        if (steps != null) this.steps.Push(steps);
    }

    /// <summary>Whether the steps ended, were stopped or failed.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Ends the routine where it stands. A finished one is left alone; one may stop itself.</summary>
    public void Stop()
    {
        if (!IsDone) End();
    }

    internal void Start()
    {
        Step();
        if (!IsDone) RoutineSchedule.Add(this);
    }

    /// <summary>Goes on if what the routine waits for has come.</summary>
    internal void Continue(bool isEndOfFrame)
    {
        if (IsDone || isStepping || waitingFor is WaitEndOfFrame != isEndOfFrame) return;
        bool isDue;
        try
        {
            isDue = waitingFor switch
            {
                WaitSeconds => Time.PreciseNow >= dueAt,
                WaitRealSeconds => Time.PreciseRealNow >= dueAt,
                Task task => task.IsCompleted,
                Routine other => other.IsDone,
                IWait wait => wait.IsDone,
                _ => Time.Frame > yieldedIn,
            };
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
            End();
            return;
        }
        if (isDue) Step();
    }

    private void Step()
    {
        isStepping = true;
        try
        {
            while (!IsDone && !Advance()) { }
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
            End();
        }
        isStepping = false;
        if (IsDone) Release();
    }

    /// <summary>Runs the innermost sequence to its next wait; false if there is more to do at once.</summary>
    private bool Advance()
    {
        if (!steps.Peek().MoveNext())
        {
            if (IsDone) return true;
            (steps.Pop() as IDisposable)?.Dispose();
            if (steps.Count == 0) End();
            return steps.Count == 0;
        }
        if (IsDone) return true;
        waitingFor = steps.Peek().Current;
        // The end of a frame that is still under way counts.
        yieldedIn = waitingFor is WaitEndOfFrame && !RoutineSchedule.IsEndOfFrame ? Time.Frame - 1 : Time.Frame;
        switch (waitingFor)
        {
            case IEnumerator inner:
                steps.Push(inner);
                return false;
            case Routine other:
                if (other.IsDone) return false;
                (other.followers ??= []).Add(this);
                return true;
            case WaitSeconds wait:
                dueAt = Time.PreciseNow + wait.Seconds;
                return true;
            case WaitRealSeconds wait:
                dueAt = Time.PreciseRealNow + wait.Seconds;
                return true;
            default:
                return true;
        }
    }

    private void End()
    {
        IsDone = true;
        waitingFor = null;
        if (!isStepping) Release();
    }

    /// <summary>Runs what stands in the <c>finally</c> blocks of the steps that were left, then lets those go on who waited.</summary>
    private void Release()
    {
        while (steps.TryPop(out IEnumerator left))
            if (left is IDisposable open) Guard.Call(open.Dispose);
        if (followers == null) return;
        List<Routine> waiting = followers;
        followers = null;
        foreach (Routine follower in waiting) follower.Continue(false);
    }
}
