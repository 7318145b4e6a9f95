namespace Game.Core;

/// <summary>
/// Callbacks by event and subscriber. Any thread may use it; subscribers are called outside the lock, in the order
/// of their subscription, and the fault of one does not stop the others.
/// </summary>
public abstract class BaseEventDispatcher<TEvent, TCallback> where TCallback : Delegate
{
    private readonly Lock changing = new();
    private readonly Dictionary<TEvent, OrderedDictionary<object, TCallback>> eventsToSubscribers = [];
    private readonly Dictionary<object, HashSet<TEvent>> subscribersToEvents = [];
    private List<TCallback> spareList;

    /// <summary>A subscriber has one callback per event: a later one takes the earlier one's place.
    /// Without a subscriber the callback stands for itself.</summary>
    public void AddSubscriber(TEvent evt, TCallback callback, object subscriber = null)
    {
        object key = subscriber ?? callback;
        lock (changing)
        {
            if (!eventsToSubscribers.TryGetValue(evt, out OrderedDictionary<object, TCallback> callbacks))
                eventsToSubscribers[evt] = callbacks = [];
            callbacks[key] = callback;
            if (!subscribersToEvents.TryGetValue(key, out HashSet<TEvent> events)) subscribersToEvents[key] = events = [];
            events.Add(evt);
        }
    }

    /// <summary>Ends all subscriptions of a subscriber.</summary>
    public void RemoveSubscriber(object subscriber)
    {
        lock (changing)
        {
            if (!subscribersToEvents.Remove(subscriber, out HashSet<TEvent> events)) return;
            foreach (TEvent evt in events) eventsToSubscribers[evt].Remove(subscriber);
        }
    }

    public void RemoveSubscriber(TEvent evt, object subscriber)
    {
        lock (changing)
        {
            if (!subscribersToEvents.TryGetValue(subscriber, out HashSet<TEvent> events) || !events.Remove(evt)) return;
            eventsToSubscribers[evt].Remove(subscriber);
            if (events.Count == 0) subscribersToEvents.Remove(subscriber);
        }
    }

    public void RemoveAllSubscribers()
    {
        lock (changing)
        {
            eventsToSubscribers.Clear();
            subscribersToEvents.Clear();
        }
    }

    /// <summary>Hands each current callback of the event, with the arguments, to <paramref name="call"/>.</summary>
    protected void PublishImpl<TArguments>(TEvent evt, TArguments arguments, Action<TCallback, TEvent, TArguments> call)
    {
        List<TCallback> callbacks = TakeCallbacks(evt);
        if (callbacks == null) return;
        foreach (TCallback callback in callbacks)
        {
            try
            {
                call(callback, evt, arguments);
            }
            catch (Exception fault)
            {
                Log.Exception(fault);
            }
        }
        callbacks.Clear();
        Volatile.Write(ref spareList, callbacks);
    }

    private List<TCallback> TakeCallbacks(TEvent evt)
    {
        lock (changing)
        {
            if (!eventsToSubscribers.TryGetValue(evt, out OrderedDictionary<object, TCallback> callbacks) || callbacks.Count == 0) return null;
            List<TCallback> taken = spareList ?? new(callbacks.Count);
            spareList = null;
            for (int i = 0; i < callbacks.Count; i++) taken.Add(callbacks.GetAt(i).Value);
            return taken;
        }
    }
}

/// <summary>Events with one argument.</summary>
public sealed class EventDispatcher<TEvent, T> : BaseEventDispatcher<TEvent, Action<TEvent, T>>
{
    public void Publish(TEvent evt, T argument) =>
        PublishImpl(evt, argument, static (callback, evt, argument) => callback(evt, argument));
}

/// <summary>Events with two arguments.</summary>
public sealed class EventDispatcher<TEvent, T1, T2> : BaseEventDispatcher<TEvent, Action<TEvent, T1, T2>>
{
    public void Publish(TEvent evt, T1 first, T2 second) =>
        PublishImpl(evt, (first, second), static (callback, evt, both) => callback(evt, both.first, both.second));
}

/// <summary>Events with any number of arguments.</summary>
public abstract class MultipleParametersEventDispatcher<TEvent> : BaseEventDispatcher<TEvent, Action<TEvent, object[]>>
{
    private static readonly object[] arrayWithNull = [null];

    /// <summary>Without arguments, subscribers receive one that is empty.</summary>
    public void Publish(TEvent evt, params object[] args) =>
        PublishImpl(evt, args is { Length: > 0 } ? args : arrayWithNull, static (callback, evt, args) => callback(evt, args));
}

/// <summary>Events named by any object; one instance serves the whole game.</summary>
public sealed class EventDispatcher : MultipleParametersEventDispatcher<object>
{
    private static readonly PerRun<EventDispatcher> globalInstance = new(static () => new EventDispatcher());

    public static EventDispatcher GlobalInstance => globalInstance.Value;
}
