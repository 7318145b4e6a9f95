namespace Engine.Running;

/// <summary>Runs code of the game so that its fault is logged and ends only that call.</summary>
public static class Guard
{
    public static void Call(Action action) => Try(action);

    /// <summary>False if the call ended in a fault.</summary>
    public static bool Try(Action action)
    {
        try
        {
            action?.Invoke();
            return true;
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
            return false;
        }
    }

    /// <summary>Calls every subscriber in order of subscription; the fault of one does not stop the others.</summary>
    public static void CallEach(Action subscribers)
    {
        if (subscribers == null) return;
        foreach (Action subscriber in Delegate.EnumerateInvocationList(subscribers)) Call(subscriber);
    }

    public static void CallEach<T>(Action<T> subscribers, T argument)
    {
        if (subscribers == null) return;
        foreach (Action<T> subscriber in Delegate.EnumerateInvocationList(subscribers))
        {
            try
            {
                subscriber(argument);
            }
            catch (Exception fault)
            {
                Log.Exception(fault);
            }
        }
    }

    public static void CallEach<T1, T2>(Action<T1, T2> subscribers, T1 first, T2 second)
    {
        if (subscribers == null) return;
        foreach (Action<T1, T2> subscriber in Delegate.EnumerateInvocationList(subscribers)) Call(() => subscriber(first, second));
    }
}
