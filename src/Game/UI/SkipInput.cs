using System.Collections;
using Engine.Input;
using Game.Core;

namespace Game.UI;

/// <summary>Lets the player cut animations short by touching the screen. One listens at a time.</summary>
public static class SkipInput
{
    /// <summary>The longest press that is a tap.</summary>
    private const float PressingThreshold = 0.2f;
    /// <summary>How long after a skip it also counts for what only now starts to listen.</summary>
    private const float ChainedSkipTolerance = 0.5f;

    private sealed class State
    {
        public Routine Listening;
        public Action Handlers;
        public float LastTriggeredTime = float.NegativeInfinity;
        public bool IsTriggered;
    }

    private static readonly PerRun<State> state = new(static () => new State());

    public static bool IsListening => state.Value.Listening != null;

    /// <summary>Whether the player has skipped since the listening began.</summary>
    public static bool IsTriggered => state.Value.IsTriggered;

    /// <summary>Raised by the skip that is being listened for. Who joins right after one is called at once.</summary>
    public static event Action OnTriggeredEvent
    {
        add
        {
            if (Time.Now < state.Value.LastTriggeredTime + ChainedSkipTolerance) value();
            else if (IsListening) state.Value.Handlers += value;
        }
        remove => state.Value.Handlers -= value;
    }

    /// <summary>Listens for one skip, in place of whoever listened before.</summary>
    /// <param name="callback">Called when the player skips.</param>
    /// <param name="initialDelay">Seconds in which presses don't count yet.</param>
    /// <param name="tap">Whether only a short tap skips. Otherwise every press does.</param>
    public static void StartListening(Action callback, float initialDelay, bool tap)
    {
        StopListening();
        state.Value.Handlers = callback;
        state.Value.Listening = CoroutineSurrogate.StartCoroutine(WaitForInput(initialDelay, tap));
    }

    public static void StopListening()
    {
        CoroutineSurrogate.StopAndClear(ref state.Value.Listening);
        state.Value.Handlers = null;
        state.Value.IsTriggered = false;
    }

    private static IEnumerator WaitForInput(float initialDelay, bool tap)
    {
        yield return new WaitSeconds(initialDelay);
        while (true)
        {
            while (!Input.AnyPressed) yield return null;
            float pressedAt = Time.Now;
            yield return null;
            while (tap && Input.AnyHeld && Time.Now <= pressedAt + PressingThreshold) yield return null;
            if (tap && Time.Now > pressedAt + PressingThreshold) continue;
            TriggerSkip();
            yield break;
        }
    }

    /// <summary>Ends the listening first: a handler may start the next one.</summary>
    private static void TriggerSkip()
    {
        State now = state.Value;
        Action handlers = now.Handlers;
        now.Listening = null;
        now.Handlers = null;
        now.IsTriggered = true;
        now.LastTriggeredTime = Time.Now;
        Guard.CallEach(handlers);
    }
}
