/*
 * Sorts behaviours by the frame calls they want and makes those calls. Add queues a behaviour that
 * has not begun and enters it in a call list for each hook its type overrides; Remove takes it off
 * those lists. Begin empties the queue, and Update and LateUpdate walk their lists, skipping
 * whatever has not begun, so a newcomer gets no such call until Begin has reached it.
 */
using System.Reflection;
using Engine.Running;

namespace Engine.Objects;

/// <summary>Which active behaviours want which call of a frame, in the order in which they became active.</summary>
internal static class Schedule
{
    private sealed class Lists
    {
        public readonly Queue<Behaviour> Beginning = new();
        public readonly CallList Updating = new(Hook.Update), LateUpdating = new(Hook.LateUpdate);
        public readonly Dictionary<Type, Hook> Hooks = [];
    }

    [Flags]
    private enum Hook { None, Update = 1, LateUpdate = 2 }

    private static readonly PerRun<Lists> lists = new(static () => new Lists());

    public static void Add(Behaviour behaviour)
    {
        Lists all = lists.Value;
        if (!behaviour.HasBegun) all.Beginning.Enqueue(behaviour);
        Hook hooks = HooksOf(behaviour.GetType(), all);
        if ((hooks & Hook.Update) != 0) all.Updating.Add(behaviour);
        if ((hooks & Hook.LateUpdate) != 0) all.LateUpdating.Add(behaviour);
    }

    /// <summary>
    /// The queue is left alone; Begin passes over a behaviour that is no longer on.
    /// </summary>
    public static void Remove(Behaviour behaviour)
    {
        Lists all = lists.Value;
        Hook hooks = HooksOf(behaviour.GetType(), all);
        if ((hooks & Hook.Update) != 0) all.Updating.Remove(behaviour);
        if ((hooks & Hook.LateUpdate) != 0) all.LateUpdating.Remove(behaviour);
    }

    /// <summary>Gives every new active behaviour its first call, those included that come up meanwhile.</summary>
    public static void Begin()
    {
        Queue<Behaviour> beginning = lists.Value.Beginning;
        while (beginning.TryDequeue(out Behaviour behaviour))
            if (behaviour.IsOn) behaviour.BeginOnce();
    }

    public static void Update() => lists.Value.Updating.Call();
    public static void LateUpdate() => lists.Value.LateUpdating.Call();

    /// <summary>
    /// Reflection is slow, so the answer is kept per type, even when it is None.
    /// </summary>
    private static Hook HooksOf(Type type, Lists all)
    {
        if (all.Hooks.TryGetValue(type, out Hook hooks)) return hooks;
        if (Overrides(type, "Update")) hooks |= Hook.Update;
        if (Overrides(type, "LateUpdate")) hooks |= Hook.LateUpdate;
        return all.Hooks[type] = hooks;
    }

    private static bool Overrides(Type type, string hook)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // Climbs from the type up to Behaviour, whose own methods do not count, so the type must
        // derive from Behaviour or be it. A method that is not virtual merely shares the name and
        // is ignored.
        for (; type != typeof(Behaviour); type = type.BaseType)
            if (type.GetMethod(hook, own, []) is { IsVirtual: true }) return true;
        return false;
    }

    /// <summary>Behaviours called in order. Leaving one out during the round is safe; newcomers wait for the next.</summary>
    private sealed class CallList(Hook hook)
    {
        private readonly List<Behaviour> behaviours = [];
        /// <summary>
        /// Holds the index of each listed behaviour, so Remove needs no search.
        /// </summary>
        private readonly Dictionary<Behaviour, int> places = [];
        private int gaps;

        public void Add(Behaviour behaviour)
        {
            places[behaviour] = behaviours.Count;
            behaviours.Add(behaviour);
        }

        public void Remove(Behaviour behaviour)
        {
            if (!places.Remove(behaviour, out int place)) return;
            // Emptying the slot instead of closing it keeps the other indexes valid during a
            // round. With A, B, C, removing B leaves C at 2, so Call does not skip it.
            behaviours[place] = null;
            gaps++;
        }

        public void Call()
        {
            // Fixed before the loop, so what is added during the round waits for the next.
            int count = behaviours.Count;
            for (int i = 0; i < count; i++)
            {
                Behaviour behaviour = behaviours[i];
                if (behaviour is null || !behaviour.HasBegun) continue;
                try
                {
                    if (hook == Hook.Update) behaviour.CallUpdate();
                    else behaviour.CallLateUpdate();
                }
                catch (Exception fault)
                {
                    // Caught per behaviour, so one that throws does not cost the others their
                    // call.
                    Log.Exception(fault);
                }
            }
            if (gaps > 0) CloseGaps();
        }

        private void CloseGaps()
        {
            behaviours.RemoveAll(static behaviour => behaviour is null);
            // The places have moved: once the gap in A, null, C is closed, C goes from 2 to 1.
            for (int i = 0; i < behaviours.Count; i++) places[behaviours[i]] = i;
            gaps = 0;
        }
    }
}
