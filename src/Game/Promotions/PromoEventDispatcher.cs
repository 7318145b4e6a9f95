using Game.Core;

namespace Game.Promotions;

/// <summary>The events that offers listen to: plain names, from the game and from other offers.</summary>
public static class PromoEventDispatcher
{
    /// <summary>How far an event may lead to another, and that to the next.</summary>
    private const int LongestChain = 30;

    private static readonly PerRun<int> chain = new();
    private static readonly PerRun<EventDispatcher<string, object>> instance = new(static () => new());

    /// <summary>What the game published while no offer could hear it; gone for good once that has been released.</summary>
    private static readonly PerRun<Queue<string>> eventQueue = new(static () => new());

    public static EventDispatcher<string, object> Instance => instance.Value;

    /// <returns>Whether events are still being held back.</returns>
    public static bool AddEventToQueue(string eventName)
    {
        eventQueue.Value?.Enqueue(eventName);
        return eventQueue.Value != null;
    }

    public static void PublishQueuedEvents()
    {
        while (eventQueue.Value?.TryDequeue(out string eventName) == true) PublishPromoEvent(eventName);
        eventQueue.Value = null;
    }

    /// <summary>Lets every offer catch up with the clock, then tells the listeners.</summary>
    public static void PublishPromoEvent(string eventName)
    {
        if (string.IsNullOrEmpty(eventName)) return;
        PromoManager.Instance.SetCurrentTimestamp(PromoClock.Now, force: true); // what was due anyway is no part of the chain
        if (chain.Value == LongestChain)
        {
            Log.Error($"The offers' event {eventName} is dropped, as the last of {LongestChain} that led to each other.");
            return;
        }
        chain.Value++;
        try
        {
            Instance.Publish(eventName, null);
        }
        finally
        {
            chain.Value--;
        }
    }

    public static void PublishPromoEvents(IEnumerable<string> eventNames)
    {
        foreach (string eventName in eventNames ?? []) PublishPromoEvent(eventName);
    }
}
